import { shallowRef, watch } from 'vue'
import type { Choices } from '../../data'

/**
 * The machines whose lines the user has hidden, for charts that compare the chosen machines. The line of a machine that
 * is chosen again is visible.
 */
export function useHiddenLines(machines: Choices) {
  const hidden = shallowRef<readonly string[]>([])
  watch(() => machines.selected, selected => { hidden.value = hidden.value.filter(name => selected.includes(name)) })
  return hidden
}
