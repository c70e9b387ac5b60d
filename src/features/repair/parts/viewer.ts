import { useSystemStore } from '@/core'
import { usePeriod } from '@/kit'
import { viewerOf, type Viewer, type ViewerOptions } from '../model'

export const useViewer = (options?: ViewerOptions) => viewerOf(useSystemStore().sessionInfo, options)

/** The shift whose tasks are shown. Section chiefs can choose every shift, other users only those of their own schedule. */
export const useTaskShift = ({ seesAllShifts }: Viewer, asked?: string, fallback?: boolean) =>
  usePeriod(seesAllShifts ? 'halfDay' : 'shift', { asked, fallback })
