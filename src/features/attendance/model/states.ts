/*
 * Links an attendance status to the title, text and tone with which it is shown. `stateOf` is the
 * only way into the table, so callers get a usable title even for a status that the table lacks.
 */
import type { Tone } from '@/kit'
import { asSent, type TextKey } from '@/texts'

interface AttendanceState { sent?: string, title: TextKey, text?: TextKey, tone?: Tone }

const states: Partial<Record<string, AttendanceState>> = asSent({
  late: { sent: '迟到', title: 'home_module.shiftLate', text: 'leader_module.statusLate', tone: 'waiting' },
  early: { sent: '早退', title: 'home_module.shiftEarly', text: 'leader_module.statusEarly', tone: 'waiting' },
  absent: { sent: '旷工', title: 'home_module.shiftAbsent', text: 'leader_module.statusAbsent', tone: 'alarm' },
  leave: { sent: '请假', title: 'home_module.shiftLeave', text: 'leader_module.statusLeave', tone: 'waiting' },
})

/**
 * The fallback has no text or tone, so callers must cope with both being undefined.
 */
export const stateOf = (status = ''): AttendanceState => states[status] ?? { title: 'leader_module.staffAttendanceTitle' }
