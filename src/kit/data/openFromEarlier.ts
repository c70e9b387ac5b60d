import type { UserDataName } from '@/core'
import { formatShiftLabel } from '@/core/formats'
import { now, storage } from '@/platform'
import { getShiftsBefore, type ShiftScheduleEntry } from './calendar'
import type { ShiftParams } from './useShifts'

/** A row of an earlier shift, with the name of that shift: "06-18 早". */
export interface OfEarlierShift { earlierShift?: string }

interface Options<Row> {
  /** The number of earlier shifts to search, at most 6. Default: 1. */
  shifts?: number
  /** The name of the list. If it is given, a past shift whose rows are all closed is requested only twice an hour. */
  list?: string
  /** The number of latest past shifts that are always requested, since their lists can still get new rows. Default: 0. */
  growing?: number
  /** Whether a closed row may open again. Default: no row does. */
  canReopen?: (row: Row) => boolean
}

/**
 * The lists of past shifts whose rows are all closed, with the time of the response. They are stored on the phone, so
 * that the next start of the app needs fewer requests.
 */
const storedUnder: UserDataName = 'zel-closed-lists'

/** Milliseconds after which a closed list is requested again, since a row of another list can join it. */
const closedFor = 30 * 60_000

function readClosedLists(): Record<string, number> {
  const time = now().getTime()
  const stored = Object.entries(storage.get<Record<string, number>>(storedUnder) ?? {})
  return Object.fromEntries(stored.filter(([, closedAt]) => Math.abs(time - closedAt) < closedFor))
}

/**
 * Returns the rows of earlier shifts that are still open, such as unfinished repairs, so that they stay visible when
 * the shift changes. The result is empty if `params` name a past shift.
 *
 *     const [own, earlier] = await Promise.all([load(shift), openFromEarlier(shift, load, isOpen)])
 */
export async function openFromEarlier<Params extends ShiftParams & { keyword?: string }, Row extends object>(
  params: Params,
  load: (params: Params) => Promise<readonly Row[]>,
  isOpen: (row: Row) => boolean,
  { shifts = 1, list, growing = 0, canReopen = () => false }: Options<Row> = {},
): Promise<(Row & OfEarlierShift)[]> {
  async function loadOpen({ planStartTime, planStartTimeX, planEndTimeX, shiftCodeName }: ShiftScheduleEntry, place: number) {
    const key = `${list} ${planStartTimeX}`
    const canClose = list !== undefined && place >= growing
    if (canClose && key in readClosedLists()) return []
    const rows = await load({ ...params, planStartTime, planStartTimeX, planEndTimeX })
    // An empty response may be a fault of the back end, so the shift is requested again next time.
    const isClosed = rows.length > 0 && !rows.some(row => isOpen(row) || canReopen(row))
    if (canClose && !params.keyword && isClosed) storage.set(storedUnder, { ...readClosedLists(), [key]: now().getTime() })
    return rows.filter(isOpen).map(row => ({ ...row, earlierShift: formatShiftLabel(planStartTime, shiftCodeName) }))
  }
  return (await Promise.all(getShiftsBefore(params, now()).slice(0, shifts).map(loadOpen))).flat()
}

/** The number of rows without those of earlier shifts. */
export const countOfShift = (rows: readonly OfEarlierShift[]) => rows.filter(({ earlierShift }) => !earlierShift).length
