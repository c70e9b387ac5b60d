import { watch } from 'vue'
import { dropQuestions, inFront } from '@/platform'
import { pageAt } from '../pages/declaration'
import { reLaunch } from '../pages/navigation'
import { topPage } from '../pages/stack'
import { onSessionEnd, restoreSession, session } from './current'
import { useSystemStore } from './system'
import { renewOldTicket } from './tickets'

const checkEvery = 5 * 60_000

/** Takes up the session of the last run, keeps it alive, and leads whoever may not go on yet to where he can change that. */
export function startSession() {
  restoreSession()
  onSessionEnd(dropQuestions)
  const system = useSystemStore()
  const login = pageAt('mod/main/login')
  const changePassword = pageAt('mod/account/changePassword')
  watch([session, topPage], () => {
    const page = topPage.value?.page
    if (!login || !changePassword || page?.open) return
    if (!session.value) reLaunch(login)
    else if (system.needsOwnPassword && page !== changePassword) reLaunch(changePassword)
  }, { immediate: true })

  watch(inFront, front => {
    if (front && session.value) void inQuiet(system.reloadSessionInfo(), system.recordVisit())
  }, { immediate: true })
  setInterval(() => inQuiet(renewOldTicket()), checkEvery)
}

/** The user hasn't asked for these: he needn't hear that they failed. */
const inQuiet = (...tasks: Promise<unknown>[]) => Promise.allSettled(tasks)
