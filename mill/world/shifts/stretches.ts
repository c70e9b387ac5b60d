/** A span of time, from `from` up to, but not including, `to`. */
export interface Stretch { from: Date, to: Date }

/** A span in which a person has a share of a machine. */
export interface Held<Person = unknown> extends Stretch { person: Person, share: number }

export const holds = ({ from, to }: Stretch, time: Date) => from <= time && time < to

/** Cuts spans off at `time`, and drops those that begin later. */
export const cutOffAt = <Item extends Stretch>(all: readonly Item[], time: Date): Item[] =>
  all.filter(({ from }) => from < time).map(item => item.to > time ? { ...item, to: time } : item)

/** The times at which a span begins or ends, in order. */
const edgesOf = (all: readonly Stretch[]) =>
  [...new Set(all.flatMap(({ from, to }) => [from.getTime(), to.getTime()]))].sort((a, b) => a - b)

/** Splits 1 by weights into hundredths that add up exactly. */
function sharesBy(weights: readonly number[]): number[] {
  const total = weights.reduce((sum, weight) => sum + weight, 0)
  const upTo = (count: number) => Math.round(100 * weights.slice(0, count).reduce((sum, weight) => sum + weight, 0) / total)
  return weights.map((_, place) => (upTo(place + 1) - upTo(place)) / 100)
}

interface Rules<Person> {
  /** Whether the shares of a machine add up to 1. Otherwise each person has the whole machine. */
  isShared?: boolean
  isPresent?: (person: Person, time: Date) => boolean
  /** Further times at which the result of `isPresent` can change. */
  edges?: readonly Date[]
  /** Returns the person who takes over when none of the planned people is present. */
  standInFor?: (absent: readonly Person[], time: Date) => Person | undefined
}

/**
 * Returns consistent spans for one machine: at any time each person appears once, only people who are present count,
 * and their shares add up to 1.
 */
export function resolveOverlaps<Person, Item extends Held<Person>>(planned: readonly Item[], rules: Rules<Person>): Item[] {
  const { isShared, isPresent = () => true, edges = [], standInFor } = rules
  const cuts = edgesOf([...planned, ...edges.map(time => ({ from: time, to: time }))])
  const settled: Item[] = []
  for (const [place, start] of cuts.slice(0, -1).entries()) {
    const [from, to] = [new Date(start), new Date(cuts[place + 1]!)]
    const there = planned.filter(item => holds(item, from))
    const byPerson = new Map<Person, Item>()
    for (const item of there.filter(({ person }) => isPresent(person, from))) {
      const known = byPerson.get(item.person)
      byPerson.set(item.person, known ? { ...known, share: known.share + item.share } : item)
    }
    if (there.length && !byPerson.size) {
      const standIn = standInFor?.(there.map(({ person }) => person), from)
      if (standIn) byPerson.set(standIn, { ...there[0]!, person: standIn, share: 1 })
    }
    const present = [...byPerson.values()]
    const isWhole = Math.abs(present.reduce((sum, { share }) => sum + share, 0) - 1) < 1e-9
    const shares = isShared && !isWhole ? sharesBy(present.map(({ share }) => share)) : present.map(({ share }) => isShared ? share : 1)
    for (const [index, item] of present.entries()) {
      const share = shares[index]!
      const before = settled.find(other => other.person === item.person && other.to.getTime() === start && other.share === share)
      if (before) before.to = to
      else settled.push({ ...item, share, from, to })
    }
  }
  return settled
}
