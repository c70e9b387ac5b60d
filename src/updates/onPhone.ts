import { files, storage } from '@/platform'
import { folder } from './download'
import { isNewer, type AppVersionInfo } from './version'

/** A version whose file is on the phone, and waits for being installed. */
export interface Waiting {
  version: AppVersionInfo
  path: string
  /** How often installing it has failed. */
  retryCount: number
}

type Kind = 'package' | 'installer'
const storedUnder: Record<Kind, string> = { package: 'pending_wgt_update', installer: 'app_apk_cache' }

/** The one of a kind that waits, unless it is old or its file has gone. */
export async function findWaiting(kind: Kind): Promise<Waiting | undefined> {
  const waiting = storage.get<Waiting>(storedUnder[kind])
  if (!waiting) return undefined
  const isThere = !waiting.path.startsWith(folder) || await files.read(waiting.path as `_doc/${string}`)
  if (isThere && isNewer(waiting.version)) return waiting
  forgetWaiting(kind)
}

export const keepWaiting = (kind: Kind, waiting: Waiting) => { storage.set(storedUnder[kind], waiting) }
export const forgetWaiting = (kind: Kind) => { storage.remove(storedUnder[kind]) }

/** Deletes the downloads that nothing waits for any more. */
export async function removeLeftovers() {
  const wanted = [await findWaiting('package'), await findWaiting('installer')].map(waiting => waiting?.path)
  const old = (await files.list(folder)).filter(({ path }) => !wanted.includes(path))
  await Promise.all(old.map(({ path }) => files.remove(path)))
}
