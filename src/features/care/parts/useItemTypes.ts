import { computed, shallowRef } from 'vue'
import type { Load, Tile } from '@/kit'
import { t } from '@/texts'
import type { CareList } from '../api'
import { knowsTypes } from './viewer'

/** What a tile counts, and so which orders it shows. */
interface Kind {
  /** The count in the reply. */
  count: string
  label: string
  /** 0 for all types. */
  type: number
  done?: boolean
}

const types = ['', 'BuBao', 'ComponentReplacement', 'EquipmentLubrication'] as const

const kinds = (countOf: (type: string) => string, labels: readonly string[], done?: boolean): Kind[] =>
  labels.map((label, type) => ({ count: countOf(types[type]!), label, type, done }))

const small = (name: string) => name[0]!.toLowerCase() + name.slice(1)

const typeNames = () =>
  [t('careOrder.plan.monthBuBaoCount'), t('careOrder.plan.monthComponentReplacementCount'), t('careOrder.plan.monthEquipmentLubricationCount')]

export const poolKinds = () => kinds(type => small(`${type}PlanCount`), [t('careOrder.plan.all'), ...typeNames()])
export const dayKinds = () => kinds(type => `day${type || 'Total'}Count`, [t('careOrder.plan.all'), ...typeNames()])
export const monthKinds = () => kinds(type => `month${type || 'Total'}Count`, [t('careOrder.plan.monthTotalCount'), ...typeNames()])

const [joined, done] = [
  ['AcceptCount', 'BuBaoAccept', 'ComponentAccept', 'LubricationAccept'],
  ['CompleteCount', 'BuBaoComplete', 'ComponentComplete', 'LubricationComplete'],
] as const

export const takenKinds = (of: 'month' | 'day') => [
  ...kinds(type => small(`${type}AcceptCount`), joined.map(name => t(`careOrder.${of}Stats.${of}${name}` as 'careOrder.dayStats.title'))),
  ...kinds(type => small(`${type}CompleteCount`), done.map(name => t(`careOrder.${of}Stats.${of}${name}` as 'careOrder.dayStats.title')), true),
]

/** Tiles that count the orders of each type and pick them out. Who knows no types sees those for all. */
export function useItemTypes(load: Load<CareList>, kinds: readonly Kind[]) {
  const offered = knowsTypes() ? kinds : kinds.filter(({ type }) => type === 0)
  const chosen = shallowRef(offered[0]!)
  return {
    tiles: computed(() => offered.map((kind): Tile =>
      ({ label: kind.label, value: load.data.counts[kind.count] ?? 0, active: kind === chosen.value, tap: () => { chosen.value = kind } }))),
    shown: computed(() => load.data.orders.filter(({ itemType, status }) =>
      (!chosen.value.type || itemType === chosen.value.type) && (!chosen.value.done || status === 1))),
  }
}
