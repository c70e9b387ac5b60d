import { inject, provide, watch, type InjectionKey } from 'vue'
import type { ModuleCode, TaskCodes } from '../moduleCodes'
import { useHomeRefreshEvent, type HomeRefreshType } from './refresh'

/** What the home tells every section, without its having to pass it on. */
interface HomeSectionContext {
  /** Raised whenever the home wants its sections to load again. */
  needRefreshKey: () => number
  /** Under which the section folds; without one it can't be folded. */
  moduleCode?: ModuleCode
  /** Those of a section with two lists that fold apart. */
  taskCodes?: TaskCodes
}

const contextKey: InjectionKey<HomeSectionContext> = Symbol('home section')

export const provideHomeSection = (context: HomeSectionContext) => provide(contextKey, context)

export function useHomeSection() {
  const context = inject(contextKey)
  if (!context) throw new Error('This works only in a section of the home')
  return context
}

/** Loads again with every refresh of the home, after any change of the user's own, and when `type` is triggered. */
export function useHomeRefresh(reload: () => Promise<unknown>, type?: HomeRefreshType) {
  watch(useHomeSection().needRefreshKey, reload)
  useHomeRefreshEvent(type, reload)
}
