import { shallowRef, watch } from 'vue'
import { showToast } from '@/platform'
import { t } from '@/texts'

export type Selection<Row> = ReturnType<typeof useSelection<Row>>

export interface SelectionOptions<Row> {
  /** The field that identifies a row. */
  rowKey: keyof Row
  can?: (row: Row) => boolean
  /** The maximum number of ticked rows. With 1, a tick moves to the new row; otherwise further ticks are refused. Default: 1. */
  most?: number
}

/**
 * Lets the user tick rows of a table. A tick ends when the list shows other rows without its own, such as those of another
 * shift. It outlasts an empty list: open tasks are also in the list of the next shift, once that has loaded.
 *
 *     const selection = useSelection(() => tasks.data, { rowKey: 'taskId', can: isOpen, most: Infinity })
 */
export function useSelection<Row>(rows: () => readonly Row[], { rowKey, can = () => true, most = 1 }: SelectionOptions<Row>) {
  const keys = shallowRef<readonly unknown[]>([])
  const has = (row: Row) => keys.value.includes(row[rowKey])
  const ticked = () => rows().filter(row => has(row) && can(row))
  watch(rows, shown => { if (shown.length) keys.value = ticked().map(row => row[rowKey]) })

  /** Ticks or unticks a row. Ignores rows that can't be ticked. */
  function toggle(row: Row) {
    if (!can(row)) return
    const others = most === 1 ? [] : ticked().map(one => one[rowKey]).filter(key => key !== row[rowKey])
    if (has(row)) keys.value = others
    else if (others.length < most) keys.value = [...others, row[rowKey]]
    else showToast(t('common.selectAtMost', { count: most }))
  }

  return {
    /** The ticked rows, without those that have disappeared or can't be ticked any more. */
    get rows() { return ticked() },
    has,
    can,
    toggle,
    clear: () => { keys.value = [] },
    /** Options that turn a column into check boxes: `{ key, title, ...selection.boxes }`. */
    boxes: { check: (row: Row) => can(row) ? has(row) : undefined, tap: toggle, tappable: can },
  }
}
