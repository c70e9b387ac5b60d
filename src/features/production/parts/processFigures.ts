import { formatDateTime, useAppFacade } from '@/core'
import { groupsDust, leadersMonthPacks } from '@/features/packing/routes'
import { monthPlates, shiftPlates, shiftPluckers } from '@/features/rawCotton/routes'
import { daysOfMonth } from '@/kit'
import { now } from '@/platform'
import { inUnit, phrase, t, type TextKey } from '@/texts'
import { processName } from '../model'
import { ownMonth, ownYear, processesYear, processMachines } from '../routes'

type Texts = readonly [shift: TextKey, month: TextKey, unit?: TextKey]

/** The texts for work processes that count loads or bags instead of kilograms. */
const counted: Partial<Record<string, Texts>> = {
  WP_BP: ['output.shiftLoads', 'output.monthLoads', 'alarm_module.times'],
  WP_Auxiliary: ['packing.shiftCount', 'packing.monthCount', 'packing.unit'],
}

/** Returns the labels for the figures of a work process: those of the shift and the month, and the number of machines. */
export function figureLabels(process: string) {
  const [shift, month, unit]: Texts = counted[process] ?? ['currentShiftOutput', 'monthlyOutput']
  const labelOf = (key: TextKey, unit?: TextKey) => phrase(processName(process) || process, unit ? inUnit(t(key), t(unit)) : t(key))
  return {
    isCount: process in counted,
    shift: labelOf(shift, unit),
    month: labelOf(month, unit),
    machines: labelOf('home_module.stationNum'),
  }
}

interface Figures {
  process: string
  /** The codes of all work processes in the list, joined by commas */
  processes: string
  shift: string | null
}

/** Returns functions that open the pages behind the figures of a work process. */
export function useFigurePages(own: boolean) {
  const { navigateTo } = useAppFacade()

  return ({ process, processes, shift: currentShift }: Figures) => {
    const yearMonth = currentShift?.slice(0, 7)
    if (own) return {
      shift: () => navigateTo(ownMonth, { processName: process, yearMonth }),
      month: () => navigateTo(ownYear, { processName: process, yearMonth }),
    }
    if (process === 'WP_Package') {
      const open = () => navigateTo(leadersMonthPacks, { yearMonth })
      return { shift: open, month: open, machines: open }
    }
    if (process === 'WP_Auxiliary') {
      const open = () => navigateTo(groupsDust.shift, { currentShift })
      return { shift: open, month: () => navigateTo(groupsDust.month, { yearMonth }), machines: open }
    }
    if (process === 'WP_BP') return {
      shift: () => navigateTo(shiftPlates, { currentShift }),
      month: () => navigateTo(monthPlates, monthOf(currentShift)),
      machines: () => navigateTo(shiftPluckers, { viewType: '1', processName: process, currentShift }),
    }
    const openMachines = (viewType: string) => () => navigateTo(processMachines, { viewType, processName: process, currentShift })
    return {
      shift: openMachines('0'),
      month: () => navigateTo(processesYear, { processName: process, processes, yearMonth }),
      machines: openMachines('1'),
    }
  }
}

function monthOf(shift: string | null) {
  const [first, last] = daysOfMonth(formatDateTime(shift ?? now(), 'yyyy-MM'))
  return { startDate: `${first} 00:00:00`, endDate: `${last} 23:59:59` }
}
