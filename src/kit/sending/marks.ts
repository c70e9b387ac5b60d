import type { Mark } from './useMark'

/** Time of the last change to each like or favourite in milliseconds. Infinity while a change is being sent. */
const changedAt = new WeakMap<Mark, number>()

/** Sends a change to a like or favourite. Replies to older requests don't undo it. */
export async function whileSent<T>(mark: Mark, send: () => Promise<T>) {
  changedAt.set(mark, Infinity)
  return send().finally(() => changedAt.set(mark, performance.now()))
}

/** The time at which the request for the present reply was sent. Set only while the reply is read. */
let askedAt = Infinity

/**
 * Requests records and reads them. `takeMark` then knows when the request was sent, and ignores a state that is older
 * than the user's last tap.
 */
export async function readReply<Reply, T>(ask: () => Promise<Reply>, read: (reply: Reply) => T): Promise<T> {
  const asked = performance.now()
  const reply = await ask()
  askedAt = asked
  try {
    return read(reply)
  } finally {
    askedAt = Infinity
  }
}

/** Writes the fields of a reply into a like or favourite, unless the user changed it after the request. */
export function takeMark(mark: Mark, sent: { [Field in keyof Mark]?: Mark[Field] }) {
  const changed = changedAt.get(mark) ?? 0
  if (changed === Infinity || changed > askedAt) return
  mark.isSet = sent.isSet ?? mark.isSet
  mark.count = sent.count ?? mark.count
}
