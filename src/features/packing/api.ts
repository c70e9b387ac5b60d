import { apiGet, rowsOf, type Rows } from '@/core'
import type { ShiftParams } from '@/kit'
import type { Bag, wastes } from './model'

type Figure = number | string | null

const number = (figure: Figure | undefined) => Number(figure) || 0
const kg = (tons: Figure | undefined) => number(tons) * 1000

// Packs of yarn

/** What was packed of a lot in a shift. */
export interface YarnPacks {
  planStartTime?: string
  /** "早班" or "晚班" */
  shiftName?: string
  lotName?: string
  tubeColor?: string
  packageCounts?: Figure
  /** In kilograms. */
  packWeights?: Figure
  /** The user has packed it himself. */
  jobNum?: string
}

export const getMonthPacks = (params: { yearMonth: string }) =>
  apiGet<YarnPacks[]>({ url: 'mesmultidata/output/monthPackingList', params })

export interface WeighedPack {
  packWeights?: Figure
  packTime?: string
}

/** The 30 heaviest packs of a shift, or with `type` 2 the lightest. */
export const getPackWeights = (params: { workStartTime: string, type: number }) =>
  apiGet<WeighedPack[]>({ url: 'mesmultidata/output/packingWeightTop30', params })

// Bags of dust

/** The bags of dust of a shift and of the present month, and what they weigh in kilograms. */
interface DustPacking {
  shiftPackingNum?: number | null
  dayOutput?: number | null
  monthPackingNum?: number | null
  monthWeight?: number | null
}

export async function getDustPacking({ planStartTimeX }: ShiftParams): Promise<DustPacking> {
  const rows = await apiGet<(DustPacking & { processName: string })[]>({
    url: 'mesmultidata/output/{jobType}/day/list',
    params: { workStartTime: planStartTimeX },
  })
  return rows?.find(({ processName }) => ['WP_Package', 'WP_Auxiliary'].includes(processName)) ?? {}
}

interface BagRow { productName?: string, lotName?: string, packageCounts?: Figure, packWeights?: Figure, uploadTime?: string }

export const getShiftBags = async (params: { planStartTimeX: string }): Promise<Bag[]> =>
  (await apiGet<BagRow[]>({ url: 'mesmultidata/output/shiftPackingProductList', params }) ?? []).map(row => ({
    product: row.productName ?? '',
    lot: row.lotName ?? '',
    count: number(row.packageCounts),
    kg: kg(row.packWeights),
    at: row.uploadTime,
  }))

/** The bags of a shift; none where nothing is told of it. */
interface BagsOfShift { start?: string, count: number, kg: number }

export interface BagsOfDay {
  day: string
  early?: BagsOfShift
  night?: BagsOfShift
}

type DayRow = { planStartTime?: string, planStartTimeX?: string }
  & { [half in 'early' | 'night' as `${half}PlanStartTimeX`]?: string }
  & { [half in 'early' | 'night' as `${half}PackageCounts` | `${half}PackWeights`]?: Figure }

function halfOf(row: DayRow, half: 'early' | 'night'): BagsOfShift | undefined {
  const [start, count, tons] = [row[`${half}PlanStartTimeX`], row[`${half}PackageCounts`], row[`${half}PackWeights`]]
  return count == null && tons == null ? undefined : { start, count: number(count), kg: kg(tons) }
}

export const getMonthBags = async (params: { yearMonth: string }): Promise<BagsOfDay[]> =>
  rowsOf(await apiGet<Rows<DayRow>>({ url: 'mesmultidata/output/monthPackingSummary', params }))
    .map(row => ({ day: row.planStartTime ?? row.planStartTimeX ?? '', early: halfOf(row, 'early'), night: halfOf(row, 'night') }))
    .filter(({ day }) => day)
    .sort((one, other) => other.day.localeCompare(one.day))

// What went into the warehouse

type Scope = { yearMonth: string, factoryCode?: string }

/** Kilograms by material. */
type Totals = Partial<Record<string, number>>

export interface Intake {
  day: string
  kg: number
  /** None where it isn't told, or nothing. */
  downgraded: number | null
  yarn?: string
  workshop?: string
}

interface IntakeRow {
  dbizdate?: string
  nnum?: Figure
  /** Stands where the other is missing. */
  nassistnum?: Figure
  secondNnum?: Figure
  cmaterialvidName?: string
  cbodywarehouseidName?: string
}

type DayField = typeof wastes[number]['ofDay']
type WasteRow = { dbizdate?: string } & Partial<Record<DayField, Figure>>

interface MonthIntake {
  processOutputs?: { suppliesCode: string, output?: Figure }[]
  details?: IntakeRow[]
  wasteDetails?: WasteRow[]
}

async function getMonth(params: Scope & { suppliesName?: string }): Promise<MonthIntake> {
  const told = await apiGet<MonthIntake | IntakeRow[] | null>({ url: 'mesmultidata/output/{jobType}/monthFinprodIn/get', params })
  return Array.isArray(told) ? { details: told } : told ?? {}
}

const totalsOf = ({ processOutputs = [] }: MonthIntake): Totals =>
  Object.fromEntries(processOutputs.map(({ suppliesCode, output }) => [suppliesCode, kg(output)]))

/** They come with the entries of any material. Pages begin with those of yarn, so one request brings both. */
export const getTotals = async (params: Scope) => totalsOf(await getMonth({ ...params, suppliesName: 'Cotton' }))

export const getIntake = async (params: Scope & { suppliesName: string }): Promise<Intake[]> =>
  ((await getMonth(params)).details ?? []).map(row => ({
    day: row.dbizdate ?? '',
    kg: kg(row.nnum) || kg(row.nassistnum),
    downgraded: kg(row.secondNnum) || null,
    yarn: row.cmaterialvidName,
    workshop: row.cbodywarehouseidName,
  }))

/** The kilograms of each waste on a day. */
export type WasteDay = { day: string } & Record<DayField, number>

export async function getWaste(params: Scope): Promise<{ totals: Totals, days: WasteDay[] }> {
  const month = await getMonth(params)
  const days = (month.wasteDetails ?? []).map(({ dbizdate = '', breaking, carding, precision, blower, windTight }) => ({
    day: dbizdate,
    breaking: kg(breaking),
    carding: kg(carding),
    precision: kg(precision),
    blower: kg(blower),
    windTight: kg(windTight),
  }))
  return { totals: totalsOf(month), days }
}
