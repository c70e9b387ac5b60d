import { computed } from 'vue'
import { useAppFacade, type Page } from '@/core'
import { grantedYarnIntake, millYarnIntake } from '@/features/packing/routes'
import { useLoad, type MillChoice, type ShiftPeriod, type Tile } from '@/kit'
import { t } from '@/texts'
import { getShiftOutputs } from '../api'
import { useProcessTiles } from './useProcessTiles'

interface Options {
  shift: ShiftPeriod
  /** The choice of the mill, if the user can see several */
  mill?: MillChoice
  /** The page that opens when the user taps a work process */
  detail: Page<'processName' | 'currentShift' | 'factoryCode'>
}

/** The output of a mill in a shift, with a tile for each work process and one for the yarn put into stock. */
export function useProcessGrid({ shift, mill, detail }: Options) {
  const { navigateTo } = useAppFacade()
  const load = useLoad({
    key: () => shift.selected && (!mill || mill.params) && { workStartTime: shift.selected, ...mill?.params },
    load: getShiftOutputs,
    empty: [],
  })
  const { codes, tileOf } = useProcessTiles(load)

  const tiles = computed((): Tile[] => [
    ...codes.value.map(code => ({
      ...tileOf(code, t(`process.${code}`)),
      tap: () => navigateTo(detail, { processName: code, currentShift: shift.selected, ...mill?.params }),
    })),
    {
      ...tileOf('finprod_in', t('production_module.yarnInStock')),
      tap: () =>
        navigateTo(mill?.selected ? grantedYarnIntake : millYarnIntake, { yearMonth: shift.selected?.slice(0, 7), ...mill?.params }),
    },
  ])
  return { load, tiles }
}
