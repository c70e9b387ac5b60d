/*
 * Builds the columns of the tail-yarn machine table. It is a function, so `t` looks up the titles
 * at each call, not once at import.
 */
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { TailYarnMachine } from '../api'

export const tailYarnColumns = (): Column<TailYarnMachine>[] => [
  { key: 'machineNo', title: t('bobbins.machine'), sort: 'machine' },
  { key: 'tubeCount', title: t('bobbins.tubes'), sort: true },
  { key: 'workTime', title: t('bobbins.workTime') },
  { key: 'runningEfficiency', title: t('production_module.runningEfficiency'), figure: { suffix: '%' }, sort: true },
]
