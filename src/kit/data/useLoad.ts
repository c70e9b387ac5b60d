import { onScopeDispose, watch } from 'vue'
import { usePageShown } from '@/core'
import { createLoader, type Load, type Loader, type Question, type Request } from './loader'
import { renewInView } from './renewal'
import { retries } from './retries'

/**
 * Loads the data of a component. It reloads when the key changes, and while the user sees it also after changes and
 * every few minutes. Without a key no request is made.
 *
 *     const breaks = useLoad({ key: () => shift.params, load: getBreaks, empty: [] })
 *     const task = useLoad({ key: () => query.taskId, load: getTask })      task.data is null until it has loaded
 */
export function useLoad<K, T>(request: Request<K, T>): Load<T>
export function useLoad<K, T>(question: Question<K, T>): Load<T | null>
export function useLoad<K, T>(question: Question<K, T | null>): Load<T | null> {
  return loadWhileShown(createLoader({ empty: null, ...question }), question)
}

/**
 * Loads the data for each new key while the component is mounted. A page that is covered by another one waits until
 * it is visible again.
 */
export function loadWhileShown<T>(loader: Loader<T>, { lasting }: Pick<Question<never, T>, 'lasting'> = {}): Loader<T> {
  const shown = usePageShown()
  watch(() => [shown.value && loader.key, retries.value], ([key]) => { if (key) void loader.load() }, { immediate: true })
  onScopeDispose(loader.clear)
  renewInView(loader, lasting)
  return loader
}

/** Repeats this request and all others that have failed. */
export function retryFailed(load: Load<unknown>) {
  void load.reload()
  retries.value++
}
