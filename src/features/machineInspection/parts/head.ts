import { formatDateTime } from '@/core'
import { t } from '@/texts'
import { labelOf, type Inspection } from '../model'

/** Which machine is looked at, and since when that is done. */
export const headOf = (inspection: Inspection) => [
  { label: t('fault_module.machineNumber'), value: labelOf(inspection) },
  { label: t('inspection.finishedAt'), value: formatDateTime(inspection.endTime, 'yyyy-MM-dd HH:mm') },
]
