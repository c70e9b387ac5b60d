import { shallowRef, type ShallowRef } from 'vue'
import { storage } from '@/platform'
import type { SessionInfo } from './info'

/** What lets the user's requests pass. */
export interface Ticket {
  accessToken: string
  refreshToken: string
  /** Milliseconds since 1970 */
  expiresAt: number
}

interface Session {
  readonly ticket: Ticket
  readonly info: SessionInfo
  /** Another app vouched for the user, who needn't know his password here. */
  readonly handedOver?: boolean
}

const storedUnder = 'zel-session-state'
const current = shallowRef<Session>()
let end = new AbortController()

/** Who is signed in on this phone, if anybody. */
export const session: Readonly<ShallowRef<Session | undefined>> = current

/** Tells running requests when their user has signed out. */
export const sessionEnded = () => end.signal

export function keepSession(next: Session) {
  current.value = next
  storage.set(storedUnder, next)
}

export function restoreSession() {
  const stored = storage.get<Session>(storedUnder)
  if (stored?.ticket?.accessToken && stored.info?.userId) current.value = stored
}

const farewells = new Set<() => Promise<unknown>>()
const longestFarewell = 3000

/** Whoever has something of the user's still to send says here, once, how. */
export const beforeLogout = (send: () => Promise<unknown>) => { farewells.add(send) }

/** Waits for them, but not for ever: nobody must be kept from leaving. */
export const sayFarewell = () => Promise.race([
  Promise.allSettled([...farewells].map(send => send())),
  new Promise(resolve => setTimeout(resolve, longestFarewell)),
])

const resets = new Set<() => void>()

/** Whoever keeps something of the signed-in user says here, once, how to forget it. */
export const onSessionEnd = (reset: () => void) => { resets.add(reset) }

export function endSession() {
  if (!current.value) return
  current.value = undefined
  storage.remove(storedUnder)
  end.abort()
  end = new AbortController()
  for (const reset of resets) {
    try {
      reset()
    } catch (error) {
      console.error('[session]', error) // the others must forget all the same
    }
  }
}
