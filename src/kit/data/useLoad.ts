import { onScopeDispose, watch } from 'vue'
import { useOpenPage, usePageShown, type OpenPage } from '@/core'
import { now } from '@/platform'
import { changes } from './changes'
import { createLoader, type Load, type Loader, type Question, type Request } from './loader'
import { retries } from './retries'

/**
 * Loads what a component shows. A new key loads by itself; without a key nothing is asked.
 *
 *     const breaks = useLoad({ key: () => shift.params, load: getBreaks, empty: [] })
 *     const task = useLoad({ key: () => query.taskId, load: getTask })      task.data is null until it is there
 */
export function useLoad<K, T>(request: Request<K, T>): Load<T>
export function useLoad<K, T>(question: Question<K, T>): Load<T | null>
export function useLoad<K, T>(question: Question<K, T | null>): Load<T | null> {
  return whileShown(createLoader({ empty: null, ...question }), question)
}

/** What a page has loaded and can renew. */
const loadersByPage = new WeakMap<OpenPage, Set<Pick<Loader<unknown>, 'reload'>>>()

function loadersOf(page: OpenPage) {
  const loaders = loadersByPage.get(page) ?? new Set()
  loadersByPage.set(page, loaders)
  return loaders
}

/** Returns a function that loads again what the page of a component shows. */
export function useReloadPage() {
  const page = useOpenPage()
  return () => Promise.all([...loadersOf(page)].map(loader => loader.reload()))
}

/** What stood unseen for longer, in milliseconds, may be out of date. */
export const freshFor = 60_000

/** Loads for each new key as long as the component lives. A page under another one waits until it is seen again. */
export function whileShown<T>(loader: Loader<T>, { lasting }: Pick<Question<never, T>, 'lasting'> = {}): Loader<T> {
  const shown = usePageShown()
  watch(() => [shown.value && loader.key, retries.value], ([key]) => { if (key) void loader.load() }, { immediate: true })
  onScopeDispose(loader.clear)

  // A home renews its cards by itself
  const page = useOpenPage()
  if (lasting || page.page.entry) return loader
  const loaders = loadersOf(page)
  loaders.add(loader)
  onScopeDispose(() => loaders.delete(loader))

  let leftAt = now().getTime()
  let seen = changes.value
  watch([shown, changes], ([isShown, latest], [wasShown]) => {
    if (!isShown) {
      if (wasShown) leftAt = now().getTime()
      return
    }
    const isOld = !wasShown && !loader.busy && now().getTime() - leftAt > freshFor
    if (isOld || seen !== latest) void loader.reload()
    seen = latest
  })
  return loader
}

/** Asks again for what has failed, and for all else that has. */
export function tryAgain(load: Load<unknown>) {
  void load.reload()
  retries.value++
}
