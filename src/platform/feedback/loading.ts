import { computed, shallowReactive } from 'vue'
import { questions } from './dialogs'

const running = shallowReactive(new Map<symbol, string | null>())

/**
 * The text beside the wheel, possibly empty; null where what was tapped turns a wheel of its own; undefined while
 * nothing is under way, or while it waits for the user's answer.
 */
export const loading = computed(() => questions.length ? undefined : [...running.values()].at(-1))

/** Keeps the user from tapping while something runs. Returns the function that lets him again. */
export function showLoading(text: string | null = '') {
  const id = Symbol()
  running.set(id, text)
  return () => { running.delete(id) }
}
