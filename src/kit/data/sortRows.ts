import { compareMachineCode } from '@/core/formats'
import type { Sort } from './useTableSort'

/** The options of a column that concern sorting. */
export interface SortColumn<Row> {
  /** The field of the row that the column shows and sorts by. With `value` it can be any name. */
  key: string
  value?: (row: Row) => string | number | null | undefined
  /**
   * true: sorts numbers and texts. 'machine': sorts machine numbers. 'server': the back end sorts, with the `params`
   * of the sort.
   */
  sort?: boolean | 'machine' | 'server' | ((a: Row, b: Row) => number)
}

/**
 * Sorts the rows by the column that the user has tapped. Equal rows keep their order. With `missingLast`, rows without a
 * value come last in both directions.
 */
export function sortRows<Row>(
  rows: readonly Row[],
  columns: readonly SortColumn<Row>[],
  { column: key, direction }: Sort,
  missingLast = false,
): readonly Row[] {
  const column = columns.find(column => column.key === key)
  if (!direction || !column?.sort || column.sort === 'server') return rows
  const compare = comparison(column)
  const sorted = [...rows].sort(direction === 'asc' ? compare : (a, b) => compare(b, a))
  if (!missingLast) return sorted
  const valueOf = valueIn(column)
  const isMissing = (row: Row) => (valueOf(row) ?? '') === ''
  return [...sorted.filter(row => !isMissing(row)), ...sorted.filter(isMissing)]
}

const valueIn = <Row>({ key, value }: SortColumn<Row>) =>
  value ?? ((row: Row) => (row as Record<string, string | number | null | undefined>)[key])

function comparison<Row>(column: SortColumn<Row>): (a: Row, b: Row) => number {
  if (typeof column.sort === 'function') return column.sort
  const valueOf = valueIn(column)
  const compare = column.sort === 'machine' ? compareMachineCode : compareValues
  return (a, b) => compare(valueOf(a), valueOf(b))
}

/** Created with the first sort of texts, since this takes some 10 ms on a cheap phone. */
let collator: Intl.Collator | undefined

function compareTexts(a: string, b: string) {
  collator ??= new Intl.Collator('zh-CN', { numeric: true })
  return collator.compare(a, b)
}

/** Compares numbers, also those sent as text, by value and other texts alphabetically. Missing values come first. */
function compareValues(a: unknown, b: unknown) {
  const left = Number(a ?? 0) // Two variables, since destructuring an array would double the time of a long sort.
  const right = Number(b ?? 0)
  return Number.isNaN(left - right) ? compareTexts(String(a ?? ''), String(b ?? '')) : left - right
}
