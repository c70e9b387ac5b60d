import { inject, onScopeDispose, provide, ref, shallowReactive, shallowRef, type InjectionKey } from 'vue'

/** What scrolls around a component: the page, or a scroll area within it. */
interface ScrollHostContext {
  onPulldownRefresh(run: () => unknown): void
  onReachBottom(run: () => unknown): void
  /** Refreshes as if the user had pulled. */
  startPulldownRefresh(): Promise<void>
  scrollToSelector(selector: string): void
  /** It has left its upper end. */
  readonly isScrolled: boolean
}

export type ScrollHost = ReturnType<typeof createScrollHost>

const hostKey: InjectionKey<ScrollHost> = Symbol('scroll host')

/** The element that scrolls is set by the component that draws it. */
function createScrollHost() {
  const scroller = shallowRef<HTMLElement>()
  const pulled = shallowReactive(new Set<() => unknown>())
  const reached = new Set<() => unknown>()
  const refreshing = ref(false)
  const scrolled = ref(false)

  function register(runs: Set<() => unknown>, run: () => unknown) {
    runs.add(run)
    onScopeDispose(() => runs.delete(run))
  }

  return {
    scroller,
    refreshing,
    canRefresh: () => pulled.size > 0,
    get isScrolled() { return scrolled.value },
    scrolledTo: (top: number) => { scrolled.value = top > 8 },
    reachBottom: () => reached.forEach(run => run()),
    onPulldownRefresh: (run: () => unknown) => register(pulled, run),
    onReachBottom: (run: () => unknown) => register(reached, run),
    async startPulldownRefresh() {
      if (refreshing.value) return
      refreshing.value = true
      try {
        await Promise.all([...pulled].map(run => run()))
      } finally {
        refreshing.value = false
      }
    },
    scrollToSelector(selector: string) {
      scroller.value?.querySelector(selector)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
    },
  } satisfies ScrollHostContext & Record<string, unknown>
}

export function provideScrollHost() {
  const host = createScrollHost()
  provide(hostKey, host)
  return host
}

export function useScrollHost() {
  const host = inject(hostKey)
  if (!host) throw new Error('This works only in a page')
  return host
}

export const useAppPageContext = (): ScrollHostContext => useScrollHost()

/** The refresh mark stays until all that was run has settled. */
export const onPulldownRefresh = (run: () => unknown) => useAppPageContext().onPulldownRefresh(run)
export const onReachBottom = (run: () => unknown) => useAppPageContext().onReachBottom(run)
