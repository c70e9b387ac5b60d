import { number, record, text, textOrEmpty, type Read } from '@/core'
import { isIOS, runtime, storage } from '@/platform'

/** Reads a version of the app that the back end offers. */
export const readVersion = record({
  versionName: textOrEmpty,
  /** 1 for a forced update. */
  updateType: number,
  /** Release notes: blocks as JSON, HTML, or plain text. */
  updateLog: text,
  /** 0 for Android and HarmonyOS, 1 for iOS. */
  platform: number,
  /** "wgt" updates the app's files. Anything else is an installer of the whole app. */
  packageType: text,
  /** The address of the file. On iOS it is the link to the store. */
  fileUrl: text,
  fileName: text,
  /** Size in bytes, for servers that send no length. */
  fileSize: text,
  /** SHA-256 of the file in hexadecimal. */
  digest: text,
})
export type AppVersionInfo = Read<typeof readVersion>

type Kind = Pick<AppVersionInfo, 'packageType' | 'fileName' | 'fileUrl'>

/** Whether the version only updates the app's files, which needs a restart but no installer. */
export function isPackage({ packageType = '', fileName = '', fileUrl = '' }: Kind) {
  const type = packageType.toLowerCase()
  if (type === 'wgt') return true
  if (type === 'app' || type === 'apk') return false
  return `${fileName} ${fileUrl}`.toLowerCase().includes('.wgt')
}

/** Whether the version is installed through the store, as on iPhones. */
export const isInStore = (version: AppVersionInfo) => version.platform === 1 && !isPackage(version)

export const isForced = ({ updateType }: AppVersionInfo) => updateType === 1

export const ownPlatform = isIOS ? 1 : 0

const installedUnder = 'zel-installed-package'

/** The last installed package, and the phone shell in which it was installed. */
interface InstalledPackage { version: string, shell: string }

/** Stores that a package is installed, since its files may name an older version than the back end does. */
export async function noteInstalled({ versionName }: AppVersionInfo) {
  const { shell } = (await runtime()).versions()
  storage.set(installedUnder, { version: versionName, shell } satisfies InstalledPackage)
}

/** Whether the installed version is older. */
export async function isNewer(version: AppVersionInfo) {
  const { shell, resources } = (await runtime()).versions()
  const isNewerThan = (installed: string) => compareVersions(version.versionName, installed) > 0
  if (!isPackage(version)) return isNewerThan(shell)
  const last = storage.get<InstalledPackage>(installedUnder)
  return isNewerThan(resources) && !(last?.shell === shell && !isNewerThan(last.version))
}

/** Compares two versions. "v2.3" equals "2.3.0". */
export function compareVersions(a: string, b: string) {
  const [left, right] = [partsOf(a), partsOf(b)]
  for (let place = 0; place < Math.max(left.length, right.length); place++) {
    const difference = (left[place] ?? 0) - (right[place] ?? 0)
    if (difference) return difference
  }
  return 0
}

const partsOf = (version: string) => version.trim().replace(/^v/i, '').split('.').map(part => parseInt(part) || 0)
