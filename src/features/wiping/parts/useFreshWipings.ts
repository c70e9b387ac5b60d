import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/** Reloads the wipings when the user returns to the page, and the home page when the user leaves, since they change meanwhile. */
export function useFreshWipings(...loads: Load<unknown>[]) {
  useReloadOnReturn(...loads)
  onPageUnload(() => triggerRefresh('wiping'))
}
