import { quitApp, restartApp, runtime, showToast } from '@/platform'
import { t } from '@/texts'
import { wgtLog } from './log'

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** Clears the cached files and restarts the app. Closes the app on phones that can't restart it. */
export async function restart() {
  await Promise.race([runtime().then(shell => shell.clearCache()).catch(error => wgtLog.warn(`清除缓存失败: ${error}`)), wait(2000)])
  try {
    await restartApp()
    await wait(3000) // After a restart, this code no longer runs.
    throw new Error('timeout')
  } catch (error) {
    wgtLog.warn(`重启失败(${error})，退出应用`)
    showToast(t('me_module.closesSoon'), { duration: 2000 })
    await wait(2000)
    await quitApp()
  }
}
