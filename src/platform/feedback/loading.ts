import { computed, shallowReactive } from 'vue'
import { questions } from './dialogs'

const running = shallowReactive(new Map<symbol, string | null>())

/**
 * The text beside the spinner, possibly empty. Null where the tapped control shows its own spinner; undefined while
 * nothing runs or a question is open.
 */
export const loading = computed(() => questions.length ? undefined : [...running.values()].at(-1))

/** Blocks taps while something runs. Returns the function that allows them again. */
export function showLoading(text: string | null = '') {
  const id = Symbol()
  running.set(id, text)
  return () => { running.delete(id) }
}
