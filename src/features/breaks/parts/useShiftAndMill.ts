import { usePeriod, useMill } from '@/kit'

interface Asked {
  selectedShiftValue?: string
  shiftSchedule?: string
  shiftSource?: string
  factoryCode?: string
}

/** The shift and mill of a page about breaks. The shifts to choose from are those of the page that opened this one. */
export function useShiftAndMill(query: Asked, shiftSource = query.shiftSource ?? 'global') {
  const shift = usePeriod(shiftSource === 'generated' ? 'halfDay' : 'shift', { asked: query.selectedShiftValue ?? query.shiftSchedule })
  const mill = useMill({ asked: query.factoryCode })
  return {
    shift,
    mill,
    get params() { return shift.selected && mill.params && { workStartTime: shift.selected, ...mill.params } },
    /** The query that opens further pages for the same shift and mill. */
    get handedOn() { return { selectedShiftValue: shift.selected, shiftSource, factoryCode: mill.selected } },
  }
}
