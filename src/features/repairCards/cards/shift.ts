import { formatDateTime } from '@/core'
import type { Period, ShiftParams } from '@/kit'

export type TaskShift = Period<ShiftParams | null>

const part = (shift: TaskShift, format: string) => formatDateTime(shift.params?.planStartTime, { format, fallback: '' }) || undefined

/** The month of the shift. Unknown until the shifts have loaded: pages then open the current month. */
export const monthOf = (shift: TaskShift) => ({ yearMonth: part(shift, 'yyyy-MM') })

export const dayOf = (shift: TaskShift) => ({ dayTime: part(shift, 'yyyy-MM-dd'), ...monthOf(shift) })
