import { files, now, storage } from '@/platform'
import { isNewer, ownPlatform, type AppVersionInfo } from './version'

/** Where downloads stand until they are installed, and nothing else. */
export const folder = '_doc/updates'

/** A version whose file is on the phone, and waits for being installed. */
export interface Waiting {
  version: AppVersionInfo
  path: string
  /** How often installing it has failed. */
  retryCount: number
}

type Kind = 'package' | 'installer'

/** So often a file is tried. */
export const mostTries = 3

// The forms in which every version of the app keeps them: an older or a newer one may have written what lies there.

interface KeptPackage { path: string, version: string, retryCount: number, source: 'silent' }
interface KeptInstaller { path: string, exportedPath: string, versionName: string, platform: number, ts: number }

const packagePlace = 'pending_wgt_update'
const installerPlace = 'app_apk_cache_'
const placesOf = (kind: Kind) => kind === 'package' ? [packagePlace] : storage.keys().filter(key => key.startsWith(installerPlace))

function readKept(place: string): Waiting | undefined {
  const kept = Object(storage.get(place)) as Partial<KeptPackage & KeptInstaller>
  const versionName = place === packagePlace ? kept.version : kept.versionName
  if (typeof kept.path !== 'string' || !kept.path || typeof versionName !== 'string') return undefined
  const packageType = place === packagePlace ? 'wgt' : 'app'
  return {
    version: { versionName, packageType, updateType: 0, platform: ownPlatform },
    path: kept.path,
    retryCount: Number(kept.retryCount) || 0,
  }
}

/** The one of a kind that waits, unless it is old, has failed too often, or its file has gone. */
export async function findWaiting(kind: Kind): Promise<Waiting | undefined> {
  for (const place of placesOf(kind)) {
    const waiting = readKept(place)
    const isThere = waiting && await files.read(waiting.path).catch(() => undefined)
    if (isThere && waiting.retryCount < mostTries && await isNewer(waiting.version)) return waiting
    storage.remove(place)
  }
}

export function keepWaiting(kind: Kind, { version: { versionName, platform }, path, retryCount }: Waiting) {
  forgetWaiting(kind)
  if (kind === 'package') storage.set(packagePlace, { path, version: versionName, retryCount, source: 'silent' } satisfies KeptPackage)
  else
    storage.set(`${installerPlace}${platform}_${versionName}`, {
      path,
      exportedPath: '',
      versionName,
      platform,
      ts: now().getTime(),
    } satisfies KeptInstaller)
}

export const forgetWaiting = (kind: Kind) => { placesOf(kind).forEach(storage.remove) }

/** Deletes the downloads that nothing waits for any more. */
export async function removeLeftovers() {
  const wanted = [await findWaiting('package'), await findWaiting('installer')].map(waiting => waiting?.path)
  const old = (await files.list(folder)).filter(({ path }) => !wanted.includes(path))
  await Promise.all(old.map(({ path }) => files.remove(path)))
}
