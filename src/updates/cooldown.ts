import { now, storage } from '@/platform'

const storedUnder = 'zel-wgt-cooldown-until'
const minute = 60_000
const length = 60 * minute

/** Stops the background loading of updates for an hour after one has failed. */
export const cooldown = {
  start: () => { storage.set(storedUnder, now().getTime() + length) },
  minutesLeft: () => Math.max(0, Math.ceil(((storage.get<number>(storedUnder) ?? 0) - now().getTime()) / minute)),
  end: () => { storage.remove(storedUnder) },
}
