import { initialOf, initialsOf } from './initials'

export interface Entry<Row> {
  value: string
  name: string
  /** Additional texts to search, in lower case. */
  keywords: readonly string[]
  row: Row
}

interface Group<Row> {
  letter: string
  entries: Entry<Row>[]
}

/** The letters of the index. No Chinese name begins with I, U or V in Pinyin. */
const letters = [...'ABCDEFGHJKLMNOPQRSTWXYZ#']

/** All letters in their order, including those that only names in Latin letters need. */
export const lettersWith = (present: readonly string[]) =>
  [...new Set([...letters, ...present])].sort((a, b) => Number(a === '#') - Number(b === '#') || (a < b ? -1 : 1))

/**
 * Groups the matching entries by the first letters of their names. Without a keyword the groups are in alphabetical
 * order, otherwise the best match comes first.
 */
export function groupByInitial<Row>(entries: readonly Entry<Row>[], keyword = ''): Group<Row>[] {
  const wanted = keyword.trim().toLowerCase()
  const found = entries.map(entry => ({ entry, score: wanted ? scoreOf(entry, wanted) : 1 }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)

  const inOrder = wanted ? [] : lettersWith(entries.map(({ name }) => initialOf(name)))
  const groups = new Map<string, Entry<Row>[]>(inOrder.map(letter => [letter, []]))
  for (const { entry } of found) {
    const letter = initialOf(entry.name)
    const group = groups.get(letter) ?? []
    groups.set(letter, group)
    group.push(entry)
  }
  return [...groups].filter(([, group]) => group.length).map(([letter, group]) => ({ letter, entries: group }))
}

function scoreOf({ name, keywords }: Entry<unknown>, wanted: string) {
  if (name.toLowerCase().includes(wanted)) return 200
  return matchInitials(initialsOf(name), wanted.toUpperCase()) || (keywords.some(text => text.includes(wanted)) ? 10 : 0)
}

/** Rates how well typed letters match the initials of a name: "DS" fits 丁三 better than 丁七三. 0 for no match. */
function matchInitials(initials: string, typed: string): number {
  if (initials.startsWith(typed)) return 110
  if (initials.includes(typed)) return 100

  let place = -1
  let skipped = 0
  for (const letter of typed) {
    const next = initials.indexOf(letter, place + 1)
    if (next < 0) return 0
    if (place >= 0) skipped += next - place - 1
    place = next
  }
  return Math.max(1, 50 - 5 * skipped + (initials[0] === typed[0] ? 10 : 0))
}

/** Returns the letter of `present` that is nearest to `wanted`. Of two equally near letters it returns the earlier one. */
export function nearestLetter(wanted: string, present: readonly string[]): string | undefined {
  const places = lettersWith(present)
  const distance = (letter: string) => Math.abs(places.indexOf(letter) - places.indexOf(wanted))
  return [...present].sort((a, b) => distance(a) - distance(b) || places.indexOf(a) - places.indexOf(b))[0]
}
