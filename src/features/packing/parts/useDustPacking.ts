import { computed } from 'vue'
import { displayValue, inTons, useAppFacade } from '@/core'
import { useLoad, type ShiftPeriod, type Tile } from '@/kit'
import { inUnit, t } from '@/texts'
import { getDustPacking } from '../api'
import type { DustPages } from '../routes'

/** The number and the weight of the bags of dust packed in a shift and in its month, as tiles that open their details. */
export function useDustPacking(shift: ShiftPeriod, pages: DustPages) {
  const { navigateTo } = useAppFacade()
  const load = useLoad({ key: () => shift.params, load: getDustPacking, empty: {} })

  const openShift = () => navigateTo(pages.shift, { currentShift: shift.selected })
  const openMonth = () => navigateTo(pages.month, { yearMonth: shift.selected?.slice(0, 7) })

  const ton = t('production_module.outputTon')
  const tiles = computed((): Tile[] => [
    { label: t('packing.shiftCount'), value: load.data.shiftPackingNum, tap: openShift },
    { label: inUnit(t('packing.shiftWeight'), ton), value: displayValue(load.data.dayOutput, inTons), tap: openShift },
    { label: t('packing.monthCount'), value: load.data.monthPackingNum, tap: openMonth },
    { label: inUnit(t('packing.monthWeight'), ton), value: displayValue(load.data.monthWeight, inTons), tap: openMonth },
  ])
  return { load, tiles, openMonth }
}
