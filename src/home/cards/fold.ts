import { computed, reactive, ref, watch } from 'vue'
import { useHomeModuleStore } from '../folds/store'
import type { ModuleCode } from '../moduleCodes'

export interface Fold {
  /** False without a code: the server stores folds by their codes. */
  readonly canFold: boolean
  readonly isFolded: boolean
  /** Folded because there is nothing to show. */
  readonly isFoldedEmpty: boolean
  toggle(): void
}

/**
 * Whether a part of the home is folded. The server keeps this for the user's other phones. A part with nothing to
 * show stays folded until the user opens it.
 */
export function useFold(code: () => ModuleCode | undefined, isEmpty: () => boolean): Fold {
  const { isModuleHidden, setModuleHidden } = useHomeModuleStore()

  const isOpenedEmpty = ref(false)
  watch(isEmpty, () => { isOpenedEmpty.value = false })

  const isFoldedEmpty = computed(() => isEmpty() && !isOpenedEmpty.value)
  const isFolded = computed(() => isFoldedEmpty.value || (code() !== undefined && isModuleHidden(code()!)))

  let toggledAt = 0

  function toggle() {
    // Ignores a second tap within 200 ms (gloves).
    if (performance.now() - toggledAt < 200) return
    toggledAt = performance.now()
    const willFold = !isFolded.value
    isOpenedEmpty.value = isEmpty() && !willFold
    setModuleHidden(code()!, willFold)
  }

  return reactive({ canFold: computed(() => code() !== undefined), isFolded, isFoldedEmpty, toggle })
}
