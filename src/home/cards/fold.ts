import { computed, reactive, ref, watch } from 'vue'
import { useHomeModuleStore } from '../folds/store'
import type { ModuleCode } from '../moduleCodes'

export interface Fold {
  /**
   * Whether the user can fold the card. A card without a code can't be folded, since the server stores the codes of
   * folded cards.
   */
  readonly canFold: boolean
  readonly isFolded: boolean
  /** Whether the card is folded only because it has nothing to show. */
  readonly isFoldedEmpty: boolean
  toggle(): void
}

/**
 * Whether a home card, or a part of it, is folded. The server stores this for the user's other phones. A card with
 * nothing to show stays folded until the user opens it.
 */
export function useFold(code: () => ModuleCode | undefined, isEmpty: () => boolean): Fold {
  const { isModuleHidden, setModuleHidden } = useHomeModuleStore()

  const isOpenedEmpty = ref(false)
  watch(isEmpty, () => { isOpenedEmpty.value = false })

  const isFoldedEmpty = computed(() => isEmpty() && !isOpenedEmpty.value)
  const isFolded = computed(() => isFoldedEmpty.value || (code() !== undefined && isModuleHidden(code()!)))

  let toggledAt = 0

  function toggle() {
    // Ignores a second tap within 200 ms, since fingers in gloves often tap twice.
    if (performance.now() - toggledAt < 200) return
    toggledAt = performance.now()
    const willFold = !isFolded.value
    isOpenedEmpty.value = isEmpty() && !willFold
    setModuleHidden(code()!, willFold)
  }

  return reactive({ canFold: computed(() => code() !== undefined), isFolded, isFoldedEmpty, toggle })
}
