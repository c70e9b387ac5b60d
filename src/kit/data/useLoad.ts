import { onScopeDispose, watch } from 'vue'
import { useOpenPage, usePageShown, type OpenPage } from '@/core'
import { now } from '@/platform'
import { changes } from './changes'
import { createLoader, type Load, type Loader, type Question, type Request } from './loader'
import { retries } from './retries'

/**
 * Loads the data of a component. It reloads when the key changes. Without a key no request is made.
 *
 *     const breaks = useLoad({ key: () => shift.params, load: getBreaks, empty: [] })
 *     const task = useLoad({ key: () => query.taskId, load: getTask })      task.data is null until it has loaded
 */
export function useLoad<K, T>(request: Request<K, T>): Load<T>
export function useLoad<K, T>(question: Question<K, T>): Load<T | null>
export function useLoad<K, T>(question: Question<K, T | null>): Load<T | null> {
  return loadWhileShown(createLoader({ empty: null, ...question }), question)
}

/** The loaders of each open page. */
const loadersByPage = new WeakMap<OpenPage, Set<Pick<Loader<unknown>, 'reload'>>>()

function loadersOf(page: OpenPage) {
  const loaders = loadersByPage.get(page) ?? new Set()
  loadersByPage.set(page, loaders)
  return loaders
}

/** Returns a function that reloads all data of the page. */
export function useReloadPage() {
  const page = useOpenPage()
  return () => Promise.all([...loadersOf(page)].map(loader => loader.reload()))
}

/** Milliseconds. When the user returns to a page after a longer time, its data is reloaded. */
export const staleAfter = 60_000

/**
 * Loads the data for each new key while the component is mounted. A page that is covered by another one waits until
 * it is visible again.
 */
export function loadWhileShown<T>(loader: Loader<T>, { lasting }: Pick<Question<never, T>, 'lasting'> = {}): Loader<T> {
  const shown = usePageShown()
  watch(() => [shown.value && loader.key, retries.value], ([key]) => { if (key) void loader.load() }, { immediate: true })
  onScopeDispose(loader.clear)

  const page = useOpenPage()
  if (lasting || page.page.reloadsItself) return loader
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
    const isOld = !wasShown && !loader.busy && now().getTime() - leftAt > staleAfter
    if (isOld || seen !== latest) void loader.reload()
    seen = latest
  })
  return loader
}

/** Repeats this request and all others that have failed. */
export function retryFailed(load: Load<unknown>) {
  void load.reload()
  retries.value++
}
