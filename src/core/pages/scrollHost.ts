import { inject, onScopeDispose, provide, ref, shallowReactive, shallowRef, type InjectionKey } from 'vue'

interface ScrollAim {
  animated?: boolean
  /** Pixels left free above the element. The default is about a fifth of the visible height. */
  topOffset?: number
}

export type ScrollHost = ReturnType<typeof createScrollHost>

const hostKey: InjectionKey<ScrollHost> = Symbol('scroll host')

/**
 * Creates the state and handlers of a scrolling element: the page, or a scrolling area within it. The component that
 * draws the element sets `scroller`.
 */
function createScrollHost() {
  const scroller = shallowRef<HTMLElement>()
  const pulled = shallowReactive(new Map<() => unknown, () => boolean>())
  const reached = new Set<() => unknown>()
  const refreshing = ref(false)
  const scrolled = ref(false)

  const answering = () => [...pulled].filter(([, answers]) => answers()).map(([run]) => run)

  return {
    scroller,
    refreshing,
    canRefresh: () => answering().length > 0,
    /** Whether the user has scrolled away from the upper end. */
    get isScrolled() { return scrolled.value },
    scrolledTo: (top: number) => { scrolled.value = top > 8 },
    reachBottom: () => reached.forEach(run => run()),
    /**
     * Calls `run` when the user pulls the content down. `answers` returns whether to call it now: the list of a hidden
     * tab needs no refresh.
     */
    onPulldownRefresh(run: () => unknown, answers = () => true) {
      pulled.set(run, answers)
      onScopeDispose(() => pulled.delete(run))
    },
    onReachBottom(run: () => unknown) {
      reached.add(run)
      onScopeDispose(() => reached.delete(run))
    },
    /** Refreshes as if the user had pulled the content down. */
    async startPulldownRefresh() {
      if (refreshing.value) return
      refreshing.value = true
      try {
        await Promise.all(answering().map(run => run()))
      } finally {
        refreshing.value = false
      }
    },
    /** Hides the refresh text before the refresh has ended. */
    stopPulldownRefresh() { refreshing.value = false },
    /** Scrolls to the element with an id, given as "#target" or "target". */
    scrollToSelector(selector: string, { animated = false, topOffset }: ScrollAim = {}) {
      const view = scroller.value
      const id = selector.trim().replace(/^#/, '')
      const target = id && view?.querySelector(`#${CSS.escape(id)}`)
      if (!view || !target) return
      const room = topOffset ?? Math.min(180, Math.max(72, 0.18 * view.clientHeight))
      const top = view.scrollTop + target.getBoundingClientRect().top - view.getBoundingClientRect().top - room
      view.scrollTo({ top, behavior: animated ? 'smooth' : 'auto' })
    },
  }
}

export function provideScrollHost() {
  const host = createScrollHost()
  provide(hostKey, host)
  return host
}

/** The scrolling element around a component. */
export function useAppPageContext() {
  const host = inject(hostKey)
  if (!host) throw new Error('This works only in a page')
  return host
}

/** Calls `run` when the user pulls the content down. The refresh text stays until all returned promises have settled. */
export const onPulldownRefresh = (run: () => unknown, answers?: () => boolean) => useAppPageContext().onPulldownRefresh(run, answers)
export const onReachBottom = (run: () => unknown) => useAppPageContext().onReachBottom(run)
