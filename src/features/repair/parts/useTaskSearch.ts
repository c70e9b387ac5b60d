import { useAppFacade, type Page } from '@/core'
import { useKeyword, useLoad, type Period, type ShiftParams } from '@/kit'
import { t } from '@/texts'
import type { MaintenanceTask } from '../model'

type Search = ShiftParams & { keyword?: string }

/** The tasks of a shift that match a search, and the way from their number to what they were about. */
export function useTaskSearch(
  shift: Period<ShiftParams | null>,
  getTasks: (search: Search) => Promise<MaintenanceTask[]>,
  statistics: Page<'selectedShiftValue' | 'totalCount'>,
) {
  const { navigateTo, showToast } = useAppFacade()
  const search = useKeyword('sent')
  const load = useLoad({ key: () => shift.params && { ...shift.params, keyword: search.keyword }, load: getTasks, empty: [] })

  function openStatistics() {
    if (shift.selected) navigateTo(statistics, { selectedShiftValue: shift.selected, totalCount: load.data.length })
    else showToast(t('repair_module.selectShiftFirst'))
  }

  return { load, search, openStatistics }
}
