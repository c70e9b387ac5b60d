import { computed, reactive, ref, watch } from 'vue'
import { useHomeModuleStore } from '../folds/store'
import type { ModuleCode } from '../moduleCodes'

export interface Fold {
  /** Without a code of its own a part can't be folded. */
  readonly canFold: boolean
  readonly isShut: boolean
  /** Shut because there is nothing to show. */
  readonly isShutEmpty: boolean
  toggle(): void
}

/**
 * Whether a part of the home is folded, for its user, on all phones of the user.
 * A part with nothing to show stays shut until the user opens it.
 */
export function useFold(code: () => ModuleCode | undefined, isEmpty: () => boolean): Fold {
  const { isModuleHidden, setModuleHidden } = useHomeModuleStore()

  const isOpenedEmpty = ref(false)
  watch(isEmpty, () => { isOpenedEmpty.value = false })

  const isShutEmpty = computed(() => isEmpty() && !isOpenedEmpty.value)
  const isShut = computed(() => isShutEmpty.value || (code() !== undefined && isModuleHidden(code()!)))

  let toggledAt = 0

  function toggle() {
    // Ignores the second tap of a trembling hand.
    if (performance.now() - toggledAt < 200) return
    toggledAt = performance.now()
    const willShut = !isShut.value
    isOpenedEmpty.value = isEmpty() && !willShut
    setModuleHidden(code()!, willShut)
  }

  return reactive({ canFold: computed(() => code() !== undefined), isShut, isShutEmpty, toggle })
}
