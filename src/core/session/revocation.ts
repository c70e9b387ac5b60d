import { storage } from '@/platform'
import type { Failure } from '../errors'
import { call } from '../requests/call'

const storedUnder = 'zel-unrevoked-tokens'
const waiting = () => storage.get<string[]>(storedUnder) ?? []

/** Ends a token at the back end; one that can't be reached is told later. */
export async function revoke(token: string) {
  storage.set(storedUnder, [...waiting(), token])
  await revokeWaiting()
}

/** Ends the tokens of those who have signed out while the back end was out of reach. */
export async function revokeWaiting() {
  for (const token of waiting()) {
    try {
      await call({ url: 'auth/token/logout', method: 'DELETE', header: { Authorization: `Bearer ${token}` } })
    } catch (error) {
      if (!((error as Failure).$apiMeta?.statusCode)) return // no answer: all of them wait on
    }
    storage.set(storedUnder, waiting().filter(other => other !== token))
  }
}
