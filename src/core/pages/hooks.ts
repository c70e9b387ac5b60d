import { computed, inject, onBeforeUnmount, onMounted, onScopeDispose, provide, watch, type InjectionKey, type Ref } from 'vue'
import { inFront } from '@/platform'
import type { Page } from './declaration'
import { closePage } from './navigation'
import { topPage, type OpenPage } from './stack'

export const openPageKey: InjectionKey<OpenPage> = Symbol('page')

/** The injection key of the function that builds the current page anew and loads all its data again. */
export const rebuildPageKey: InjectionKey<() => void> = Symbol('rebuild page')

/** The page that contains the component. */
export function useOpenPage() {
  const page = inject(openPageKey)
  if (!page) throw new Error('This works only in a page')
  return page
}

/** The query with which the page was opened. */
export const usePageQuery = <Keys extends string>(_page: Page<Keys>) =>
  useOpenPage().query as Readonly<Partial<Record<Keys, string>>>

/** Data that `invokeTo` passed to the page besides its query. */
export const usePageInitData = <T>() => useOpenPage().data as T | undefined

export function usePageResult<Result>(_page: Page<never, Result>) {
  const page = useOpenPage()
  return {
    /** Closes the page and passes the result to the page that opened it. */
    finishPage(result: Result) {
      page.answer?.(result)
      closePage(page)
    },
  }
}

/** Whether the user sees the page: it is on top, and the app is in the foreground. */
export function usePageShown() {
  const page = useOpenPage()
  return computed(() => topPage.value === page && inFront.value)
}

const inViewKey: InjectionKey<Ref<boolean>> = Symbol('in view')

/** Tells the components below whether they are in the visible area of a long page. */
export const provideInView = (isInView: Ref<boolean>) => provide(inViewKey, isInView)

/** Whether the user sees the component: its page is shown, and the component isn't scrolled out of view. */
export function useInView() {
  const shown = usePageShown()
  const isScrolledTo = inject(inViewKey, undefined)
  return computed(() => shown.value && isScrolledTo?.value !== false)
}

/** Calls `run` when the page first appears and each time it appears again. */
export function onPageShow(run: () => void) {
  const shown = usePageShown()
  onMounted(() => watch(shown, now => { if (now) run() }, { immediate: true, flush: 'post' }))
}

/** Calls `run` when the page closes. */
export const onPageUnload = (run: () => void) => onBeforeUnmount(run)

/** Calls `handle` when the user presses the back button. The newest handler runs first. Returning true keeps the page open. */
export function onBackPress(handle: () => boolean) {
  const { backHandlers } = useOpenPage()
  backHandlers.push(handle)
  onScopeDispose(() => { backHandlers.splice(backHandlers.indexOf(handle), 1) })
}
