import type { UserDataName } from '@/core'
import { formatShiftLabel } from '@/core/formats'
import { now, storage } from '@/platform'
import { getShiftsBefore, type ShiftScheduleEntry } from './calendar'
import type { ShiftParams } from './useShifts'

/** A row of an earlier shift, with the name of that shift: "06-18 早". */
interface OfEarlierShift { earlierShift?: string }

/** A badge with the name of the earlier shift, for rows that have one. */
export const shiftRemark = ({ earlierShift }: OfEarlierShift) =>
  // A single character, as in "06-17 早", gets no line of its own.
  earlierShift ? [{ text: earlierShift.replace(/ (?=.$)/, '\u00a0'), look: 'remark' as const }] : []

/** Leaves out the rows of earlier shifts, since the figures of a shift don't count them. */
export const withoutEarlier = <Row extends OfEarlierShift>(rows: readonly Row[]) => rows.filter(({ earlierShift }) => !earlierShift)

interface Options<Row> {
  /** Whether the work goes on, such as a repair that isn't finished. */
  isOpen: (row: Row) => boolean
  /** The key of a row. The back end may list a row in several shifts. */
  keyOf: (row: Row) => unknown
  /**
   * Puts the open rows first, in this order. By default the rows keep the order of the response, and those of earlier
   * shifts follow the last open one. A home card with three rows then shows them before closed ones.
   */
  order?: (one: Row, other: Row) => number
  /** The number of earlier shifts to search, at most 6. Default: 6, the last three days. */
  shifts?: number
  /** The name of the list. If it is given, a past shift whose rows are all closed is requested only twice an hour. */
  list?: string
  /** The number of latest past shifts that are always requested, since their lists can still get new rows. Default: 0. */
  growing?: number
  /** Whether a closed row may open again. A past shift with such a row is requested each time. Default: no row does. */
  canReopen?: (row: Row) => boolean
  /** Called with the rows of the shift up to the last open one, if there are any, while those of earlier shifts are loading. */
  show?: (rows: Row[]) => void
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
 * Returns the rows of a shift. If the shift is running, the open rows of earlier shifts are added, since the back end
 * lists a row only in the shift in which it began.
 *
 *     withOpenWork(shift, load(shift), load, { isOpen: ({ endTime }) => !endTime, keyOf: ({ id }) => id, list: 'warnings' })
 */
export async function withOpenWork<Params extends ShiftParams & { keyword?: string }, Row extends object>(
  params: Params,
  ofShift: Promise<readonly Row[] | undefined>,
  load: (params: Params) => Promise<readonly Row[] | undefined>,
  { isOpen, keyOf, order, shifts = 6, list, growing = 0, canReopen = () => false, show }: Options<Row>,
): Promise<(Row & OfEarlierShift)[]> {
  const countToLastOpen = (rows: readonly Row[]) => rows.map(isOpen).lastIndexOf(true) + 1
  if (show) {
    void ofShift.then((rows = []) => {
      const first = rows.slice(0, countToLastOpen(rows))
      if (first.length) show(first)
    }, () => {})
  }

  async function loadOpen({ planStartTime, planStartTimeX, planEndTimeX, shiftCodeName }: ShiftScheduleEntry, place: number) {
    const key = `${list} ${planStartTimeX}`
    const canClose = list !== undefined && place >= growing
    if (canClose && key in readClosedLists()) return []
    const rows = await load({ ...params, planStartTime, planStartTimeX, planEndTimeX }) ?? []
    // An empty response may be a fault of the back end, so the shift is requested again next time.
    const isClosed = rows.length > 0 && !rows.some(row => isOpen(row) || canReopen(row))
    if (canClose && !params.keyword && isClosed) storage.set(storedUnder, { ...readClosedLists(), [key]: now().getTime() })
    return rows.filter(isOpen).map(row => ({ ...row, earlierShift: formatShiftLabel(planStartTime, shiftCodeName) }))
  }
  const earlierShifts = getShiftsBefore(params, now()).slice(0, shifts)
  const [own = [], ...earlier] = await Promise.all([ofShift, ...earlierShifts.map(loadOpen)]).catch(async error => {
    await ofShift // After a failure `show` has no effect, so the shift's own rows must come first.
    throw error
  })
  const known = new Set(own.map(keyOf))
  const kept = earlier.flat().filter(row => {
    const isNew = !known.has(keyOf(row))
    known.add(keyOf(row))
    return isNew
  })
  const end = countToLastOpen(own)
  const rows: (Row & OfEarlierShift)[] = [...own.slice(0, end), ...kept, ...own.slice(end)]
  return order ? [...rows.filter(isOpen).sort(order), ...rows.filter(row => !isOpen(row))] : rows
}
