import { compareMachineCode } from '@/core/formats'
import type { Sort } from './useTableSort'

/** What a column tells of its order. */
export interface SortColumn<Row> {
  /** The row's field that it shows and sorts by, or a name of its own when `value` is given. */
  key: string
  value?: (row: Row) => string | number | null | undefined
  /** true: by numbers or texts, as they come. 'machine': by machine number. 'server': the back end does, by the `params` of the sort. */
  sort?: boolean | 'machine' | 'server' | ((a: Row, b: Row) => number)
}

/** The rows in the order that a tap on a head asked for. Equal rows keep the order of the reply. */
export function sortRows<Row>(rows: readonly Row[], columns: readonly SortColumn<Row>[], { column: key, direction }: Sort): readonly Row[] {
  const column = columns.find(column => column.key === key)
  if (!direction || !column?.sort || column.sort === 'server') return rows
  const compare = comparison(column)
  return [...rows].sort(direction === 'asc' ? compare : (a, b) => compare(b, a))
}

function comparison<Row>(column: SortColumn<Row>): (a: Row, b: Row) => number {
  if (typeof column.sort === 'function') return column.sort
  const valueOf = column.value ?? ((row: Row) => (row as Record<string, string | number | null | undefined>)[column.key])
  const compare = column.sort === 'machine' ? compareMachineCode : compareValues
  return (a, b) => compare(valueOf(a), valueOf(b))
}

const texts = /* @__PURE__ */ new Intl.Collator('zh-CN', { numeric: true })

/** Figures by size, also where they come as text; else texts by the alphabet. A missing value is the smallest. */
function compareValues(a: unknown, b: unknown) {
  const left = Number(a ?? 0) // no list of both: it would double the time of a long sort
  const right = Number(b ?? 0)
  return Number.isNaN(left - right) ? texts.compare(String(a ?? ''), String(b ?? '')) : left - right
}
