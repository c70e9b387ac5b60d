import { computed, shallowRef } from 'vue'
import type { Load, Tile } from '@/kit'
import { t, type TextKey } from '@/texts'
import type { Counts } from '../api'
import type { CareOrder } from '../model'
import { knowsTypes } from './viewer'

/** A tile that counts orders and filters the list. */
interface Kind {
  /** The name of the count in the reply */
  count: string
  label: string
  /** 0 for all types */
  type: number
  /** A further condition on the orders that the tile shows */
  holds?: (order: CareOrder) => boolean
}

const types = ['', 'BuBao', 'ComponentReplacement', 'EquipmentLubrication'] as const

const kinds = (countOf: (type: string) => string, labels: readonly string[], holds?: Kind['holds']): Kind[] =>
  labels.map((label, type) => ({ count: countOf(types[type]!), label, type, holds }))

const small = (name: string) => name[0]!.toLowerCase() + name.slice(1)

/** The back end sends these names in Chinese only. */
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

/** The tiles of a month, then those of one of its days. */
export const doneKinds = (day: () => string | null) => [
  ...kinds(type => `month${type}CompletedCount`, done('month')),
  ...kinds(type => `day${type}CompletedCount`, done('day'), ({ actualMaintainDate }) => actualMaintainDate === day()),
]

interface Options {
  /** The tile selected at first */
  first?: Kind
  /** The visible orders, if only some are shown. The tiles then count these instead of using the counts of the back end. */
  some?: () => readonly CareOrder[] | undefined
}

/** Tiles that count the orders of each type and filter the list. Roles whose machines need one type see a single tile. */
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
