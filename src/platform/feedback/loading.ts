import { computed, shallowReactive } from 'vue'

const running = shallowReactive(new Map<symbol, string>())

/** The text beside the wheel, possibly empty; undefined while nothing is under way. */
export const loading = computed(() => [...running.values()].at(-1))

/** Keeps the user from tapping while something runs. Returns the function that lets him again. */
export function showLoading(text = '') {
  const id = Symbol()
  running.set(id, text)
  return () => { running.delete(id) }
}
