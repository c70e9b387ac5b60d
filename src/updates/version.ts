import { isIOS, runtime } from '@/platform'

/** A version of the app as the back end offers it. */
export interface AppVersionInfo {
  versionName: string
  /** 1: nobody works on without it. */
  updateType: number
  /** What is new: blocks as JSON, HTML, or plain text */
  updateLog?: string
  /** 0 for Android and HarmonyOS, 1 for iOS */
  platform: number
  /** "wgt" renews the app's own files; anything else is an installer of the whole app. */
  packageType?: string
  /** For iOS the link to the store */
  fileUrl?: string
  fileName?: string
  /** Bytes that are expected where the server sends no length */
  fileSize?: number | string
  /** SHA-256 of the file, as hexadecimal text */
  digest?: string
}

type Kind = Pick<AppVersionInfo, 'packageType' | 'fileName' | 'fileUrl'>

/** Whether it renews the app's own files, which needs no installer and only a restart. */
export function isPackage({ packageType = '', fileName = '', fileUrl = '' }: Kind) {
  const type = packageType.trim().toLowerCase()
  if (type === 'wgt') return true
  if (type === 'app' || type === 'apk') return false
  return `${fileName} ${fileUrl}`.toLowerCase().includes('.wgt')
}

/** iPhones take installers only from their store. */
export const isInStore = (version: AppVersionInfo) => version.platform === 1 && !isPackage(version)

export const isForced = ({ updateType }: AppVersionInfo) => updateType === 1

export const ownPlatform = isIOS ? 1 : 0

/** Whether the phone has an older one. */
export async function isNewer(version: AppVersionInfo) {
  const { shell, resources } = (await runtime()).versions()
  return compareVersions(version.versionName, isPackage(version) ? resources : shell) > 0
}

/** "v2.3" and "2.3.0" are the same. */
export function compareVersions(a: string, b: string) {
  const [left, right] = [partsOf(a), partsOf(b)]
  for (let place = 0; place < Math.max(left.length, right.length); place++) {
    const difference = (left[place] ?? 0) - (right[place] ?? 0)
    if (difference) return difference
  }
  return 0
}

const partsOf = (version: string) => version.trim().replace(/^v/i, '').split('.').map(part => parseInt(part) || 0)
