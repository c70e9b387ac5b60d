import { apiGet, listOf, number, record, text, textOrEmpty, type Read } from '@/core'

interface Shift { workStartTime: string }

/** A spindle of a winding machine, with the number of times that one fault occurred in a shift. */
const readSpindleTrouble = record({
  machineNo: text,
  spindleNo: text,
  exceptionType: text,
  currentCount: number,
})
export type SpindleTrouble = Read<typeof readSpindleTrouble>

export const getSpindleTroubles = ({ workStartTime }: Shift) =>
  apiGet({ url: 'mesmultidata/spindleException/current/list', params: { workStartTime } }, listOf(readSpindleTrouble))

export const countSpindleTroubles = ({ workStartTime }: Shift) =>
  apiGet({ url: 'mesmultidata/spindleException/summary', params: { workStartTime } }, listOf(record({ exceptionType: textOrEmpty, totalCount: number })))

const readRecentTrouble = record({
  ...readSpindleTrouble.fields,
  /** The number of times that the fault occurred in the previous shift, and in the shift before. */
  prevCount: number,
  prevPrevCount: number,
})
export type RecentTrouble = Read<typeof readRecentTrouble>

export const getRecentTroubles = ({ workStartTime }: Shift) =>
  apiGet({ url: 'mesmultidata/spindleException/recent/list', params: { workStartTime } }, listOf(readRecentTrouble))
