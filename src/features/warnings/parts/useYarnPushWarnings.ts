/*
 * Prepares the warnings about yarn for a table: the choice of shift, the loading, the columns and
 * the sorting. The selected shift is both the key of the load and the start time that
 * getYarnPushWarnings sends.
 */
import { processText, useLoad, usePeriod, useTableSort, type Column } from '@/kit'
import { t } from '@/texts'
import { getYarnPushWarnings, type YarnPushWarning } from '../api'
import { dayAndTime } from './dayAndTime'

export function useYarnPushWarnings(asked?: string) {
  const shift = usePeriod('halfDay', { asked })
  const load = useLoad({ key: () => shift.selected, load: getYarnPushWarnings, empty: [] })
  const columns: Column<YarnPushWarning>[] = [
    { key: 'warnMachineNo', title: t('pushing_warning.machine'), sort: 'machine' },
    {
      key: 'workProcedureName',
      title: t('pushing_warning.procedure'),
      value: ({ workProcedureName }) => processText(workProcedureName),
      sort: true,
    },
    { key: 'content', title: t('pushing_warning.content') },
    { key: 'warnTime', title: t('pushing_warning.occurrenceTime'), format: ({ warnTime }) => dayAndTime(warnTime), sort: true },
  ]
  // The latest warning comes first, matching the key of the last column.
  const sort = useTableSort({ order: 'warnTime desc' })
  return { shift, load, columns, sort }
}
