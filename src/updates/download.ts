/*
 * Gets a version's file onto the phone and returns its path once checkFile has accepted the
 * content. Installers go to the phone's download manager first. Packages, and installers that it
 * can't start or whose file can't be read back, are fetched by the app and written to the updates
 * folder. A file that fails the check ends the download without a second attempt.
 */
import { downloadFile, files } from '@/platform'
import { field, t } from '@/texts'
import { checkFile, trustedAddress } from './check'
import { wgtLog } from './log'
import { folder } from './onPhone'
import { downloadByPhone, type Progress } from './phoneDownload'
import { isPackage, type AppVersionInfo } from './version'

/** Downloads a version to the phone and returns its path. */
export async function download(version: AppVersionInfo, progress: Progress): Promise<string> {
  const address = trustedAddress(version.fileUrl)
  const onPhone = isPackage(version) ? undefined : await downloadByPhone(address, version, progress)
  const loaded = onPhone && await files.read(onPhone).catch(error => wgtLog.warn(`手机下载的文件无法读取，改由应用下载: ${error}`))
  if (onPhone && loaded) {
    await checkFile(loaded, version)
    return onPhone
  }
  const content = await downloadHere(address, version, progress)
  await checkFile(content, version)
  const path = `${folder}/update_${version.versionName}.${isPackage(version) ? 'wgt' : 'apk'}`
  await files.write(path, content).catch(error => {
    wgtLog.error(`保存失败: ${error}`)
    throw new Error(field(t('me_module.storageInsufficientTitle'), t('me_module.storageInsufficientDetail')))
  })
  return path
}

async function downloadHere(address: string, { fileSize, digest }: AppVersionInfo, { onPercent, signal }: Progress) {
  const stated = Number(fileSize) || 0
  /**
   * The expected size in bytes, 0 if unknown. The size stated for the version counts until the server states one, and
   * only without a digest.
   */
  let announced = digest ? 0 : stated
  const onProgress = (loaded: number, total: number) => {
    announced = total || announced
    // Without any known size, dividing by Infinity keeps the progress at 0 percent.
    onPercent(loaded / (total || stated || Infinity) * 100)
  }
  const { content, sentFrom } = await downloadFile(address, { onProgress, signal }).catch(error => {
    wgtLog.error(`下载失败: ${error}`)
    throw new Error(t('me_module.networkErrorRetry'))
  })
  // The address that the content came from is known only now, and it has to pass the same check as
  // the requested one.
  trustedAddress(sentFrom)
  // Only a shortfall counts. With 0 announced, any size passes here and checkFile decides.
  if (content.size >= announced) return content
  wgtLog.error(`下载不完整: ${content.size} / ${announced}`)
  throw new Error(t('me_module.downloadIncomplete'))
}
