import { computed, shallowRef } from 'vue'
import type { Load, Tile } from '@/kit'
import { t, type TextKey } from '@/texts'
import type { Counts } from '../api'
import type { CareOrder } from '../model'
import { knowsTypes } from './viewer'

/** A tile that counts orders and filters the list. */
interface Kind {
  /** The name of the field with the number of orders, in the reply with all counts */
  count: string
  label: string
  /** The type of care; 0 for all types */
  type: number
  /** A further condition on the orders that the tile shows */
  holds?: (order: CareOrder) => boolean
}

const types = ['', 'BuBao', 'ComponentReplacement', 'EquipmentLubrication'] as const

const kinds = (countOf: (type: string) => string, labels: readonly string[], holds?: Kind['holds']): Kind[] =>
  labels.map((label, type) => ({ count: countOf(types[type]!), label, type, holds }))

const small = (name: string) => name[0]!.toLowerCase() + name.slice(1)

/** The names of the types of care. The back end has them in Chinese only. */
export const typeNames = () => [
  t('careOrder.plan.monthBuBaoCount'),
  t('careOrder.plan.monthComponentReplacementCount'),
  t('careOrder.plan.monthEquipmentLubricationCount'),
]

export const poolKinds = () => kinds(type => small(`${type}PlanCount`), [t('careOrder.plan.all'), ...typeNames()])
export const dayKinds = () => kinds(type => `day${type || 'Total'}Count`, [t('careOrder.plan.all'), ...typeNames()])
export const monthKinds = () => kinds(type => `month${type || 'Total'}Count`, [t('careOrder.plan.monthTotalCount'), ...typeNames()])

type Span = 'month' | 'day'
const joined = (of: Span) => (['AcceptCount', 'BuBaoAccept', 'ComponentAccept', 'LubricationAccept'] as const).map(name => textOf(of, name))
const done = (of: Span) =>
  (['CompleteCount', 'BuBaoComplete', 'ComponentComplete', 'LubricationComplete'] as const).map(name => textOf(of, name))
const textOf = (of: Span, name: string) => t(`careOrder.${of}Stats.${of}${name}` as TextKey)

export const takenKinds = (of: Span) => [
  ...kinds(type => small(`${type}AcceptCount`), joined(of)),
  ...kinds(
    type => small(`${type}CompleteCount`),
    done(of),
    ({ status }) => status === 1,
  ),
]

/** The tiles for the orders completed in a month, then those for the orders completed on `day`. */
export const doneKinds = (day: () => string | null) => [
  ...kinds(type => `month${type}CompletedCount`, done('month')),
  ...kinds(type => `day${type}CompletedCount`, done('day'), ({ actualMaintainDate }) => actualMaintainDate === day()),
]

interface Options {
  /** The tile selected at first */
  first?: Kind
  /**
   * The orders that the page shows, if it hides some. The tiles then count these orders instead of showing the counts
   * of the back end.
   */
  some?: () => readonly CareOrder[] | undefined
}

/**
 * Tiles that count the care orders of each type and filter the list. Roles whose machines need only one type of care
 * see a single tile.
 */
export function useItemTypes(
  orders: Load<readonly CareOrder[]>,
  counts: Load<Counts>,
  kinds: readonly Kind[],
  { first = kinds[0]!, some = () => undefined }: Options = {},
) {
  const offered = knowsTypes() ? kinds : kinds.filter(({ type }) => type === 0)
  const chosen = shallowRef(first)
  const ordersOf = ({ type, holds = () => true }: Kind) =>
    (some() ?? orders.data).filter(order => (!type || order.itemType === type) && holds(order))
  const countOf = (kind: Kind) => (some() ? ordersOf(kind).length : (counts.data[kind.count] ?? 0))
  return {
    tiles: computed(() => offered.map((kind): Tile =>
      ({ label: kind.label, value: countOf(kind), active: kind === chosen.value, tap: () => { chosen.value = kind } }))),
    shown: computed(() => ordersOf(chosen.value)),
  }
}
