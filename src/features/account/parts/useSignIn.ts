import { ref } from 'vue'
import { homePage, isTemporaryFailure, useAppFacade, useBioStore, useSystemStore, type Failure, type SocialBinding } from '@/core'
import { askUser } from '@/platform'
import { t } from '@/texts'
import { changePassword } from '../routes'
import { saveAccount, saveMobile } from './savedAccount'

/** Signs users in by any method. Stores the account, then opens the home page or the page to change an initial password. */
export function useSignIn() {
  const { navigateTo, reLaunch, showError, showToast } = useAppFacade()
  const system = useSystemStore()
  const busy = ref(false)

  /** Runs a sign-in and opens the next page. Returns whether the sign-in has succeeded. */
  async function enter(signIn: () => Promise<unknown>, fallback = t('sso.failed')) {
    if (busy.value) return false
    busy.value = true
    try {
      await signIn()
      await goOn()
      return true
    } catch (error) {
      if ((error as Error).message.includes('用户帐号已被锁定')) showToast(t('validation.accountLocked'))
      else showError(error, fallback)
      return false
    } finally {
      busy.value = false
    }
  }

  async function goOn() {
    if (!system.needsOwnPassword) return reLaunch(homePage())
    await askUser({ title: t('firstLogin.title'), text: t('firstLogin.message'), yes: t('firstLogin.updateNow') })
    navigateTo(changePassword)
  }

  /**
   * Signs in with the password that the fingerprint has unlocked. A password that the back end refuses is removed
   * from the phone, since repeated tries would lock the account.
   */
  async function byFinger(username: string, password: string) {
    const bio = useBioStore()
    const signIn = () => system.login(username, password).catch((refusal: Failure) => {
      if (isTemporaryFailure(refusal)) throw refusal
      bio.clearBio()
      if (!/密码错误/.test(refusal.message)) throw refusal
      throw new Error(t('bio.passwordChanged', { name: bio.bioDisplayName }))
    })
    if (await enter(signIn, t('bio.loginFailed'))) saveAccount(username, password)
  }

  return {
    busy,
    enter,
    byFinger,
    byPassword: (username: string, password: string, fallback?: string) => enter(async () => {
      await system.login(username, password)
      saveAccount(username, password)
    }, fallback),
    byCode: (mobile: string, code: string, binding?: SocialBinding) => enter(async () => {
      await system.loginMobile(mobile, code, binding)
      saveMobile(mobile)
    }),
  }
}
