import { t } from '@/texts'
import type { Badge, Column } from '@/kit/components/table/column'

/** How far an order is, or a remark on it. */
export interface OrderState<Act extends string = string> extends Badge {
  /** What can be done with it now: the state becomes the button for that. */
  act?: Act | false
}

interface Options<Row, Act extends string> {
  title?: string
  state: (row: Row) => OrderState<Act> | readonly OrderState<Act>[]
  /** What the viewer does, by name; what isn't there he only reads. */
  acts?: Partial<Record<Act, (row: Row) => unknown>>
}

/**
 * The last column of a list of orders: what waits for the viewer he takes here.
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
