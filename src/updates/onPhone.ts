import { files, now, storage } from '@/platform'
import { wgtLog } from './log'
import { isNewer, ownPlatform, type AppVersionInfo } from './version'

/** The folder for downloads until they are installed. Nothing else is stored there. */
export const folder = '_doc/updates'

/** A downloaded version that isn't installed yet. */
export interface Waiting {
  version: AppVersionInfo
  path: string
  /** The number of failed installations. */
  retryCount: number
}

type Kind = 'package' | 'installer'

/** The maximum number of attempts to install a file. */
export const mostTries = 3

// The formats in which the phone stores downloads. All versions of the app share them, so they can't change.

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

/** Returns the downloaded version of a kind, unless it is outdated, has failed too often, or its file is missing. */
export async function findWaiting(kind: Kind): Promise<Waiting | undefined> {
  for (const place of placesOf(kind)) {
    const waiting = readKept(place)
    const isThere = waiting && await files.read(waiting.path).catch(() => undefined)
    if (isThere && waiting.retryCount < mostTries && await isNewer(waiting.version)) return waiting
    storage.remove(place)
  }
}

export function keepWaiting(kind: Kind, { version: { versionName, platform = ownPlatform }, path, retryCount }: Waiting) {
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

/** The folder in which the phone's own download manager stores the app's installers. */
const phoneFolder = '_downloads'

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1)

/** Deletes downloads that are no longer needed. A failure is only logged, since it must not keep the user from updating. */
export async function removeLeftovers() {
  // Compared by name, since the phone may return the path of a file in another form.
  const wanted = [await findWaiting('package'), await findWaiting('installer')].map(waiting => waiting && nameOf(waiting.path))
  const removeOld = async (within: string, isOwn: (path: string) => boolean) => {
    const old = (await files.list(within)).filter(({ path }) => isOwn(path) && !wanted.includes(nameOf(path)))
    await Promise.all(old.map(({ path }) => files.remove(path)))
  }
  const removals = [
    removeOld(folder, () => true),
    removeOld(phoneFolder, path => /\.(apk|wgt)$/i.test(path)),
    // Earlier versions of the app stored packages directly in this folder.
    removeOld('_doc', path => /(^|\/)_?doc\/[^/]+\.wgt$/i.test(path)),
  ]
  await Promise.all(removals.map(removal => removal.catch(error => wgtLog.warn(`旧安装包清理失败: ${error}`))))
}
