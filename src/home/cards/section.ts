import { inject, provide, type InjectionKey } from 'vue'
import type { ModuleCode, TaskCodes } from '../moduleCodes'

/** The values that the home provides to each of its cards. */
interface HomeSectionContext {
  /** A value that changes whenever the cards should return to the newest period. */
  needRefreshKey: () => number
  /** The code under which the server stores that the card is folded. A card without a code can't be folded. */
  moduleCode?: ModuleCode
  /** The codes of a card with two lists that the user can fold separately. */
  taskCodes?: TaskCodes
}

const contextKey: InjectionKey<HomeSectionContext> = Symbol('home section')

export const provideHomeSection = (context: HomeSectionContext) => provide(contextKey, context)

export function useHomeSection() {
  const context = inject(contextKey)
  if (!context) throw new Error('This works only in a section of the home')
  return context
}
