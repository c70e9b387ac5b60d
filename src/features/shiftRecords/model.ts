import { number, record, text, textOrEmpty, time, type Read } from '@/core'
import { processText, shortProcessName, type Column, type Tone } from '@/kit'
import { t } from '@/texts'

/** A note about a machine that a worker leaves for the next shift. */
export const readShiftNote = record({
  id: textOrEmpty,
  machineNo: text,
  workProcedureNameCn: text,
  problemRecord: text,
  /** In the format "2025-06-18 21:40:00". */
  recordTime: time,
  createName: text,
  urgency: number,
  /** The ids of photos and videos. */
  attachmentPath: text,
})
type ShiftNote = Read<typeof readShiftNote>

interface Urgency { value: number, label: string, tone: Tone }

export const urgencies = (): Urgency[] => [
  { value: 0, label: t('shift_record_module.urgencyImportant'), tone: 'waiting' },
  { value: 1, label: t('shift_record_module.urgencyNormal'), tone: 'quiet' },
  { value: 2, label: t('shift_record_module.urgencyWarning'), tone: 'alarm' },
]

const badgeOf = ({ urgency }: ShiftNote) => {
  const found = urgencies().find(({ value }) => value === urgency)
  return found && { text: found.label, tone: found.tone }
}

/** Whether a note has a warning or is important. */
export const isUrgent = ({ urgency }: ShiftNote) => urgency === 0 || urgency === 2

/** The badge for the urgency of a note. A note without urgency counts as normal. */
export const usualBadgeOf = (note: ShiftNote) => badgeOf(note) ?? badgeOf({ ...note, urgency: 1 })!

export const noteColumns = (time: string): Column<ShiftNote>[] => [
  { key: 'machineNo', title: t('shift_record_module.machine') },
  {
    key: 'process',
    value: note => processText(shortProcessName(note.workProcedureNameCn)),
    title: t('alarm_module.process'),
    joins: true,
  },
  { key: 'problemRecord', title: t('shift_record_module.record'), prose: true },
  { key: 'recordTime', title: t('shift_record_module.recordTime'), time },
  { key: 'createName', title: t('shift_record_module.operator'), joins: true },
  { key: 'badge', title: t('shift_record_module.urgency'), badge: badgeOf },
]
