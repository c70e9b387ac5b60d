import { defineStore } from 'pinia'
import { computed } from 'vue'
import { showToast, storage } from '@/platform'
import { earlyRequests } from '@/platform/earlyStart'
import { t } from '@/texts'
import { failure, type Failure } from '../errors'
import { apiDelete, apiGet, apiPost, apiPut } from '../requests/api'
import { call } from '../requests/call'
import { useBioStore } from './bio'
import { endSession, keepSession, sendUnsavedData, session, type Ticket } from './current'
import { isComplete, readSessionInfo } from './info'
import { encryptPassword } from './password'
import { revoke } from './revocation'
import { isKnownRole } from './roles'
import {
  bearer, isTemporaryFailure, isTicketRefused, ticketForMobile, ticketForPassword, ticketForSso, ticketForWechat,
  type SocialBinding,
} from './tickets'

const passwordChosenUnder = 'zel-first-login-done'
/** Stored under `passwordChosenUnder` once a back end has turned out to be unable to change passwords. */
const unchangeable = 'unchangeable'
/** The ids of the users who have chosen a password on this phone. Older versions stored true for any of them. */
type ChosenPasswords = readonly string[] | true | typeof unchangeable

/** The signed-in user, signing in and signing out. */
export const useSystemStore = defineStore('system', () => {
  const sessionInfo = computed(() => session.value?.info ?? null)
  const roleCodes = computed(() => sessionInfo.value?.roleList.map(role => role.roleCode) ?? [])
  /** The first role of the user that the app knows. */
  const currentRole = computed(() => roleCodes.value.find(isKnownRole) ?? null)
  /** Whether the user is a logistics administrator. These users have a home page of their own, whatever their role. */
  const isHQGLYRole = computed(() => sessionInfo.value?.roleList.some(role => Number(role.systemId) === 2) ?? false)

  /** Whether the user has at least one of the permissions `codes`; with `all`, every one of them. */
  function checkAuth(codes: string | readonly string[], all = false) {
    const { permissions } = sessionInfo.value ?? {}
    if (!permissions) return false
    const asked = [codes].flat()
    const may = (code: string) => permissions.includes(code)
    return all ? asked.every(may) : asked.length === 0 || asked.some(may)
  }

  async function login(username: string, password: string) {
    const info = await enterAsOwner(await ticketForPassword(username, password))
    const bio = useBioStore()
    if (bio.bioAccountInfo) bio.updateBio(info.username, password) // The password may have been changed on another phone.
    return info
  }
  const loginMobile = async (mobile: string, code: string, binding?: SocialBinding) =>
    enterAsOwner(await ticketForMobile(mobile, code, binding))
  const loginWechat = async (code: string) => enter(await ticketForWechat(code))

  async function loginBySso(token: string) {
    try {
      return await enter(await ticketForSso(token), true)
    } catch (error) {
      throw failure(t('sso.refused'), isTemporaryFailure(error as Failure) ? { $isNetworkUnavailable: true } : {})
    }
  }

  /** Signs a user in. The previous user stays signed in until the profile of the new one has arrived. */
  async function enter(ticket: Ticket, handedOver?: boolean) {
    const info = readSessionInfo(await call({ url: earlyRequests.user, header: bearer(ticket) }))
    if (sessionInfo.value?.userId !== info.userId) endSession()
    keepSession({ ticket, info, handedOver: handedOver ?? session.value?.handedOver })
    recordVisit().catch(() => undefined)
    return info
  }

  /** Signs a user in, and removes the fingerprint login of another user from this phone. */
  async function enterAsOwner(ticket: Ticket) {
    const info = await enter(ticket)
    const bio = useBioStore()
    if (bio.bioAccountInfo && bio.bioAccountInfo.username !== info.username) bio.clearBio()
    return info
  }

  /** Records a visit: the back end counts the days on which the app is used. */
  const recordVisit = () => apiPost({ url: 'admin/sysLogin' })

  const sessionProfileReady = computed(() => sessionInfo.value !== null && isComplete(sessionInfo.value))

  /** Loads the user's profile again. Ends the session if the back end refuses the user. */
  async function reloadSessionInfo() {
    const asked = session.value
    const info = await apiGet(earlyRequests.user, readSessionInfo).catch((refusal: Failure) => {
      if (refusal.$apiMeta?.statusCode === 403 && !isTemporaryFailure(refusal) && session.value?.info.userId === asked?.info.userId) {
        endSession()
        showToast(refusal.message)
      }
      throw refusal
    })
    const present = session.value // The session may have ended while the reply was read.
    if (present?.info.userId === info.userId && JSON.stringify(info) !== JSON.stringify(present.info)) keepSession({ ...present, info })
    return info
  }

  /** Whether the user must replace the initial password first. */
  const needsOwnPassword = computed(() => {
    const { userId, firstLogin } = sessionInfo.value ?? {}
    if (!userId || session.value!.handedOver || firstLogin === false) return false
    const chosen = storage.get<ChosenPasswords>(passwordChosenUnder)
    if (chosen === unchangeable) return false
    // A back end may report a first login again after the change. If it doesn't tell, the page opens once on each phone.
    return firstLogin ? !Array.isArray(chosen) || !chosen.includes(userId) : !chosen
  })

  /** Lets all users of this phone keep their initial passwords, since the back end can't change passwords. */
  function keepPassword() {
    storage.set(passwordChosenUnder, unchangeable)
    endFirstLogin()
  }

  const endFirstLogin = () => keepSession({ ...session.value!, info: { ...sessionInfo.value!, firstLogin: false } })

  async function changePassword(oldPassword: string, newPassword: string) {
    await apiPut({
      url: 'admin/user/password',
      data: { oldPassword: encryptPassword(oldPassword), newPassword: encryptPassword(newPassword) },
    })
    ownPasswordChosen()
  }

  /**
   * Whether `password` is the user's password now, after a change whose response was lost. Tries to sign in with it.
   * Call it only once, since wrong passwords lock the account.
   */
  async function isPasswordNow(password: string) {
    try {
      await ticketForPassword(sessionInfo.value!.username, password)
    } catch (error) {
      if (isTemporaryFailure(error as Failure)) throw error
      return false
    }
    ownPasswordChosen()
    return true
  }

  function ownPasswordChosen() {
    passwordChosen()
    endFirstLogin()
  }

  /** Sets a new password with the SMS code sent to the user's phone. */
  async function resetPassword(mobile: string, code: string, password: string) {
    await apiPut({ url: 'admin/register/password', data: { mobile, code, password: encryptPassword(password) } })
    passwordChosen()
  }

  function passwordChosen() {
    const chosen = storage.get<ChosenPasswords>(passwordChosenUnder)
    const own = sessionInfo.value ? [sessionInfo.value.userId] : [] // Nobody is signed in while a forgotten password is replaced.
    storage.set(passwordChosenUnder, [...Array.isArray(chosen) ? chosen : [], ...own])
    useBioStore().clearBio()
  }

  const deleteAccount = () => apiDelete({ url: 'admin/user/own' })

  /**
   * Whether the account is gone, after a deletion whose response was lost. Asks without renewing the token, since a
   * refused renewal would end the session first.
   */
  const isAccountGone = () => isTicketRefused(session.value!.ticket)

  /** Ends the session on this phone in any case, and revokes its token once the back end can be reached. */
  async function logout() {
    if (session.value) await sendUnsavedData()
    if (!session.value) return
    const { accessToken } = session.value.ticket
    endSession()
    void revoke(accessToken)
  }

  return {
    sessionInfo, roleCodes, currentRole, isHQGLYRole, checkAuth, needsOwnPassword, sessionProfileReady, login, loginMobile, loginWechat,
    loginBySso, changePassword, keepPassword, isPasswordNow, resetPassword, deleteAccount, isAccountGone, reloadSessionInfo,
    recordVisit, logout, clearSession: endSession,
  }
})
