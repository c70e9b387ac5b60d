import { addTime, DAY, HOUR, readTime, writeDay } from '../../clock'
import { sum, tenths } from '../../figures'
import { groupBy } from '../../lists'
import { defineEntity, type World } from '../../world'
import { posts } from '../forum/posts'
import { suggestions } from '../letters/suggestions'
import { library } from '../videos/library'
import { people, type Person } from './people'

/** Activities that earn points for a user's level: the points for each time, and the most points in one day. */
const kinds = {
  workDays: { points: 1.5, most: 1.5 },
  logins: { points: 0.1, most: 1 },
  posts: { points: 1, most: 10 },
  remarks: { points: 0.1, most: 0.5 },
}
type Kind = keyof typeof kinds
const kindNames = Object.keys(kinds) as Kind[]

/** Points that a user needs for each growth level. The first entry is level 1. */
export const levels = [0, 300, 1000, 2500, 5000, 10_000]

export const visits = defineEntity((): { user: Person, at: Date }[] => [])

/** The first day on which activities are counted one by one. Before it, there is only a total for each kind of activity. */
const firstDay = ({ began }: World) => `${writeDay(began).slice(0, 8)}01`

const countDays = (from: string, to: string) => Math.max(0, Math.round((readTime(to).getTime() - readTime(from).getTime()) / DAY))
const daysFrom = (from: string, to: string) =>
  Array.from({ length: countDays(from, to) }, (_, later) => writeDay(addTime(readTime(from), (24 * later + 12) * HOUR)))

const dayAfter = (day: string) => writeDay(addTime(readTime(day), 36 * HOUR))

interface Count { times: number, points: number }

const before = defineEntity(world => {
  const chance = world.random('growth')
  return new Map(
    people(world).map((person): [Person, Record<Kind, Count>] => {
      const workDays = countDays(dayAfter(person.hired), firstDay(world))
      // The app has existed for two years, so longer service doesn't mean more activities.
      const inApp = Math.min(workDays, 730)
      const times = {
        workDays,
        logins: Math.round(inApp * (0.5 + 2 * chance.next())),
        posts: chance.whole(0, Math.ceil(inApp / 40)),
        remarks: chance.whole(0, Math.ceil(inApp / 12)),
      }
      return [person, byKind(kind => ({ times: times[kind], points: times[kind] * kinds[kind].points }))]
    }),
  )
})

const byKind = <Value>(valueOf: (kind: Kind) => Value) =>
  Object.fromEntries(kindNames.map(kind => [kind, valueOf(kind)])) as Record<Kind, Value>

interface Writing { writer: Person, at: Date }

/** Everything that people have written in the app, keyed by writer. */
export function writings(world: World) {
  const byWriter = (deeds: readonly Writing[]) => new Map(groupBy(deeds, ({ writer }) => writer))
  const comments = [...posts(world), ...library(world).films].flatMap(one => one.comments)
  return { posts: byWriter(posts(world)), remarks: byWriter([...comments, ...suggestions(world)]) }
}
type Writings = ReturnType<typeof writings>

/** The days of a person's activities since `firstDay`, keyed by kind. A day appears once for each activity. */
function daysOf(world: World, person: Person, written: Writings): Record<Kind, string[]> {
  const since = [firstDay(world), dayAfter(person.hired)].sort()[1]!
  const daysIn = (records: readonly { at: Date }[] = []) => records.map(({ at }) => writeDay(at)).filter(day => day >= since)
  // Logins from before the start of the simulation are generated.
  const opened = daysFrom(since, writeDay(world.began)).flatMap((day, place) =>
    Array<string>((Number(person.userId) % 4) + (place % 3)).fill(day),
  )
  return {
    workDays: daysFrom(since, dayAfter(writeDay(world.now()))),
    logins: [...opened, ...daysIn(visits(world).filter(({ user }) => user === person))],
    posts: daysIn(written.posts.get(person)),
    remarks: daysIn(written.remarks.get(person)),
  }
}

/** A person's activities and the points for them, keyed by kind: today, in this month and in total. */
export function growthOf(world: World, person: Person, written = writings(world)) {
  const days = daysOf(world, person, written)
  const today = writeDay(world.now())
  return byKind(kind => {
    const { points, most } = kinds[kind]
    const ofDays = new Map<string, number>()
    for (const day of days[kind]) ofDays.set(day, (ofDays.get(day) ?? 0) + 1)
    const during = (span: string, { times, points: sum }: Count = { times: 0, points: 0 }): Count => {
      const counted = [...ofDays].filter(([day]) => day.startsWith(span))
      return {
        times: counted.reduce((all, [, times]) => all + times, times),
        points: tenths(counted.reduce((all, [, times]) => all + Math.min(most, times * points), sum)),
      }
    }
    return { today: during(today), month: during(today.slice(0, 7)), total: during('', before(world).get(person)![kind]) }
  })
}

export const totalOf = (world: World, person: Person, written?: Writings) =>
  tenths(sum(Object.values(growthOf(world, person, written)), ({ total }) => total.points))
export const levelAt = (growth: number) => levels.filter(from => from <= growth).length
