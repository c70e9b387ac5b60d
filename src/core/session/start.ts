import { watch } from 'vue'
import { dropQuestions, inFront, lastBackEnd, online, prepareNextStart } from '@/platform'
import { fromAddress } from '../pages/address'
import { declareRest, pageAt } from '../pages/declaration'
import { homePage, reLaunch } from '../pages/navigation'
import { releasePages, setStack, topPage } from '../pages/stack'
import { apiBaseUrl } from '../settings'
import { dropStoredSession, onSessionEnd, restoreSession, session } from './current'
import { revokeWaiting } from './revocation'
import { useSystemStore } from './system'
import { checkEvery, renewOldTicket } from './tickets'

/**
 * Restores the last session and keeps it alive. Opens the login page for users who aren't signed in, and the page for
 * changing the password for those who still have the initial one.
 */
export function startSession() {
  if ([undefined, apiBaseUrl].includes(lastBackEnd())) restoreSession()
  else dropStoredSession() // Another back end must not get the user's token.
  prepareNextStart({ backEnd: apiBaseUrl })
  onSessionEnd(dropQuestions)
  onSessionEnd(releasePages)
  const system = useSystemStore()
  const login = pageAt('mod/main/login')
  const changePassword = pageAt('mod/account/changePassword')
  watch([session, topPage], ([now], [earlier, before]) => {
    const page = topPage.value?.page
    if (!login || !changePassword) return
    // Another app has handed over a user while somebody else was signed in. That person's pages close.
    if (now && earlier && now.info.userId !== earlier.info.userId) {
      if (!page?.open) return reLaunch(homePage())
      setStack([topPage.value!])
    }
    // A signed-in user has followed a link to the login page. The app skips it and opens the page that would follow
    // the login.
    if (session.value && page === login && topPage.value !== before) return void openAsked(topPage.value!.query.redirect)
    if (page?.open) return
    if (!session.value) reLaunch(login)
    else if (system.needsOwnPassword && page !== changePassword) reLaunch(changePassword)
  }, { immediate: true })

  // Loads the user's profile again while it is incomplete.
  watch(() => session.value && !system.sessionProfileReady && session.value.info.userId, user => {
    if (user) void runInBackground(system.reloadSessionInfo())
  }, { immediate: true })

  watch(online, isBack => { if (isBack) void revokeWaiting() }, { immediate: true })
  watch(inFront, front => {
    if (front && session.value) void runInBackground(system.reloadSessionInfo(), system.recordVisit())
  }, { immediate: true })
  // A phone that falls asleep again during a renewal would lose the new tokens, and the old ones may be invalid by then.
  setInterval(() => { if (inFront.value) void runInBackground(renewOldTicket()) }, checkEvery)
}

async function openAsked(address = '') {
  const { path, query } = fromAddress(address)
  if (path && !pageAt(path)) await declareRest().catch(() => {})
  const page = pageAt<string>(path)
  if (page && !page.open) reLaunch(page, query)
  else reLaunch(homePage())
}

/** Waits for background requests without showing their errors: the user hasn't asked for them. */
const runInBackground = (...tasks: Promise<unknown>[]) => Promise.allSettled(tasks)
