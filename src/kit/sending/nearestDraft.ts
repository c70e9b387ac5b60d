import { inject, provide, type InjectionKey } from 'vue'
import type { Draft } from './useDraft'

export const nearestDraft: InjectionKey<Draft> = Symbol('draft')

/** Returns the draft of the form around a component, if there is one. */
export const useNearestDraft = () => inject(nearestDraft, undefined)

const shownDraft: InjectionKey<Draft | undefined> = Symbol('shown draft')

/**
 * Returns the draft of the form around a component, unless an outer component already shows the state of the draft. A
 * picker within the form then doesn't show it again.
 */
export function useShownDraft() {
  const draft = useNearestDraft()
  const isShown = inject(shownDraft, undefined) === draft
  provide(shownDraft, draft)
  return isShown ? undefined : draft
}
