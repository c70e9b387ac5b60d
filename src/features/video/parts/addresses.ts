import { onSessionEnd } from '@/core'
import { now } from '@/platform'
import { getAddress } from '../api'

const lasts = 30 * 60_000
const kept = new Map<string, { address: Promise<string>, since: number }>()
onSessionEnd(() => kept.clear())

/**
 * Returns the current address of a stored video or picture. After a failed load, `forgetAddress` removes the address,
 * since it may have expired.
 */
export function addressOf(storedName: string): Promise<string> {
  const known = kept.get(storedName)
  if (known && now().getTime() - known.since < lasts) return known.address
  const address = getAddress(storedName)
  kept.set(storedName, { address, since: now().getTime() })
  address.then(found => { if (!found) forgetAddress(storedName) }, () => forgetAddress(storedName))
  return address
}

export const forgetAddress = (storedName: string) => kept.delete(storedName)
