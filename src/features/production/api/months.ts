import { anyRecord, apiGet, byName, dateOnly, flag, listOf, listOrEmpty, number, orElse, record, sumOf, text, textOrEmpty, type Read } from '@/core'
import { t } from '@/texts'
import { processes, readProcessOutput } from '../model'

/** The output of a work process on a day, in kilograms. Each kind of yarn has its own row. */
const readDayOutput = record({
  workDate: orElse(dateOnly, ''),
  productName: text,
  whiteOutput: number,
  nightOutput: number,
  /** The yarn put into stock */
  finprodInNum: number,
  dayOutput: number,
  /** Efficiency in per cent */
  avgRate: number,
})

const readMonthOutput = record({
  /** The output of each work process of the mill in the month */
  processOutputs: listOf(readProcessOutput),
  details: listOf(readDayOutput),
})

type OfMonth = { yearMonth: string, factoryCode?: string }

const month = 'mesmultidata/output/{jobType}/month/get'

/**
 * Loads the output of a work process in a month. The back end sends leaders of a park another kind of record. These
 * leaders get the message for a missing right.
 */
async function getMonth(params: OfMonth & { wpProcessName: string }) {
  const reply = await apiGet({ url: month, params }, readMonthOutput)
  if (anyRecord(reply)?.factoryOutputStat) throw new Error(t('me_module.permissionInsufficientTitle'))
  return reply
}

/**
 * Returns the output of all work processes in a month. The response for any process contains them, so it doesn't
 * matter that spinning is requested.
 */
export const getProcessOutputs = async (params: OfMonth) =>
  (await getMonth({ ...params, wpProcessName: 'WP_Spinning' }))?.processOutputs

export const getDayOutputs = async (params: OfMonth & { wpProcessName: string }) => (await getMonth(params))?.details

const readGroupDay = record({
  workDate: orElse(dateOnly, ''),
  whiteOutput: number,
  nightOutput: number,
  /**
   * Whether the leader's own group worked in each shift of the day. `selfDayOutput` and `selfDayRate` are the output
   * and the efficiency of this group.
   */
  selfWhiteShift: flag,
  selfNightShift: flag,
  selfGroupShift: flag,
  selfDayOutput: number,
  selfDayRate: number,
})
export type GroupDay = Read<typeof readGroupDay>

/** The output of a work process in a month, for its group leader, in kilograms. */
const readGroupMonth = record({
  output: number,
  totalStationNum: number,
  /** The average output of a machine: in the whole month for the group leader of spinning, in a shift for all other leaders. */
  avgOutput: number,
  details: listOf(readGroupDay),
})

/**
 * Returns the output of a work process in a month, for its group leader. Without `wpProcessName` it is the leader's
 * own process.
 */
export const getGroupMonth = (params: { yearMonth: string, wpProcessName?: string }) => apiGet({ url: month, params }, readGroupMonth)

const readOwnShift = record({
  workDate: orElse(dateOnly, ''),
  /** The name of the shift: "早班" or "晚班" */
  shift: textOrEmpty,
  dayOutput: number,
  stationNum: number,
  machineDetails: listOf(record({ processName: text, machineNum: textOrEmpty, output: number })),
})
export type OwnShift = Read<typeof readOwnShift>

/** The user's own output in a month at the machines of one work process, in kilograms. */
const readOwnMonth = record({
  type: textOrEmpty,
  output: number,
  avgStationNum: number,
  details: listOf(readOwnShift),
})
type OwnMonth = Read<typeof readOwnMonth>

export const getOwnMonth = async (params: { yearMonth: string }) =>
  ownMonths(await apiGet({ url: 'mesmultidata/output/month/get', params }, listOrEmpty(readOwnMonth)))

/**
 * Leaves out the work processes in which the user had no shifts. If `type` isn't the code of a process, the code is
 * taken from the machines.
 */
export const ownMonths = (reply: readonly OwnMonth[]) => reply.filter(({ details }) => details?.length).map(month => {
  const shifts = month.details!
  const machine = shifts.flatMap(({ machineDetails }) => machineDetails ?? [])[0]
  return {
    ...month,
    type: processes.some(process => process === month.type) ? month.type : machine?.processName ?? month.type,
    avgStationNum: month.avgStationNum ?? sumOf(shifts, shift => shift.stationNum) / shifts.length,
  }
})

// Output of a year, month by month

const readMonthSum = record({
  yearMonth: textOrEmpty,
  output: number,
  avgRate: number,
  avgStationNum: number,
})
export type MonthSum = Read<typeof readMonthSum>

/** The output of a work process in a year, month by month. */
interface YearOutput {
  process: string
  months: readonly MonthSum[]
}

type OfYear = { year: string, wpProcessName?: string }

const readMonthOfYear = record({ ...readMonthSum.fields, yearMonth: text, month: number })

/**
 * Returns the output of a work process in a year. Without `wpProcessName` it is the leader's own process. Some
 * replies only have the number of each month, not the year.
 */
export async function getGroupYear(params: OfYear): Promise<YearOutput[]> {
  const reply = await apiGet({ url: 'mesmultidata/output/{jobType}/month/list', params }, listOrEmpty(readMonthOfYear))
  const months = reply.map(({ month = 0, ...sum }) =>
    ({ ...sum, yearMonth: sum.yearMonth ?? `${params.year}-${String(month).padStart(2, '0')}` }))
  return [{ process: params.wpProcessName ?? '', months }]
}

/** The field of a reply that holds the months of a process: "preDrawOutputs" for "WP_PreDraw". */
const fieldOf = (process: string) => `${process[3]!.toLowerCase()}${process.slice(4)}Outputs`

export async function getOwnYear({ year }: OfYear): Promise<YearOutput[]> {
  const reply = await apiGet({ url: 'mesmultidata/output/month/list', params: { year } }, byName(listOf(readMonthSum))) ?? {}
  return processes.map(process => ({ process, months: reply[fieldOf(process)] ?? [] })).filter(({ months }) => months.length)
}
