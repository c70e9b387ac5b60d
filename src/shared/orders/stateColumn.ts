import { t } from '@/texts'
import type { Badge, Column } from '@/kit'

/** The state of an order, or a remark on it. */
export interface OrderState<Act extends string = string> extends Badge {
  /** The action that is possible in this state. The state is then shown as a button. */
  act?: Act | false
}

interface Options<Row, Act extends string> {
  title?: string
  state: (row: Row) => OrderState<Act> | readonly OrderState<Act>[]
  /** The actions of the user by name. States with other actions are plain text. */
  acts?: Partial<Record<Act, (row: Row) => unknown>>
}

/**
 * The last column of a list of orders: their state, as a button where the user can act.
 *
 *     stateColumn({ state: task => stateOf(task, view), acts: { start, join } })
 */
export function stateColumn<Row, Act extends string = never>({
  title = t('repair_module.status'),
  state,
  acts = {},
}: Options<Row, Act>): Column<Row> {
  const statesOf = (row: Row) => [state(row)].flat() as OrderState<Act>[]
  const actOf = (row: Row) => statesOf(row).map(({ act }) => act ? acts[act] : undefined).find(act => act)
  return {
    key: 'state',
    title,
    badge: row => statesOf(row).map(({ act, ...badge }) => act && acts[act] ? { ...badge, look: 'button' } : badge),
    tap: row => actOf(row)!(row),
    tappable: row => actOf(row) !== undefined,
    stays: true,
  }
}
