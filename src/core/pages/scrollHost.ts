import { inject, onScopeDispose, provide, ref, shallowReactive, type InjectionKey } from 'vue'

export type ScrollHost = ReturnType<typeof createScrollHost>

const hostKey: InjectionKey<ScrollHost> = Symbol('scroll host')

/** What scrolls around a component. */
function createScrollHost() {
  const pulled = shallowReactive(new Set<() => unknown>())
  const refreshing = ref(false)
  const scrolled = ref(false)

  return {
    refreshing,
    canRefresh: () => pulled.size > 0,
    /** It has left its upper end. */
    get isScrolled() { return scrolled.value },
    scrolledTo: (top: number) => { scrolled.value = top > 8 },
    onPulldownRefresh(run: () => unknown) {
      pulled.add(run)
      onScopeDispose(() => pulled.delete(run))
    },
    async refresh() {
      if (refreshing.value) return
      refreshing.value = true
      try {
        await Promise.all([...pulled].map(run => run()))
      } finally {
        refreshing.value = false
      }
    },
  }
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

/** The refresh mark stays until all that was run has settled. */
export const onPulldownRefresh = (run: () => unknown) => useScrollHost().onPulldownRefresh(run)
