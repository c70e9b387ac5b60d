import { alsoNamed, apiGet, dateOnly, listOf, listOrEmpty, number, orElse, record, text, textOrEmpty, time, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import type { Bag } from './model'

// Packs of yarn

/** The packs of one lot of yarn in a shift. */
const readYarnPacks = record({
  planStartTime: dateOnly,
  /** The name of the shift: "早班" or "晚班" */
  shiftName: text,
  lotName: text,
  tubeColor: text,
  packageCounts: number,
  /** The weight of all these packs in kilograms. */
  packWeights: number,
  /** The work number of the packer. Some back ends send it only for the user's own packs. */
  jobNum: text,
})
export type YarnPacks = Read<typeof readYarnPacks>

export const getMonthPacks = (params: { yearMonth: string }) =>
  apiGet({ url: 'mesmultidata/output/monthPackingList', params }, listOf(readYarnPacks))

const readWeighedPack = record({
  packWeights: number,
  packTime: time,
})
export type WeighedPack = Read<typeof readWeighedPack>

/** Returns the 30 heaviest packs of a shift or, with `type` 2, the 30 lightest. */
export const getPackWeights = (params: { workStartTime: string, type: number }) =>
  apiGet({ url: 'mesmultidata/output/packingWeightTop30', params }, listOf(readWeighedPack))

// Bags of dust

/** The number of packed bags of dust and their weight in kilograms, in a shift and in the month. */
const readDustPacking = record({
  processName: text,
  shiftPackingNum: number,
  dayOutput: number,
  monthPackingNum: number,
  monthWeight: number,
})

export async function getDustPacking({ planStartTimeX }: ShiftParams) {
  const params = { workStartTime: planStartTimeX }
  const rows = await apiGet({ url: 'mesmultidata/output/{jobType}/day/list', params }, listOf(readDustPacking))
  return rows?.find(({ processName = '' }) => ['WP_Package', 'WP_Auxiliary'].includes(processName))
}

const readBagRow = record({ productName: text, lotName: text, packageCounts: number, packWeights: number, uploadTime: time })

export const getShiftBags = async (params: { planStartTimeX: string }): Promise<Bag[]> =>
  (await apiGet({ url: 'mesmultidata/output/shiftPackingProductList', params }, listOrEmpty(readBagRow))).map(row => ({
    product: row.productName ?? '',
    lot: row.lotName ?? '',
    count: row.packageCounts ?? 0,
    tons: row.packWeights ?? 0,
    at: row.uploadTime,
  }))

/** The bags of dust packed in a shift. If the back end sends only their number or their weight, the other figure is 0. */
interface BagsOfShift { start?: string, count: number, tons: number }

export interface BagsOfDay {
  day: string
  early?: BagsOfShift
  night?: BagsOfShift
}

const readDayRow = record({
  planStartTime: alsoNamed(dateOnly, 'planStartTimeX'),
  earlyPlanStartTimeX: time,
  earlyPackageCounts: number,
  earlyPackWeights: number,
  nightPlanStartTimeX: time,
  nightPackageCounts: number,
  nightPackWeights: number,
})
type DayRow = Read<typeof readDayRow>

function halfOf(row: DayRow, half: 'early' | 'night'): BagsOfShift | undefined {
  const [start, count, tons] = [row[`${half}PlanStartTimeX`], row[`${half}PackageCounts`], row[`${half}PackWeights`]]
  return count === undefined && tons === undefined ? undefined : { start, count: count ?? 0, tons: tons ?? 0 }
}

export const getMonthBags = async (params: { yearMonth: string }): Promise<BagsOfDay[]> =>
  (await apiGet({ url: 'mesmultidata/output/monthPackingSummary', params }, listOf(readDayRow)) ?? [])
    .map(row => ({ day: row.planStartTime || '', early: halfOf(row, 'early'), night: halfOf(row, 'night') }))
    .filter(({ day }) => day)
    .sort((one, other) => other.day.localeCompare(one.day))

// Goods taken into the warehouse

type Scope = { yearMonth: string, factoryCode?: string }

/** Tons, keyed by the code of the material. */
type Totals = Partial<Record<string, number>>

export interface Intake {
  day: string
  tons: number
  /** The tons of downgraded yarn. Null if there are none. */
  downgraded: number | null
  yarn?: string
  workshop?: string
}

const readIntakeRow = record({
  dbizdate: dateOnly,
  /** The weight. Rows in which it is missing or zero have it in `nassistnum`. */
  nnum: (sent, { nassistnum }) => number(sent) || number(nassistnum) || 0,
  secondNnum: number,
  cmaterialvidName: text,
  cbodywarehouseidName: text,
})

const tons = orElse(number, 0)
/** The waste of a day, for each kind of waste. */
const readWasteRow = record({ dbizdate: orElse(dateOnly, ''), breaking: tons, carding: tons, precision: tons, blower: tons, windTight: tons })

const readMonthIntake = record({
  processOutputs: listOf(record({ suppliesCode: textOrEmpty, output: tons })),
  details: listOf(readIntakeRow),
  wasteDetails: listOf(readWasteRow),
})
type MonthIntake = Read<typeof readMonthIntake>

async function getMonth(params: Scope & { suppliesName?: string }): Promise<MonthIntake> {
  const read = (sent: unknown) => readMonthIntake(Array.isArray(sent) ? { details: sent } : sent)
  return await apiGet({ url: 'mesmultidata/output/{jobType}/monthFinprodIn/get', params }, read) ?? {}
}

const totalsOf = ({ processOutputs = [] }: MonthIntake): Totals =>
  Object.fromEntries(processOutputs.map(({ suppliesCode, output }) => [suppliesCode, output]))

/**
 * Returns the totals of all materials. The response for any material contains them. Yarn is requested, since the page
 * needs the response for yarn anyway.
 */
export const getTotals = async (params: Scope) => totalsOf(await getMonth({ ...params, suppliesName: 'Cotton' }))

export const getIntake = async (params: Scope & { suppliesName: string }): Promise<Intake[]> =>
  ((await getMonth(params)).details ?? []).map(row => ({
    day: row.dbizdate ?? '',
    tons: row.nnum,
    downgraded: row.secondNnum || null,
    yarn: row.cmaterialvidName,
    workshop: row.cbodywarehouseidName,
  }))

export async function getWaste(params: Scope) {
  const month = await getMonth(params)
  return { totals: totalsOf(month), days: (month.wasteDetails ?? []).map(({ dbizdate: day, ...kinds }) => ({ day, ...kinds })) }
}
export type WasteDay = Awaited<ReturnType<typeof getWaste>>['days'][number]
