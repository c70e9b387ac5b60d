/*
 * Describes how a table shows anomalies: the texts, formats and sorting of its columns.
 */
import { processText, type Column } from '@/kit'
import { t } from '@/texts'
import type { Anomaly } from '../api'

/**
 * A function, so that the titles are looked up on each call rather than once on import.
 */
export const anomalyColumns = (): Column<Anomaly>[] => [
  { key: 'machineNo', title: t('cottonPlate.machine'), sort: 'machine' },
  {
    key: 'workProcedure',
    title: t('alarm_module.process'),
    value: ({ workProcedure }) => processText(workProcedure),
    joins: true,
    sort: true,
  },
  { key: 'errorText', title: t('rollers.anomaly'), prose: true },
  { key: 'recordUserName', title: t('workRecord.recorder'), prose: false, sort: true },
  { key: 'createTime', title: t('checkin_module.recordTime'), time: true, joins: true, sort: true },
]
