import { reactive, watch } from 'vue'
import { reasonOf } from '@/core'
import { askUser, inFront, openLink, quitApp, runtime, showToast } from '@/platform'
import { t } from '@/texts'
import { isLoadable } from './check'
import { cooldown } from './cooldown'
import { download } from './download'
import { isDamaged, whyNotInstalled } from './installFailure'
import { wgtLog } from './log'
import { forgetWaiting, keepWaiting, mostTries, type Waiting } from './onPhone'
import { restart } from './restart'
import { isForced, isInStore, isPackage, noteInstalled, type AppVersionInfo } from './version'

/**
 * The steps of an update: offer → loading → ready (on the phone) → installing. A failure leads back and shows its
 * reason. On iPhones the store does the rest: offer → inStore. After the user has declined, the step is `over`.
 */
type Step = 'offer' | 'loading' | 'ready' | 'installing' | 'inStore' | 'over'

/** The steps to which each step can lead. All others are ignored, such as a finished download after the user has declined. */
const followers: Record<Step, readonly Step[]> = {
  offer: ['loading', 'inStore', 'over'],
  loading: ['ready', 'offer', 'over'],
  ready: ['installing', 'over'],
  installing: ['ready', 'offer', 'over'],
  inStore: ['inStore', 'over'],
  over: [],
}

/** Milliseconds after which an installation without an answer of the phone counts as failed. */
const longestInstallation = 2 * 60_000

export type Update = ReturnType<typeof createUpdate>

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
const timeout = (ms: number) => wait(ms).then(() => { throw new Error('timeout') })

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
  const state = reactive({
    step: (waiting ? 'ready' : 'offer') as Step,
    percent: 0,
    failure: isLoadable(version) || waiting ? '' : t('me_module.invalidDownloadUrl'),
    isDamaged: false,
    busy: false,
  })
  const isRequired = isForced(version) && isLoadable(version)
  const stopper = new AbortController()

  /** Returns whether the present step can lead to `step`. */
  function enter(step: Step, details: Partial<typeof state> = {}) {
    const isNext = followers[state.step].includes(step)
    if (isNext) Object.assign(state, { step, ...details })
    return isNext
  }

  async function goOn() {
    if (state.busy) return
    Object.assign(state, { busy: true, failure: '', isDamaged: false })
    try {
      if (state.step === 'ready') await install()
      else if (isInStore(version)) await openStore()
      else if (await mayInstall()) await load()
    } finally {
      state.busy = false
    }
  }

  async function load() {
    if (!enter('loading', { percent: 0 })) return
    const onPercent = (percent: number) => { state.percent = Math.max(state.percent, Math.min(99, Math.floor(percent))) }
    try {
      waiting = { version, path: await download(version, { onPercent, signal: stopper.signal }), retryCount: 0 }
    } catch (error) {
      enter('offer', { failure: reasonOf(error, t('common.loadFailed')) })
      return
    }
    wgtLog.info(`${version.versionName} 下载完成`)
    keepWaiting(kind, waiting)
    if (enter('ready') && kind === 'package') await install()
  }

  /** Opens the store. The dialog of an optional update then closes. */
  async function openStore() {
    const { fileUrl } = version
    enter('inStore')
    if (fileUrl) {
      showToast(t('me_module.openingAppStore'))
      openLink(/^[a-z-]+:/i.test(fileUrl) ? fileUrl : `https://${fileUrl}`)
      await wait(1500)
    } else {
      await askUser({ title: t('me_module.iosUpdateTitle'), text: t('me_module.iosUpdateInstructions'), yes: t('me_module.gotIt') })
    }
    if (!isForced(version)) enter('over')
  }

  async function install() {
    if (!await mayInstall() || !enter('installing')) return
    // Counts the attempt before it begins, since the user may close an app that never answers.
    keepWaiting(kind, { ...waiting!, retryCount: ++waiting!.retryCount })
    const { path } = waiting!
    try {
      const shell = await runtime()
      const installation = kind === 'package' ? shell.installPackage(path, version.versionName) : shell.installShell(path, version.versionName)
      await Promise.race([installation, timeout(longestInstallation)])
    } catch (error) {
      wgtLog.error(`${version.versionName} 安装失败(${error})`)
      return failed(error as Error)
    }
    wgtLog.info(`${version.versionName} 安装成功`)
    if (kind === 'installer') {
      keepWaiting(kind, { ...waiting!, retryCount: 0 })
      showToast(t('me_module.installStarted'), { icon: 'success' })
      await wait(2000)
      enter('ready') // If the user refuses the phone's question, the installation can be started again.
      return quitApp()
    }
    forgetWaiting(kind)
    await noteInstalled(version)
    showToast(t('me_module.restartsSoon'), { icon: 'success' })
    await wait(1500)
    await restart()
  }

  /** After several failed installations the file is deleted and the dialog closes. */
  function failed(error: Error) {
    state.failure = kind === 'package' ? t('me_module.installFailed') : whyNotInstalled(error)
    if (kind === 'installer' && isDamaged(error)) {
      forgetWaiting(kind)
      enter('offer', { isDamaged: true })
    } else if (waiting!.retryCount < mostTries) {
      enter('ready')
    } else {
      forgetWaiting(kind)
      cooldown.start()
      enter(isRequired ? 'offer' : 'over')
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
      return !isRequired && (state.step === 'offer' || state.step === 'loading' || (state.step === 'ready' && kind === 'installer'))
    },
    goOn,
    cancel() {
      stopper.abort()
      enter('over')
    },
  }
}
