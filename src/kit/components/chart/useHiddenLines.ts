import { shallowRef, watch } from 'vue'

/**
 * The names of the lines that the user has hidden in a chart of the chosen machines. `getChosen` returns the names of all
 * its lines. If a machine is removed and chosen again, its line is visible.
 */
export function useHiddenLines(getChosen: () => readonly string[]) {
  const hidden = shallowRef<readonly string[]>([])
  watch(getChosen, chosen => { hidden.value = hidden.value.filter(name => chosen.includes(name)) })
  return hidden
}
