import { formatDateTime } from '@/core'
import type { Period, ShiftParams } from '@/kit'

export type TaskShift = Period<ShiftParams | null>

const part = (shift: TaskShift, format: string) => formatDateTime(shift.params?.planStartTime, { format, fallback: '' }) || undefined

/**
 * The month of the shift, as a page query. Until the shifts have loaded the month is missing, and the page opens with
 * the current month.
 */
export const monthOf = (shift: TaskShift) => ({ yearMonth: part(shift, 'yyyy-MM') })

export const dayOf = (shift: TaskShift) => ({ dayTime: part(shift, 'yyyy-MM-dd'), ...monthOf(shift) })
