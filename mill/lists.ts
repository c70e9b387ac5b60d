interface PageQuery { current?: string | number, size?: string | number }

/** Returns one page of a list, in the format of the back end. Calls `rowOf` only for the rows of this page. */
export function pageOf<Entry, Row>(all: readonly Entry[], query: PageQuery, rowOf: (entry: Entry) => Row) {
  const [current, size] = [Math.max(Number(query.current) || 1, 1), Math.max(Number(query.size) || 10, 1)]
  const records = all.slice((current - 1) * size, current * size).map(rowOf)
  return { records, total: all.length, current, size, pages: Math.ceil(all.length / size) }
}

/** Groups the entries of a list by a key. The groups are in the order of their first entries. */
export function groupBy<Entry, Key>(all: readonly Entry[], keyOf: (entry: Entry) => Key): [Key, [Entry, ...Entry[]]][] {
  const groups = new Map<Key, [Entry, ...Entry[]]>()
  for (const entry of all) {
    const key = keyOf(entry)
    const group = groups.get(key)
    if (group) group.push(entry)
    else groups.set(key, [entry])
  }
  return [...groups]
}

/** The whole numbers from `first` to `last`, both included. */
export const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, place) => first + place)
