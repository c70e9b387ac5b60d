import { inject, provide, type InjectionKey } from 'vue'

/** Limits the rows of all tables within a component, such as a home card. */
interface RowLimit {
  rows: number
  /** Whether a link beside the table leads to all rows. Otherwise the table has a button that shows them. */
  hasMore: () => boolean
}

const key: InjectionKey<RowLimit> = Symbol('row limit')

export const limitRows = (limit: RowLimit) => provide(key, limit)
export const useRowLimit = () => inject(key, undefined)
