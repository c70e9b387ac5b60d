/**
 * Rounds figures to one or two decimals, and totals or averages lists.
 */
export const tenths = (value: number) => Math.round(value * 10) / 10

export const hundredths = (value: number) => Math.round(value * 100) / 100

export const sum = <Item>(all: readonly Item[], valueOf: (item: Item) => number) =>
  all.reduce((total, item) => total + valueOf(item), 0)

/**
 * An empty list gives undefined, since 0 / 0 would be NaN.
 */
export const average = (some: readonly number[]) => some.length ? sum(some, value => value) / some.length : undefined
