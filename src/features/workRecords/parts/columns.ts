import { displayText, formatShiftLabel } from '@/core'
import { processText, type Column } from '@/kit'
import { t } from '@/texts'
import type { WorkRecord } from '../api'

export const recordColumns = (): Column<WorkRecord>[] => [
  { key: 'dateDisplay', title: t('date') },
  { key: 'workProcedureName', value: record => processText(record.workProcedureName), title: t('alarm_module.process') },
  { key: 'machineNos', title: t('alarm_module.machine'), joins: true, prose: false, width: 4 },
  { key: 'description', title: t('workRecord.work'), prose: true, width: 4.5 },
  {
    key: 'shiftPeriod',
    title: t('workRecord.period'),
    format: ({ shiftPeriod = '' }) => displayText(formatShiftLabel(...(shiftPeriod.split(' ') as [string, string]))),
  },
  { key: 'recorderName', title: t('workRecord.recorder'), prose: false },
  { key: 'recordTimeDisplay', title: t('checkin_module.recordTime'), joins: true },
]
