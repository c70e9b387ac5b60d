import { showToast } from '@/platform'
import { t } from '@/texts'
import { useSelection, type Action, type Selection, type SelectionOptions } from '@/kit'

/** A button below a list that acts on the ticked row. */
interface RowAction<Row> extends Omit<Action, 'tap'> {
  tap: (row: Row) => unknown
  /** The message when no row is ticked. */
  unticked?: string
  /** Returns the reason why the action isn't possible for a row. */
  refuses?: (row: Row) => string | false | undefined
}

export interface Ticked<Row> extends Selection<Row> {
  /** The buttons for the page's `actions`. They are visible while any row can be ticked. */
  readonly actions: Action[]
}

interface Options<Row> extends Omit<SelectionOptions<Row>, 'rowKey' | 'most'> {
  /** The field that identifies a row, if it isn't `id`. */
  rowKey?: keyof Row
  buttons: readonly RowAction<Row>[]
}

/**
 * Lets the user tick one row of a list and act on it with a button. Rows that are filtered out are ignored.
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
