import { onPageShow } from '@/core'
import type { Load } from './loader'

/** Reloads data when the user returns to the page, since the pages opened from it may have changed the data. */
export function useReloadOnReturn(...loads: Pick<Load<unknown>, 'reload'>[]) {
  let seen = false
  onPageShow(() => {
    if (seen) for (const load of loads) void load.reload()
    seen = true
  })
}
