import { showToast } from '@/platform'
import { t } from '@/texts'
import type { Action } from '@/kit/components/ActionBar.vue'
import { useSelection, type Selection, type SelectionOptions } from '@/kit/data'

/** A button under a list, for the ticked row. */
interface RowAction<Row> extends Omit<Action, 'tap'> {
  tap: (row: Row) => unknown
  /** What it says while nothing is ticked, where not any row will do. */
  unticked?: string
  /** Why it can't be done with this row. */
  refuses?: (row: Row) => string | false | undefined
}

export interface Ticked<Row> extends Selection<Row> {
  /** For the page's `actions`: they show as long as there is a row to tick. */
  readonly actions: Action[]
}

interface Options<Row> extends Omit<SelectionOptions<Row>, 'rowKey' | 'most'> {
  /** Where it isn't `id` that tells rows apart. */
  rowKey?: keyof Row
  buttons: readonly RowAction<Row>[]
}

/**
 * One row of a list is ticked, then a button does something with it. A row out of view is left alone.
 *
 *     const ticked = useTicked(() => rows.value, { can: isRunning, buttons: [cancel] })
 *     { key: 'machineNo', title, ...ticked.boxes }      <ListPage :actions="ticked.actions">
 */
export function useTicked<Row>(shown: () => readonly Row[], { rowKey = 'id' as keyof Row, can, buttons }: Options<Row>): Ticked<Row> {
  const selection = useSelection(shown, { rowKey, can })

  function act({ tap, refuses, unticked = t('repair_module.pleaseSelectTask') }: RowAction<Row>) {
    const [row] = selection.rows
    const reason = row ? refuses?.(row) : unticked
    if (reason) showToast(reason)
    else void tap(row!)
  }

  const actions = buttons.map(button => ({
    ...button,
    get show() { return button.show !== false && shown().some(selection.can) },
    tap: () => act(button),
  }))
  return Object.create(selection, { actions: { value: actions } })
}
