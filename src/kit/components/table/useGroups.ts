import { computed, shallowRef, watch } from 'vue'

/** Stands before the rows that it holds, with their count, and folds them. */
export interface RowGroup<Row> {
  title: string
  holds: (row: Row) => boolean
}

/** The line of a group itself. */
export class Heading {
  constructor(readonly title: string, readonly count: number, readonly isOpen: boolean) {}
}

/** Those without rows are shut at first; other rows begin anew. */
export function useGroups<Row>(rows: () => readonly Row[], groups: () => readonly RowGroup<Row>[] | undefined) {
  const turned = shallowRef<readonly string[]>([])
  watch(rows, () => { turned.value = [] })

  const lines = computed((): readonly (Row | Heading)[] => {
    const all = rows()
    if (!all.length) return all
    return groups()?.flatMap(({ title, holds }) => {
      const own = all.filter(holds)
      const isOpen = own.length > 0 !== turned.value.includes(title)
      return [new Heading(title, own.length, isOpen), ...isOpen ? own : []]
    }) ?? all
  })

  function turn({ title }: Heading) {
    turned.value = turned.value.includes(title) ? turned.value.filter(other => other !== title) : [...turned.value, title]
  }
  return { lines, turn }
}
