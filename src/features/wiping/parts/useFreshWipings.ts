import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/** Wipings change while the user is on another page: what shows them loads anew when he returns, the home when he leaves. */
export function useFreshWipings(...loads: Load<unknown>[]) {
  useReloadOnReturn(...loads)
  onPageUnload(() => triggerRefresh('wiping'))
}
