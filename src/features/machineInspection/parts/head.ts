import { formatDateTime } from '@/core'
import { t } from '@/texts'
import { labelOf, type Inspection } from '../model'

/** The machine of an inspection and its start. */
export const headOf = (inspection: Inspection) => [
  { label: t('fault_module.machineNumber'), value: labelOf(inspection) },
  { label: t('inspection.finishedAt'), value: formatDateTime(inspection.endTime, 'yyyy-MM-dd HH:mm') },
]
