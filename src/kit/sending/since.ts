import { momentOf } from '@/core'

/** Milliseconds by which the clocks of phones and back end may differ. */
const drift = 120_000

/** Whether a record is as young as what was sent `at`: "2025-06-18 14:20:00" */
export const isSince = (time: string | null | undefined, at: Date) =>
  momentOf(time).getTime() > at.getTime() - drift
