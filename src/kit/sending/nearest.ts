import { inject, type InjectionKey } from 'vue'
import type { Draft } from './useDraft'

export const nearestDraft: InjectionKey<Draft> = Symbol('draft')

/** The draft of the form that a component stands in, if it has one. */
export const useNearestDraft = () => inject(nearestDraft, undefined)
