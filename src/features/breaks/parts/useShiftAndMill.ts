import { usePeriod, useMill } from '@/kit'

interface Asked {
  selectedShiftValue?: string
  shiftSchedule?: string
  shiftSource?: string
  factoryCode?: string
}

/** What a page of broken ends is opened for and hands on: a shift, out of those that its opener offered, and a mill. */
export function useShiftAndMill(query: Asked, shiftSource = query.shiftSource ?? 'global') {
  const shift = usePeriod(shiftSource === 'generated' ? 'halfDay' : 'shift', { asked: query.selectedShiftValue ?? query.shiftSchedule })
  const mill = useMill({ asked: query.factoryCode })
  return {
    shift,
    mill,
    get params() { return shift.selected && mill.params && { workStartTime: shift.selected, ...mill.params } },
    /** The query of the pages behind it. */
    get handedOn() { return { selectedShiftValue: shift.selected, shiftSource, factoryCode: mill.selected } },
  }
}
