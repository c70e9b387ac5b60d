import { computed } from 'vue'
import { displayValue, useAppFacade } from '@/core'
import { useLoad, usePeriod, useMill, useTableSort, useTableSorts, type Column } from '@/kit'
import { t } from '@/texts'
import { askedBy, getMachineFigures, type MachineFigures } from '../api'
import type { Family } from '../families'
import { columnsOf } from '../figures'
import { abnormalSpindles, alarmItems } from '../routes'
import { useQualityProcess } from './useQualityProcess'

/**
 * The quality figures of all machines of a process in a finished shift. For a winding machine, a tap on a figure
 * lists its defects.
 */
export function useMachineQuality(
  family: Family,
  place: keyof typeof askedBy,
  asked: { shiftSchedule?: string, factoryCode?: string, processCode?: string } = {},
) {
  const { navigateTo } = useAppFacade()
  const mill = useMill({ asked: asked.factoryCode })
  const process = useQualityProcess(family, mill, asked.processCode)
  const shift = usePeriod('halfDay', { asked: asked.shiftSchedule, finished: 'only' })
  const load = useLoad({
    key: () => shift.selected && mill.params && process.asked
      && { type: askedBy[place], workStartTime: shift.selected, ...mill.params, ...process.asked },
    load: getMachineFigures,
    empty: [],
  })

  const ofShift = () => ({ shiftSchedule: shift.selected, factoryCode: mill.selected ?? '' })
  const openItems = (field: string) => ({ machineName }: MachineFigures) => navigateTo(alarmItems, { machineName, field, ...ofShift() })

  // `joins` puts a column below the one before it. Two columns that react to taps are never joined, since half a cell is
  // too small for a glove.
  const ofWinders: Column<MachineFigures>[] = [
    { key: 'machineName', title: t('home_quality_analysis.machine'), sort: 'machine' },
    { key: 'yf', title: t('home_quality_analysis.cuttingDefects'), unit: '/100km', sort: true, tap: openItems('YF') },
    { key: 'fd', title: t('home_quality_analysis.yarnDefects'), unit: '/100km', sort: true, joins: true },
    { key: 'pp', title: t('home_quality_analysis.pp'), unit: '/100km', sort: true },
    {
      key: 'ya', title: t('home_quality_analysis.yarnDefectsAlarm'), unit: 'abs / 100km', sort: true, joins: true, tap: openItems('YA'),
      value: ({ yaAbs, ya }) => (yaAbs ?? ya) == null ? null : Number(yaAbs ?? 0) + Number(ya ?? 0),
      format: ({ yaAbs, ya }) => `${displayValue(yaAbs)} / ${displayValue(ya)}`,
    },
    {
      key: 'exceptionDing', title: t('home_quality_analysis.luotong'), unit: t('home_quality_analysis.spindles'), sort: true,
      tappable: ({ exceptionDing }) => Number(exceptionDing) > 0,
      tap: ({ machineName }) => navigateTo(abnormalSpindles, { machineNo: machineName, ...ofShift() }),
    },
  ]
  const columns = computed((): Column<MachineFigures>[] =>
    process.code === 'WP_Winding'
      ? ofWinders
      : [
        {
          key: 'machine',
          title: t('home_quality_analysis.cardingMachine'),
          value: ({ machineNo, machineName }) => machineNo || machineName,
          sort: 'machine',
        },
        ...columnsOf(process.code).map(figure => ({ ...figure, sort: true })),
      ],
  )

  const sortOfWinders = useTableSort({ order: 'yf desc' })
  const sorts = useTableSorts({ order: 'machine' })

  return {
    mill, process, shift, load, columns,
    sort: computed(() => process.code === 'WP_Winding' ? sortOfWinders : sorts(process.code)),
    /** The query that opens another page with the same shift, mill and process. */
    getPageQuery: () => ({ ...ofShift(), processCode: process.selected ?? '' }),
  }
}
