import type { ShiftPeriod } from '@/kit'

/**
 * The month of the shift, as a page query. Until the shifts have loaded the month is missing, and the page opens with
 * the current month.
 */
export const monthOf = ({ params }: ShiftPeriod) => ({ yearMonth: params?.planStartTime.slice(0, 7) })

export const dayOf = (shift: ShiftPeriod) => ({ dayTime: shift.params?.planStartTime, ...monthOf(shift) })
