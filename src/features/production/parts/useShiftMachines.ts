import { computed } from 'vue'
import { useAppFacade, usePageQuery } from '@/core'
import { shiftPower } from '@/features/energy/routes'
import { useLoad, usePeriod } from '@/kit'
import { useStaffCard } from '@/shared/people'
import { getShiftMachines, type ShiftMachine } from '../api'
import { processMachines } from '../routes'

/**
 * The machines of a work process in a selected shift. The query names the process; without it, or with
 * `ofOwnProcess`, it is the user's own.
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
    /** Whether the page shows the speed, breaks and stops of the machines instead of their operators */
    isRunning,
    shift,
    load,
    machines: computed(() => load.data.details ?? []),
    openOperators: ({ operators = [] }: ShiftMachine) => openCards(operators),
    openPower: () => navigateTo(shiftPower, { currentShift: shift.selected, processType: process }),
  }
}
