import { watch } from 'vue'
import { inFront } from '@/platform'
import { pageAt } from '../pages/declaration'
import { reLaunch } from '../pages/navigation'
import { topPage } from '../pages/stack'
import { restoreSession, session } from './current'
import { useSystemStore } from './system'
import { renewOldTicket } from './tickets'

const checkEvery = 5 * 60_000

/** Takes up the session of the last run, keeps it alive, and leads to the login page whenever there is none. */
export function startSession() {
  restoreSession()
  const login = pageAt('mod/main/login')
  watch([session, topPage], () => {
    if (login && !session.value && !topPage.value?.page.open) reLaunch(login)
  }, { immediate: true })

  const { reloadSessionInfo, recordVisit } = useSystemStore()
  watch(inFront, front => {
    if (front && session.value) void inQuiet(reloadSessionInfo(), recordVisit())
  }, { immediate: true })
  setInterval(() => inQuiet(renewOldTicket()), checkEvery)
}

/** The user hasn't asked for these: he needn't hear that they failed. */
const inQuiet = (...tasks: Promise<unknown>[]) => Promise.allSettled(tasks)
