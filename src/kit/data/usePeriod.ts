import type { Choice } from './useChoice'

/** A shift or a day as the requests take it: the day, its start and its end. */
export interface ShiftParams {
  planStartTime: string
  planStartTimeX: string
  planEndTimeX: string
}

export interface PeriodParams {
  /** The user's own shifts. They may come late, or not at all. */
  shift: ShiftParams | null
  /** The days of these shifts. */
  shiftDay: ShiftParams | null
  /** The two twelve-hour shifts of each day, from 10:00 and from 22:00. */
  halfDay: ShiftParams
  /** Days from 09:30 to 09:30. */
  productionDay: ShiftParams
  /** Calendar days. */
  day: ShiftParams
  month: { yearMonth: string }
  year: { year: string }
}

/** The stretch of time whose figures a page shows. */
export interface Period<Params = unknown> extends Choice {
  readonly label: string
  /** Why there is nothing to choose from; empty as long as there is. */
  readonly note: string
  /** What its requests send; null while there is nothing to ask for. */
  readonly params: Params
  /** Loads the entries again, where they come from the back end. */
  retry(): Promise<void>
}
