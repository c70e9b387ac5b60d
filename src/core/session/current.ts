import { shallowRef, type ShallowRef } from 'vue'
import { storage } from '@/platform'
import { storedForStart } from '@/platform/earlyStart'
import type { SessionInfo } from './info'
import { clients } from '../settings'
import { forgetUserData } from './stored'

/** The tokens of a session. */
export interface Ticket {
  accessToken: string
  /** Empty if the back end has sent none. The session then ends with `accessToken`. */
  refreshToken: string
  /** The time at which `accessToken` expires, in milliseconds since 1970. Missing if the back end doesn't tell. */
  expiresAt?: number
  /** The OAuth client that got the tokens. Only this one can renew them. Missing in sessions stored by older versions. */
  client?: keyof typeof clients
}

interface Session {
  readonly ticket: Ticket
  readonly info: SessionInfo
  /** Whether another app signed the user in. The user may not know the password then. */
  readonly handedOver?: boolean
}

const storedUnder = storedForStart.session
const current = shallowRef<Session>()
let end = new AbortController()

/** The session of the signed-in user. */
export const session: Readonly<ShallowRef<Session | undefined>> = current

/** The signal that aborts running requests when the user signs out. */
export const sessionEnded = () => end.signal

export function keepSession(next: Session) {
  current.value = next
  storage.set(storedUnder, next)
}

export function restoreSession() {
  const stored = storage.get<Session>(storedUnder)
  if (stored?.ticket?.accessToken && stored.info?.userId) current.value = stored
}

/** Removes the session and the user's data from the phone. */
export function dropStoredSession() {
  storage.remove(storedUnder)
  forgetUserData()
}

const unsavedDataSenders = new Set<() => Promise<unknown>>()
const longestWaitForData = 3000

/** Registers a function that sends unsaved data of the user before signing out. */
export const beforeLogout = (send: () => Promise<unknown>) => { unsavedDataSenders.add(send) }

/** Waits until unsaved data is sent, but only for a short time, so that a weak network can't keep the user signed in. */
export const sendUnsavedData = () => Promise.race([
  Promise.allSettled([...unsavedDataSenders].map(send => send())),
  new Promise(resolve => setTimeout(resolve, longestWaitForData)),
])

const resets = new Set<() => void>()

/** Registers a function that clears data of the signed-in user when the session ends. */
export const onSessionEnd = (reset: () => void) => { resets.add(reset) }

export function endSession() {
  if (!current.value) return
  current.value = undefined
  dropStoredSession()
  end.abort()
  end = new AbortController()
  for (const reset of resets) {
    try {
      reset()
    } catch (error) {
      console.error('[session]', error) // An error must not keep the remaining functions from running.
    }
  }
}
