import { apiBaseUrl, updateOrigins } from '@/core'
import { wholeAddress } from '@/platform'
import { t } from '@/texts'
import { wgtLog } from './log'
import { isInStore, isPackage, type AppVersionInfo } from './version'

/**
 * Whether a version may be loaded from an address. Only the back end and the configured hosts are allowed, and plain
 * http only on a developer's machine.
 */
function isTrusted(address = '') {
  const { protocol, hostname, origin } = wholeAddress(address, apiBaseUrl)
  const isSafe = protocol === 'https:' || hostname === 'localhost'
  return address !== '' && isSafe && [wholeAddress('', apiBaseUrl).origin, ...updateOrigins].includes(origin)
}

/** Whether the app can load a version. One that it can't load never keeps users from working. */
export const isLoadable = (version: AppVersionInfo) => isInStore(version) || isTrusted(version.fileUrl)

/** Returns the whole address. Throws unless it is trusted. */
export function trustedAddress(address = ''): string {
  if (isTrusted(address)) return wholeAddress(address, apiBaseUrl).href
  wgtLog.error(`下载地址不可信: ${address}`)
  throw new Error(t('me_module.invalidDownloadUrl'))
}

/** Minimum size of an installer in bytes. */
const leastInstaller = 10 * 1024 * 1024

/**
 * Throws unless the file is the one that the back end has announced. The digest decides; the announced size is only
 * approximate.
 */
export async function checkFile(content: Blob, version: AppVersionInfo) {
  const { digest, versionName } = version
  if (!content.size) throw new Error(t('me_module.downloadIncomplete'))
  if (digest && digest.toLowerCase() !== await digestOf(content)) {
    wgtLog.error(`${versionName}: 文件校验不符`)
    throw new Error(t('me_module.parseFailedDetail'))
  }
  if (!isPackage(version) && content.size < leastInstaller)
    throw new Error(t('me_module.fileTooSmall', { sizeKB: Math.round(content.size / 1024) }))
}

const pieceLength = 1024 * 1024

/**
 * SHA-256 of a file, computed piece by piece: phones can't hold a whole installer in memory, and pages without https
 * have no `crypto.subtle`.
 */
async function digestOf(content: Blob) {
  const { sha256 } = await import('@noble/hashes/sha2.js')
  const hash = sha256.create()
  for (let start = 0; start < content.size; start += pieceLength)
    hash.update(new Uint8Array(await content.slice(start, start + pieceLength).arrayBuffer()))
  return [...hash.digest()].map(byte => byte.toString(16).padStart(2, '0')).join('')
}
