import { onScopeDispose, watch } from 'vue'
import { usePageShown } from '@/core'
import { currentTime } from '@/platform'
import type { Load } from './loader'

const renewEvery = 60_000

/**
 * Reloads a list of coming events while the page is visible: every minute, and when an event becomes due.
 * `dueAt` returns the time of a row in milliseconds, or NaN.
 */
export function useReloadWhenDue<Row>(load: Load<Row[]>, dueAt: (row: Row) => number) {
  const shown = usePageShown()
  const renew = () => { if (shown.value && !load.busy) void load.reload() }
  const countDue = () => {
    const time = currentTime('seconds').getTime()
    return load.data.filter(row => dueAt(row) <= time).length
  }
  watch(() => load.state === 'ready' && !load.busy && countDue(), (due, before) => {
    if (typeof before === 'number' && typeof due === 'number' && due > before) renew()
  })
  const timer = setInterval(renew, renewEvery)
  onScopeDispose(() => clearInterval(timer))
}
