import { sum } from '../../figures'
/** A span of time. `from` is included, `to` isn't. */
export interface TimeSpan { from: Date, to: Date }

/** A span of time in which a person has a share of a machine. */
export interface ShareSpan<Person = unknown> extends TimeSpan { person: Person, share: number }

export const includesTime = ({ from, to }: TimeSpan, time: Date) => from <= time && time < to

/** Cuts off the part of each span after `time`. Spans that begin later are left out. */
export const cutOffAt = <Item extends TimeSpan>(all: readonly Item[], time: Date): Item[] =>
  all.filter(({ from }) => from < time).map(item => item.to > time ? { ...item, to: time } : item)

/** The time that all spans take together, in milliseconds. */
export const lengthOf = (all: readonly TimeSpan[]) => sum(all, ({ from, to }) => to.getTime() - from.getTime())

export const firstStart = (all: readonly TimeSpan[]) => new Date(Math.min(...all.map(({ from }) => from.getTime())))
export const lastEnd = (all: readonly TimeSpan[]) => new Date(Math.max(...all.map(({ to }) => to.getTime())))

/** Removes the times of `removed` from the other spans. A span can fall into several parts. */
export const withoutSpans = <Item extends TimeSpan>(all: readonly Item[], removed: readonly TimeSpan[]): Item[] =>
  removed.filter(({ from, to }) => from < to).reduce<Item[]>((left, { from, to }) => left.flatMap(item => [
    { ...item, to: item.to < from ? item.to : from },
    { ...item, from: item.from > to ? item.from : to },
  ].filter(part => part.from < part.to)), [...all])

/** The parts of spans that lie within the times of other ones. These mustn't overlap. */
export const duringSpans = <Item extends TimeSpan>(all: readonly Item[], times: readonly TimeSpan[]): Item[] =>
  times.flatMap(time => cutOffAt(all, time.to).filter(({ to }) => to > time.from)
    .map(item => item.from < time.from ? { ...item, from: time.from } : item))

/** Follows some spans until a time, and other ones from then on. */
export const changeAt = <Item extends TimeSpan>(time: Date, before: readonly Item[], after: readonly Item[]): Item[] =>
  [...cutOffAt(before, time), ...withoutSpans(after, [{ from: new Date(0), to: time }])]

/** All times at which one of the spans begins or ends, in order and without repetitions. */
const edgesOf = (all: readonly TimeSpan[]) =>
  [...new Set(all.flatMap(({ from, to }) => [from.getTime(), to.getTime()]))].sort((a, b) => a - b)

/** Divides 1 into shares by weight. The shares are rounded to hundredths, but still add up to exactly 1. */
function sharesBy(weights: readonly number[]): number[] {
  const total = sum(weights, weight => weight)
  const upTo = (count: number) => Math.round(100 * sum(weights.slice(0, count), weight => weight) / total)
  return weights.map((_, place) => (upTo(place + 1) - upTo(place)) / 100)
}

interface Rules<Person> {
  /** Whether people share the machine, so that their shares add up to 1. Otherwise each person has the whole machine. */
  isShared?: boolean
  isPresent?: (person: Person, time: Date) => boolean
  /** Further times at which the result of `isPresent` can change. */
  edges?: readonly Date[]
  /** Returns the person who takes over when none of the planned people is present. */
  standInFor?: (absent: readonly Person[], time: Date) => Person | undefined
}

/**
 * Returns the spans in which people really have shares of a machine. Absent people are left out, and a person never
 * has two spans at a time. If people share the machine, their shares are changed so that they add up to 1.
 */
export function resolveOverlaps<Person, Item extends ShareSpan<Person>>(planned: readonly Item[], rules: Rules<Person>): Item[] {
  const { isShared, isPresent = () => true, edges = [], standInFor } = rules
  const cuts = edgesOf([...planned, ...edges.map(time => ({ from: time, to: time }))])
  const settled: Item[] = []
  for (const [place, start] of cuts.slice(0, -1).entries()) {
    const [from, to] = [new Date(start), new Date(cuts[place + 1]!)]
    const there = planned.filter(item => includesTime(item, from))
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
    const isWhole = Math.abs(sum(present, ({ share }) => share) - 1) < 1e-9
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
