/*
 * Builds the columns for a table of work records, whose values are texts from the back end. The
 * process and the shift go through a `value` function before they are shown, while the other
 * columns name only a key.
 */
import { normalizeShiftName } from '@/core'
import { processText, type Column } from '@/kit'
import { t } from '@/texts'
import type { WorkRecord } from '../api'

/** The shift as the back end writes it, such as "06-18 早", with its last letter in the user's language. */
const periodInWords = (period: string | undefined) => period?.replace(/ [早晚]$/, shift => ` ${normalizeShiftName(shift)}`)

/**
 * Titles are looked up at each call, so they follow the language in use then. A constant would
 * keep the language in which the module was loaded.
 */
export const recordColumns = (): Column<WorkRecord>[] => [
  { key: 'dateDisplay', title: t('date') },
  { key: 'workProcedureName', value: record => processText(record.workProcedureName), title: t('alarm_module.process') },
  { key: 'machineNos', title: t('alarm_module.machine'), joins: true, prose: false, width: 4 },
  { key: 'description', title: t('workRecord.work'), prose: true, width: 4.5 },
  { key: 'shiftPeriod', value: record => periodInWords(record.shiftPeriod), title: t('workRecord.period') },
  { key: 'recorderName', title: t('workRecord.recorder'), prose: false },
  { key: 'recordTimeDisplay', title: t('checkin_module.recordTime'), joins: true },
]
