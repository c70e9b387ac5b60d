import { computed, inject, onBeforeUnmount, onMounted, onScopeDispose, watch, type InjectionKey } from 'vue'
import { inFront } from '@/platform'
import type { Page } from './declaration'
import { closePage } from './navigation'
import { topPage, type OpenPage } from './stack'

export const openPageKey: InjectionKey<OpenPage> = Symbol('page')

/** Builds the page anew, with all that it has loaded. */
export const rebuildPageKey: InjectionKey<() => void> = Symbol('rebuild page')

/** The page that a component belongs to. */
export function useOpenPage() {
  const page = inject(openPageKey)
  if (!page) throw new Error('This works only in a page')
  return page
}

/** The query that the page was opened with: texts, complete from the start. */
export const usePageQuery = <Keys extends string>(_page: Page<Keys>) =>
  useOpenPage().query as Readonly<Partial<Record<Keys, string>>>

/** What the opener handed over, if anything. */
export const usePageInitData = <T>() => useOpenPage().data as T | undefined

export function usePageResult<Result>(_page: Page<never, Result>) {
  const page = useOpenPage()
  return {
    /** Closes the page and takes the result to its opener. */
    finishPage(result: Result) {
      page.answer?.(result)
      closePage(page)
    },
  }
}

/** Whether the user sees the page: it is on top, and the app in front. */
export function usePageShown() {
  const page = useOpenPage()
  return computed(() => topPage.value === page && inFront.value)
}

/** Runs when the page is first seen, and each time it is seen again. */
export function onPageShow(run: () => void) {
  const shown = usePageShown()
  onMounted(() => watch(shown, now => { if (now) run() }, { immediate: true, flush: 'post' }))
}

/** Runs when the page closes. */
export const onPageUnload = (run: () => void) => onBeforeUnmount(run)

/** Runs at a press of the back button, newest first; true keeps the page. */
export function onBackPress(handle: () => boolean) {
  const { backHandlers } = useOpenPage()
  backHandlers.push(handle)
  onScopeDispose(() => { backHandlers.splice(backHandlers.indexOf(handle), 1) })
}
