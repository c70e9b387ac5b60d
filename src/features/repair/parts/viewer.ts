import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'
import { viewerOf, type Viewer, type ViewerOptions } from '../model'

export const useViewer = (options?: ViewerOptions) => viewerOf(useSystemStore().sessionInfo, options)

/** Foremen can open every shift, all others the ones they worked in. */
export const useTaskShift = ({ seesAllShifts }: Viewer, asked?: string, fallback?: boolean) =>
  usePeriod(seesAllShifts ? 'halfDay' : 'shift', { asked, fallback })
