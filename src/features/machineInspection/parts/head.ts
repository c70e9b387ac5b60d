import { formatDateTime } from '@/core'
import { t } from '@/texts'
import { labelOf, type Inspection } from '../model'

/** Returns the rows above the items of an inspection: the machine, and the time at which the inspection was finished. */
export const headOf = (inspection: Inspection) => [
  { label: t('fault_module.machineNumber'), value: labelOf(inspection) },
  { label: t('inspection.finishedAt'), value: formatDateTime(inspection.endTime, 'yyyy-MM-dd HH:mm') },
]
