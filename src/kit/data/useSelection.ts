import { shallowRef } from 'vue'

/** Rows of a table that the user has ticked. */
export interface Selection<Row> {
  /** Without those that have gone, or can't be ticked any more. */
  readonly rows: readonly Row[]
  has(row: Row): boolean
  can(row: Row): boolean
  /** Does nothing to a row that can't be ticked. */
  toggle(row: Row): void
  clear(): void
}

interface Options<Row> {
  /** The field that tells rows apart. */
  rowKey: keyof Row
  can?: (row: Row) => boolean
  /** Several at once; else a tick on one row takes it from the other. */
  many?: boolean
}

/**
 *     const selection = useSelection(() => tasks.data, { rowKey: 'taskId', can: isOpen, many: true })
 */
export function useSelection<Row>(rows: () => readonly Row[], { rowKey, can = () => true, many = false }: Options<Row>): Selection<Row> {
  const keys = shallowRef<readonly unknown[]>([])
  const has = (row: Row) => keys.value.includes(row[rowKey])

  return {
    get rows() { return rows().filter(row => has(row) && can(row)) },
    has,
    can,
    toggle(row) {
      if (!can(row)) return
      const others = many ? keys.value.filter(key => key !== row[rowKey]) : []
      keys.value = has(row) ? others : [...others, row[rowKey]]
    },
    clear: () => { keys.value = [] },
  }
}
