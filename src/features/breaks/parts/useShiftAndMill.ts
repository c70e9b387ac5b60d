import { usePeriod, useMill } from '@/kit'

interface Asked {
  selectedShiftValue?: string
  shiftSchedule?: string
  shiftSource?: string
  factoryCode?: string
  /** The frame for which the page was opened. Its mill can't be changed then. */
  machineNum?: string
}

/**
 * The shift and mill of a page about end breaks. The page offers the same list of shifts as the page that opened it. If
 * its address names a mill, it was opened from the figures of the whole park.
 */
export function useShiftAndMill(query: Asked, shiftSource = query.shiftSource ?? 'global') {
  const shift = usePeriod(shiftSource === 'generated' ? 'halfDay' : 'shift', { asked: query.selectedShiftValue ?? query.shiftSchedule })
  const mill = useMill({ asked: query.factoryCode, fixed: !!query.machineNum, ofPark: !!query.factoryCode })
  return {
    shift,
    mill,
    get params() { return shift.selected && mill.params && { workStartTime: shift.selected, ...mill.params } },
    /** The query for further pages about the same shift and mill. */
    get queryToPassOn() { return { selectedShiftValue: shift.selected, shiftSource, factoryCode: mill.selected } },
  }
}
