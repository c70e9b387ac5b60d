import { shallowRef, watch } from 'vue'

/**
 * The machines whose lines the user has hidden, for charts that compare the chosen machines. `getChosen` returns the names
 * of their lines. The line of a machine that is chosen again is visible.
 */
export function useHiddenLines(getChosen: () => readonly string[]) {
  const hidden = shallowRef<readonly string[]>([])
  watch(getChosen, chosen => { hidden.value = hidden.value.filter(name => chosen.includes(name)) })
  return hidden
}
