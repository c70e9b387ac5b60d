import type { Mark } from './useMark'

/** Time of the last change to each like or favourite in milliseconds. Infinity while a change is being sent. */
const changedAt = new WeakMap<Mark, number>()

/** Sends a change to a like or favourite. Replies to older requests don't undo it. */
export async function whileSent<T>(mark: Mark, send: () => Promise<T>) {
  changedAt.set(mark, Infinity)
  return send().finally(() => changedAt.set(mark, performance.now()))
}

/**
 * Writes the fields of a reply into a like or favourite, unless the user changed it after the request. `askedAt` is the
 * time of the request by `performance.now()`.
 */
export function takeMark(mark: Mark, sent: { [Field in keyof Mark]?: Mark[Field] }, askedAt: number) {
  const changed = changedAt.get(mark) ?? 0
  if (changed === Infinity || changed > askedAt) return
  mark.isSet = sent.isSet ?? mark.isSet
  mark.count = sent.count ?? mark.count
}
