import { shallowRef } from 'vue'

export interface Sort {
  column: string | null
  direction: 'asc' | 'desc' | null
}

/**
 * The sort directions that repeated taps on a title go through. null restores the order of the response, 'first' the
 * sort with which the table opened. With `upDownOffAgain`, a tap on the column that was sorted at first brings back
 * its initial direction.
 */
const directionCycles = {
  upDownOff: ['asc', 'desc', null],
  upDownOffAgain: ['asc', 'desc', null],
  downUpOff: ['desc', 'asc', null],
  upDown: ['asc', 'desc'],
  upOff: ['asc', null],
  downUp: ['desc', 'asc'],
  upDownFirst: ['asc', 'desc', 'first'],
} as const

export type Taps = keyof typeof directionCycles

function nextSort(sort: Sort, column: string, taps: Taps, first: Sort): Sort {
  const cycle: readonly (Sort['direction'] | 'first')[] = directionCycles[taps]
  const before = taps === 'upDownOffAgain' && column === first.column ? cycle.indexOf(first.direction) - 1 : -1
  const step = column === sort.column ? cycle.indexOf(sort.direction) : before
  const next = cycle[(step + 1) % cycle.length]!
  return next === 'first' ? first : { column, direction: next }
}

export interface TableSort extends Readonly<Sort> {
  /** The parameters for requests if the back end sorts. */
  readonly params: { ascs?: string, descs?: string }
  tap(column: string): void
}

interface Options {
  /** The column that is sorted at first, such as "machineNo", or "output desc" for the highest values first. */
  order?: string
  /** The effect of repeated taps on a title. */
  taps?: Taps
}

function sortBy(order: string): Sort {
  const [column, direction] = order.split(' ') as [string, 'desc'?]
  return { column, direction: direction ?? 'asc' }
}

/** The sort order of a table, which changes with taps on its titles. */
export function useTableSort({ order, taps = 'upDownOff' }: Options = {}): TableSort {
  const first: Sort = order ? sortBy(order) : { column: null, direction: null }
  const sort = shallowRef(first)
  return {
    get column() { return sort.value.column },
    get direction() { return sort.value.direction },
    get params() {
      const { column, direction } = sort.value
      return column && direction ? { [`${direction}s`]: column } : {}
    },
    tap: column => { sort.value = nextSort(sort.value, column, taps, first) },
  }
}

/** Keeps a separate sort order for each name, such as for each process in a table with tabs. */
export function useTableSorts(options?: Options): (name: string | null) => TableSort {
  const sorts = new Map<string | null, TableSort>()
  return name => sorts.get(name) ?? sorts.set(name, useTableSort(options)).get(name)!
}
