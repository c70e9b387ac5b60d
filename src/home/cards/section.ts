import { inject, provide, watch, type InjectionKey } from 'vue'
import type { ModuleCode, TaskCodes } from '../moduleCodes'
import { useHomeRefreshEvent, type HomeRefreshType } from './refresh'

/** Values that the home provides to each of its sections. */
interface HomeSectionContext {
  /** A value that changes whenever the sections should reload. */
  needRefreshKey: () => number
  /** The code under which the section folds. Without one it can't be folded. */
  moduleCode?: ModuleCode
  /** The codes of a section with two lists that fold separately. */
  taskCodes?: TaskCodes
}

const contextKey: InjectionKey<HomeSectionContext> = Symbol('home section')

export const provideHomeSection = (context: HomeSectionContext) => provide(contextKey, context)

export function useHomeSection() {
  const context = inject(contextKey)
  if (!context) throw new Error('This works only in a section of the home')
  return context
}

/** Reloads a section with every refresh of the home, after each change that the user makes, and when `type` is triggered. */
export function useHomeRefresh(reload: () => Promise<unknown>, type?: HomeRefreshType) {
  watch(useHomeSection().needRefreshKey, reload)
  useHomeRefreshEvent(type, reload)
}
