import { reactive, watch } from 'vue'
import { reasonOf } from '@/core'
import { askUser, inFront, openLink, quitApp, runtime, showToast } from '@/platform'
import { t } from '@/texts'
import { cooldown } from './cooldown'
import { download } from './download'
import { isDamaged, whyNotInstalled } from './installFailure'
import { wgtLog } from './log'
import { forgetWaiting, keepWaiting, mostTries, type Waiting } from './onPhone'
import { restart } from './restart'
import { isForced, isInStore, isPackage, type AppVersionInfo } from './version'

/**
 * The steps of an update: offer → loading → ready (on the phone) → installing. A failure leads back and shows its
 * reason. On iPhones the store does the rest: offer → inStore. After the user has declined, the step is `over`.
 */
type Step = 'offer' | 'loading' | 'ready' | 'installing' | 'inStore' | 'over'

export type Update = ReturnType<typeof createUpdate>

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/**
 * Resolves shortly after the user returns from the phone's settings. If the settings didn't open, it resolves after
 * 10 seconds.
 */
async function waitForReturn() {
  await new Promise<void>(resolve => {
    const stop = watch(inFront, front => { if (front) end() })
    const timer = setTimeout(() => { if (inFront.value) end() }, 10_000)
    function end() {
      stop()
      clearTimeout(timer)
      resolve()
    }
  })
  await wait(1500)
}

/** A new version on its way to the phone. `waiting` is the downloaded file, if there is one already. */
export function createUpdate(version: AppVersionInfo, waiting?: Waiting) {
  const kind = isPackage(version) ? 'package' : 'installer'
  const state = reactive({ step: (waiting ? 'ready' : 'offer') as Step, percent: 0, failure: '', isDamaged: false, busy: false })
  const stopper = new AbortController()

  async function goOn() {
    if (state.busy) return
    Object.assign(state, { busy: true, failure: '', isDamaged: false })
    try {
      if (state.step === 'ready') await install()
      else if (isInStore(version)) await openStore()
      else if (state.step === 'offer' && await mayInstall() && !isOver()) await load()
    } finally {
      state.busy = false
    }
  }

  async function load() {
    Object.assign(state, { step: 'loading', percent: 0 })
    const onPercent = (percent: number) => { state.percent = Math.max(state.percent, Math.min(99, Math.floor(percent))) }
    try {
      waiting = { version, path: await download(version, { onPercent, signal: stopper.signal }), retryCount: 0 }
    } catch (error) {
      if (state.step === 'loading') Object.assign(state, { step: 'offer', failure: reasonOf(error, t('common.loadFailed')) })
      return
    }
    wgtLog.info(`${version.versionName} 下载完成`)
    keepWaiting(kind, waiting)
    if (isOver()) return
    state.step = 'ready'
    if (kind === 'package') await install()
  }

  const isOver = () => state.step === 'over'

  /** Opens the store. The dialog of an optional update then closes. */
  async function openStore() {
    const { fileUrl } = version
    state.step = 'inStore'
    if (fileUrl) {
      showToast(t('me_module.openingAppStore'))
      openLink(/^https?:/.test(fileUrl) ? fileUrl : `https://${fileUrl}`)
      await wait(1500)
    } else {
      await askUser({ title: t('me_module.iosUpdateTitle'), text: t('me_module.iosUpdateInstructions'), yes: t('me_module.gotIt') })
    }
    if (!isForced(version)) state.step = 'over'
  }

  async function install() {
    if (!await mayInstall()) return
    state.step = 'installing'
    const { path } = waiting!
    try {
      const shell = await runtime()
      if (kind === 'package') await shell.installPackage(path, version.versionName)
      else await shell.installShell(path, version.versionName)
    } catch (error) {
      wgtLog.error(`${version.versionName} 安装失败(${error})`)
      return failed(error as Error)
    }
    wgtLog.info(`${version.versionName} 安装成功`)
    if (kind === 'installer') {
      showToast(t('me_module.installStarted'), { icon: 'success' })
      await wait(2000)
      state.step = 'ready' // If the user refuses the phone's question, the installation can be started again.
      return quitApp()
    }
    forgetWaiting(kind)
    showToast(t('me_module.restartsSoon'), { icon: 'success' })
    await wait(1500)
    await restart()
  }

  /** Counts a failed installation. After several failures the file is deleted and the dialog closes. */
  function failed(error: Error) {
    waiting!.retryCount++
    state.failure = kind === 'package' ? t('me_module.installFailed') : whyNotInstalled(error)
    if (kind === 'installer' && isDamaged(error)) {
      forgetWaiting(kind)
      Object.assign(state, { step: 'offer', isDamaged: true })
    } else if (waiting!.retryCount < mostTries) {
      keepWaiting(kind, waiting!)
      state.step = 'ready'
    } else {
      forgetWaiting(kind)
      cooldown.start()
      state.step = isForced(version) ? 'offer' : 'over'
      showToast(state.failure)
    }
  }

  /** Whether the phone allows the installation. Only installers need a permission, for which the user is asked. */
  async function mayInstall() {
    const shell = await runtime()
    if (kind === 'package' || shell.mayInstall()) return true
    const yes = await askUser({
      title: t('me_module.installPermissionTitle'),
      text: t('me_module.installPermissionMsg'),
      yes: t('me_module.goToSettings'),
      no: t('me_module.cancel'),
    })
    if (yes) {
      const isBack = waitForReturn()
      shell.openInstallSettings()
      await isBack
    }
    if (yes && shell.mayInstall()) return true
    showToast(t('me_module.needInstallPermission'))
    return false
  }

  return {
    version,
    state,
    isPackage: kind === 'package',
    /** Whether the user can continue without the update. A downloaded package only needs a restart, so it isn't optional. */
    get isOptional() {
      return !isForced(version) && (state.step === 'offer' || state.step === 'loading' || (state.step === 'ready' && kind === 'installer'))
    },
    goOn,
    cancel() {
      stopper.abort()
      state.step = 'over'
    },
  }
}
