import { computed, shallowRef, watch } from 'vue'

/** A group of rows below a heading that shows their count. A tap on the heading folds the group. */
export interface RowGroup<Row> {
  title: string
  holds: (row: Row) => boolean
}

/** The heading of a group, as a line among the rows. */
export class Heading {
  constructor(readonly title: string, readonly count: number, readonly isOpen: boolean) {}
}

/** Adds the headings of groups to the rows. Groups without rows are folded at first. New rows reset all folds. */
export function useGroups<Row>(rows: () => readonly Row[], groups: () => readonly RowGroup<Row>[] | undefined) {
  const toggledTitles = shallowRef<readonly string[]>([])
  watch(rows, () => { toggledTitles.value = [] })

  const lines = computed((): readonly (Row | Heading)[] => {
    const all = rows()
    if (!all.length) return all
    return groups()?.flatMap(({ title, holds }) => {
      const own = all.filter(holds)
      const isOpen = own.length > 0 !== toggledTitles.value.includes(title)
      return [new Heading(title, own.length, isOpen), ...isOpen ? own : []]
    }) ?? all
  })

  function toggle({ title }: Heading) {
    const others = toggledTitles.value.filter(other => other !== title)
    toggledTitles.value = others.length < toggledTitles.value.length ? others : [...others, title]
  }
  return { lines, toggle }
}
