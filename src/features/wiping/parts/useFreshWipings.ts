import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/**
 * Reloads the wipings when the user returns to the page, and the home when the user leaves the page, since colleagues
 * may have changed wipings in the meantime.
 */
export function useFreshWipings(...loads: Load<unknown>[]) {
  useReloadOnReturn(...loads)
  onPageUnload(() => triggerRefresh('wiping'))
}
