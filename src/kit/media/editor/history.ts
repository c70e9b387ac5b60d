/*
 * Keeps the values in one list and moves an index through it, so undone steps last until the next
 * add.
 */
import { computed, shallowRef } from 'vue'

const mostSteps = 20

/** Undo and redo for a value. */
export function useHistory<T>(start: T) {
  const steps = shallowRef([start])
  const place = shallowRef(0)

  return {
    current: computed(() => steps.value[place.value]!),
    canUndo: computed(() => place.value > 0),
    canRedo: computed(() => place.value < steps.value.length - 1),
    add(step: T) {
      // With 4 steps and place 1, the last two are dropped.
      steps.value = [...steps.value.slice(0, place.value + 1), step].slice(-mostSteps)
      place.value = steps.value.length - 1
    },
    undo: () => { place.value -= 1 },
    redo: () => { place.value += 1 },
  }
}
