/*
 * Holds the choice of a day and a shift, and the columns for lists of who tended which machines.
 * The day and the user's mill form the key for loading the shifts of that day. These become tabs,
 * and the selected tab goes with the day into the parameters that `of` returns, so people can't be
 * requested before the shifts are there.
 */
import { formatTendedMachines, shiftInWords, useSystemStore } from '@/core'
import { useTabs, useLoad, usePeriod, type Column } from '@/kit'
import { now } from '@/platform'
import { t } from '@/texts'
import { getTendedShifts, type DailyTending } from '../api'
import { tendedShift } from '../model'

const daysSince = (day: Date) => Math.round((now().getTime() - day.getTime()) / (24 * 60 * 60 * 1000))

/** The choice of a day and shift, for the pages that list who tended which machines. */
export function useTending(asked: { workDate?: string, shift?: string } = {}) {
  const { factoryCode = '', jobType } = useSystemStore().sessionInfo ?? {}
  // Months count from 0 here, so the range reaches back to January 2025.
  const day = usePeriod('day', { asked: asked.workDate, back: daysSince(new Date(2025, 0, 1)), ahead: 91 })

  const shifts = useLoad({
    // Falsy unless both a day and a mill are known, as the request needs the two together.
    key: () => day.selected && factoryCode && { workDate: day.selected, factoryCode },
    load: getTendedShifts,
    empty: [],
  })
  // Remembers the day on which the page opened, because the requested shift applies to that day
  // alone. On another day `initial` returns undefined; back on the first day it returns the
  // requested shift again.
  const opened = day.selected
  const shift = useTabs(() => shifts.data.map(name => ({ value: name, label: shiftInWords(name) })), {
    initial: () => day.selected === opened ? asked.shift : undefined,
    source: shifts,
    of: () => day.selected,
  })

  return {
    day,
    shift,
    /** Returns the request parameters for a process. Undefined until the shifts are loaded. */
    of: (processCode: string) =>
      day.selected
      && jobType
      && shifts.state === 'ready' && { factoryCode, workDate: day.selected, shiftCode: shift.selected ?? '', processCode },
  }
}

export const tendingColumns = (): Column<DailyTending>[] => [
  {
    key: 'userName',
    title: t('leader_module.staffName'),
    unit: t('leader_module.workCode'),
    value: ({ userName }) => userName,
    // A missing or empty number gives false instead of a badge without text.
    badge: ({ jobNum }) => !!jobNum && { text: jobNum, look: 'remark' },
  },
  {
    key: 'jobName',
    title: t('leader_module.jobTitle'),
    unit: t('shift'),
    joins: true,
    value: ({ jobName }) => jobName,
    badge: row => ({ text: tendedShift(row), look: 'remark' }),
  },
  {
    key: 'machineNums',
    title: t('leader_module.watchStationLabel'),
    value: ({ machineNums }) => formatTendedMachines(machineNums),
    prose: true,
  },
  { key: 'machineProportion', title: t('tending.share'), tone: () => 'accent' },
]
