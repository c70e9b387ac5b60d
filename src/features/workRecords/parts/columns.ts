import type { Column } from '@/kit'
import { t } from '@/texts'
import type { WorkRecord } from '../api'

export const recordColumns = (): Column<WorkRecord>[] => [
  { key: 'dateDisplay', title: t('date') },
  { key: 'workProcedureName', title: t('alarm_module.process') },
  { key: 'machineNos', title: t('alarm_module.machine'), joins: true, prose: false, width: 4 },
  { key: 'description', title: t('workRecord.work'), prose: true, width: 6.5 },
  { key: 'shiftPeriod', title: t('workRecord.period') },
  { key: 'recorderName', title: t('workRecord.recorder'), prose: false },
  { key: 'recordTimeDisplay', title: t('checkin_module.recordTime'), joins: true },
]
