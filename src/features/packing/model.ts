import { sumOf } from '@/core'
import { asSent, t, type TextKey } from '@/texts'

/** The kinds of waste that the warehouse takes in. `code` is used in requests, `ofDay` is the field in the records of a day. */
export const wastes = [
  { code: 'Breaking', ofDay: 'breaking', label: 'production_module.wasteBreaking' },
  { code: 'Carding', ofDay: 'carding', label: 'production_module.wasteCarding' },
  { code: 'Precision', ofDay: 'precision', label: 'production_module.wastePrecision' },
  { code: 'Blower', ofDay: 'blower', label: 'production_module.wasteBlower' },
  { code: 'WindTight', ofDay: 'windTight', label: 'production_module.wasteWindTight' },
] as const satisfies { code: string, ofDay: string, label: TextKey }[]

const names: Partial<Record<string, TextKey>> = asSent({
  '清滤/破籽': 'production_module.wasteBreaking',
  '梳滤/车肚': 'production_module.wasteCarding',
  精落: 'production_module.wastePrecision',
  风箱花: 'production_module.wasteBlower',
  回丝: 'production_module.wasteWindTight',
})

/** Returns the name of a bag's content in the user's language. */
export const dustText = (product: string) => names[product] ? t(names[product]) : product

/** Returns the number of packs in several lots. */
export const countPacks = (lots: readonly { packageCounts?: number }[]) => sumOf(lots, lot => lot.packageCounts)

/** Returns the weight of several lots in kilograms. */
export const weigh = (lots: readonly { packWeights?: number }[]) => sumOf(lots, lot => lot.packWeights)

interface Packed { count: number, tons: number }

export const totalOf = (some: readonly Packed[]): Packed =>
  ({ count: sumOf(some, ({ count }) => count), tons: sumOf(some, ({ tons }) => tons) })

/** One bag of dust, or several of the same kind. */
export interface Bag extends Packed {
  product: string
  lot: string
  at?: string
}

/** Sums up the bags of each product, in the order of their first bag. Bags without a product are summed up by lot. */
export function byProduct(bags: readonly Bag[]): Bag[] {
  const nameOf = ({ product, lot }: Bag) => product || lot
  return [...new Set(bags.map(nameOf).filter(Boolean))].map(product => ({
    product,
    lot: '',
    ...totalOf(bags.filter(bag => nameOf(bag) === product)),
  }))
}
