import { formatDateTime } from '@/core'
import type { Period, ShiftParams } from '@/kit'

export type TaskShift = Period<ShiftParams | null>

const part = (shift: TaskShift, format: string) => formatDateTime(shift.params?.planStartTime, { format, fallback: '' }) || undefined

/** The month that a shift counts to. Before the shifts are there it is unknown: pages then begin with the present one. */
export const monthOf = (shift: TaskShift) => ({ yearMonth: part(shift, 'yyyy-MM') })

export const dayOf = (shift: TaskShift) => ({ dayTime: part(shift, 'yyyy-MM-dd'), ...monthOf(shift) })
