import { computed } from 'vue'
import { useAppFacade, usePageQuery } from '@/core'
import { shiftPower } from '@/features/energy/routes'
import { useLoad, usePeriod } from '@/kit'
import { useStaffCard } from '@/shared/people'
import { getShiftMachines, type ShiftMachine } from '../api'
import { processMachines } from '../routes'

/**
 * The machines of the process that a page was opened for, or of the user's own, in a shift to choose:
 * what they have turned out, or how they have run.
 */
export function useShiftMachines({ ofOwnProcess }: { ofOwnProcess?: boolean } = {}) {
  const { navigateTo } = useAppFacade()
  const { viewType, processName, currentShift } = usePageQuery(processMachines)
  const process = ofOwnProcess ? undefined : processName
  const isRunning = !!Number(viewType)

  const shift = usePeriod('shift', { asked: currentShift })
  const load = useLoad({
    key: () => shift.selected && { workStartTime: shift.selected, type: isRunning ? 1 : 0, wpProcessName: process },
    load: getShiftMachines,
    empty: {},
  })

  const openCards = useStaffCard()
  return {
    process,
    /** How they have run; else what they have turned out. */
    isRunning,
    shift,
    load,
    machines: computed(() => load.data.details ?? []),
    openOperators: ({ operators = [] }: ShiftMachine) => openCards(operators),
    openPower: () => navigateTo(shiftPower, { currentShift: shift.selected, processType: process }),
  }
}
