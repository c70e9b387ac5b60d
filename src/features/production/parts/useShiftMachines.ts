import { computed } from 'vue'
import { useAppFacade, usePageQuery } from '@/core'
import { shiftPower } from '@/features/energy/routes'
import { useLoad, usePeriod } from '@/kit'
import { useStaffCard } from '@/kit/people'
import { getShiftMachines, type ShiftMachine } from '../api'
import { processMachines } from '../routes'

/** The machines of the process that a page was opened for, in a shift to choose: what they have turned out, or how they have run. */
export function useShiftMachines() {
  const { navigateTo } = useAppFacade()
  const { viewType, processName, currentShift } = usePageQuery(processMachines)
  const isRunning = !!Number(viewType)

  const shift = usePeriod('shift', { asked: currentShift })
  const load = useLoad({
    key: () => shift.selected && { workStartTime: shift.selected, type: isRunning ? 1 : 0, wpProcessName: processName },
    load: getShiftMachines,
    empty: {},
  })

  const openCards = useStaffCard()
  return {
    process: processName,
    /** How they have run; else what they have turned out. */
    isRunning,
    shift,
    load,
    machines: computed(() => load.data.details ?? []),
    openOperators: ({ operators = [] }: ShiftMachine) => openCards(operators),
    openPower: () => navigateTo(shiftPower, { currentShift: shift.selected, processType: processName }),
  }
}
