import { storage } from '@/platform'
import type { Failure } from '../errors'
import { call } from '../requests/call'
import { apiBaseUrl } from '../settings'

/** Contains the back end, since no other one may get the tokens. */
const storedUnder = () => `zel-unrevoked-tokens${apiBaseUrl}`
const waiting = () => storage.get<string[]>(storedUnder()) ?? []

/** Revokes a token at the back end. If the back end can't be reached, the token stays stored and is revoked later. */
export async function revoke(token: string) {
  storage.set(storedUnder(), [...waiting(), token])
  await revokeWaiting()
}

/** Revokes the tokens of users who signed out offline. */
export async function revokeWaiting() {
  for (const token of waiting()) {
    try {
      await call({ url: 'auth/token/logout', method: 'DELETE', header: { Authorization: `Bearer ${token}` } })
    } catch (error) {
      if (!((error as Failure).$apiMeta?.statusCode)) return // Offline: all tokens stay stored.
    }
    storage.set(storedUnder(), waiting().filter(other => other !== token))
  }
}
