import { onPageShow } from '@/core'
import type { Load } from './loader'

/** Reloads when the user comes back to the page: what he opened from it may have changed things. */
export function useReloadOnReturn(...loads: Pick<Load<unknown>, 'reload'>[]) {
  let seen = false
  onPageShow(() => {
    if (seen) for (const load of loads) void load.reload()
    seen = true
  })
}
