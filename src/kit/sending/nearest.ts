import { inject, provide, type InjectionKey } from 'vue'
import type { Draft } from './useDraft'

export const nearestDraft: InjectionKey<Draft> = Symbol('draft')

/** The draft of the form that a component stands in, if it has one. */
export const useNearestDraft = () => inject(nearestDraft, undefined)

const toldDraft: InjectionKey<Draft | undefined> = Symbol('told draft')

/** The draft that a page or a sheet tells of. A sheet that opens within its form, to choose from, doesn't tell of it again. */
export function useToldDraft() {
  const draft = useNearestDraft()
  const isTold = inject(toldDraft, undefined) === draft
  provide(toldDraft, draft)
  return isTold ? undefined : draft
}
