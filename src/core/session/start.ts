import { watch } from 'vue'
import { dropQuestions, inFront, online, prepareNextStart } from '@/platform'
import { fromAddress } from '../pages/address'
import { declareRest, pageAt } from '../pages/declaration'
import { homePage, reLaunch } from '../pages/navigation'
import { topPage } from '../pages/stack'
import { apiBaseUrl } from '../settings'
import { onSessionEnd, restoreSession, session } from './current'
import { revokeWaiting } from './revocation'
import { useSystemStore } from './system'
import { renewOldTicket } from './tickets'

const checkEvery = 5 * 60_000

/** Takes up the session of the last run, keeps it alive, and leads whoever may not go on yet to where he can change that. */
export function startSession() {
  restoreSession()
  prepareNextStart({ backEnd: apiBaseUrl })
  onSessionEnd(dropQuestions)
  const system = useSystemStore()
  const login = pageAt('mod/main/login')
  const changePassword = pageAt('mod/account/changePassword')
  watch([session, topPage], (_, [, before]) => {
    const page = topPage.value?.page
    if (!login || !changePassword) return
    // an old link has led a signed-in user there
    if (session.value && page === login && topPage.value !== before) return void openAsked(topPage.value!.query.redirect)
    if (page?.open) return
    if (!session.value) reLaunch(login)
    else if (system.needsOwnPassword && page !== changePassword) reLaunch(changePassword)
  }, { immediate: true })

  // a sign-in can bring a user of whom the back end tells only a part at first
  watch(() => session.value && !system.sessionProfileReady && session.value.info.userId, user => {
    if (user) void inQuiet(system.reloadSessionInfo())
  }, { immediate: true })

  watch(online, isBack => { if (isBack) void revokeWaiting() }, { immediate: true })
  watch(inFront, front => {
    if (front && session.value) void inQuiet(system.reloadSessionInfo(), system.recordVisit())
  }, { immediate: true })
  setInterval(() => inQuiet(renewOldTicket()), checkEvery)
}

async function openAsked(address = '') {
  const { path, query } = fromAddress(address)
  if (path && !pageAt(path)) await declareRest().catch(() => {})
  const page = pageAt<string>(path)
  if (page && !page.open) reLaunch(page, query)
  else reLaunch(homePage())
}

/** The user hasn't asked for these: he needn't hear that they failed. */
const inQuiet = (...tasks: Promise<unknown>[]) => Promise.allSettled(tasks)
