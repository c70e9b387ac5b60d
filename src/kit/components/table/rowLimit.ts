import { inject, provide, type InjectionKey } from 'vue'

/** Where tables are only a taste of a page: the first rows show. */
interface RowLimit {
  rows: number
  /** Whether a page beside the table shows all rows. Without it the table unfolds in place. */
  hasMore: () => boolean
}

const key: InjectionKey<RowLimit> = Symbol('row limit')

export const limitRows = (limit: RowLimit) => provide(key, limit)
export const useRowLimit = () => inject(key, undefined)
