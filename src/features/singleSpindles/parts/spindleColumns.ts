import type { Column } from '@/kit'
import { t } from '@/texts'
import type { SpindleTrouble } from '../api'

/** The first columns of all tables with faulty spindles: the spindle and its fault. */
export const spindleColumns = (): Column<SpindleTrouble>[] => [
  { key: 'machineNo', title: t('home_module.machine'), sort: 'machine' },
  { key: 'spindleNo', title: t('backwardDingCode'), sort: true },
  { key: 'exceptionType', title: t('single_spindle.kind') },
]
