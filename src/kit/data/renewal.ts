import { onScopeDispose, watch } from 'vue'
import { useInView, useOpenPage, usePageShown, type OpenPage } from '@/core'
import { currentTime, now } from '@/platform'
import { changes } from './changes'
import type { Load, Loader } from './loader'
import { retries } from './retries'

type Renewable = Pick<Loader<unknown>, 'asked' | 'busy' | 'error' | 'reload' | 'renew'>

/** Milliseconds after which data is loaded again. */
const limits = {
  /** The user returns to the page. Scrolling back to a card is no return. */
  returned: 3_000,
  /** The last request has failed. */
  failed: 30_000,
  /** The data stays in view. */
  seen: 3 * 60_000,
}

/** Reloads data if it is too old, or if the user has changed anything since the last request. */
export function renewIfOutdated({ asked, busy, error, renew }: Renewable, hasReturned = false) {
  if (!asked) return
  const age = Math.abs(now().getTime() - asked.at) // A corrected clock can be behind the last request.
  const isOld = age > limits[hasReturned ? 'returned' : error ? 'failed' : 'seen']
  if (asked.changes !== changes.value || (isOld && !busy)) void renew()
}

/**
 * Reloads data while the user sees the component: after changes, when the user returns, and every few minutes. Data that
 * never changes (`isLasting`) is asked for again only after a failure, and only once until the user returns.
 */
export function renewInView(load: Renewable, isLasting = false) {
  const shown = usePageShown()
  const inView = useInView()
  if (!isLasting) reloadWithPage(load, () => inView.value)
  /** The latest request that this function has sent. */
  let renewal: Renewable['asked'] = null
  watch([shown, inView, changes, () => load.asked, () => currentTime()], ([, isSeen], [wasShown]) => {
    if (!isSeen || (isLasting && (!load.error || (wasShown && load.asked === renewal)))) return
    const { asked } = load
    renewIfOutdated(load, !wasShown)
    if (load.asked !== asked) renewal = load.asked
  })
}

interface ShownLoad {
  load: Pick<Load<unknown>, 'reload'>
  isSeen: () => boolean
}

/** The data that each open page shows. */
const loadsByPage = new WeakMap<OpenPage, Set<ShownLoad>>()

function loadsOf(page: OpenPage) {
  const loads = loadsByPage.get(page) ?? new Set()
  loadsByPage.set(page, loads)
  return loads
}

/** Reloads data whenever the user refreshes the page. */
export function reloadWithPage(load: ShownLoad['load'], isSeen = () => true) {
  const loads = loadsOf(useOpenPage())
  const shown = { load, isSeen }
  loads.add(shown)
  onScopeDispose(() => loads.delete(shown))
}

/** Returns a function that reloads all that the page shows, including the shifts and mills to choose from. */
export function useReloadPage() {
  const page = useOpenPage()
  return async () => {
    const seen = new Set([...loadsOf(page)].filter(({ isSeen }) => isSeen()).map(({ load }) => load))
    const reloaded = Promise.all([...seen].map(load => load.reload()))
    retries.value++
    await reloaded
  }
}
