/*
 * Keeps the history of ground rollers for each spinning frame and roller type: a board of this
 * year, the details of one regrind, and the saving of new ones. A history joins a made-up past,
 * built once and then kept, with the regrinds saved by users. Both answers read it through
 * regrindsOf, whose order by day gives the board its latest regrind and the details the diameter
 * before.
 */
import { HOUR, readTime, writeDay, writeTime } from '../clock'
import { rollerTypes } from '../data/rollers'
import { chosen, endpoints, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import type { Machine } from './machines'
import type { Person } from './people'
import type { Factory } from './places'
import { labelIn, machineSent, millsAsked, shop } from './rollers/records'
import { workingMachines } from './work'

/** Rollers of a frame that were ground and are back on it. */
interface Regrind {
  id: string
  machine: Machine
  type: string
  /** In millimetres; each time they get thinner. */
  diameter: number
  /**
   * When the rollers came back onto the frame. It can lie before the day of writing, and the
   * history is ordered by it.
   */
  day: string
  count: number
  /**
   * Settles the order of regrinds of the same day.
   */
  written: Date
  /**
   * Missing on those from the made-up past.
   */
  recorder?: Person
}

const recorded = defineEntity('roller regrinds', (): Regrind[] => [])

const DAY = 24 * HOUR

/** What was ground before the world began: each frame two or three times a year, since its rollers were new. */
const madeUp = defineEntity('past roller regrinds', () => new Map<string, Regrind[]>())

/**
 * Gives back the kept array itself, so callers must copy it before they sort or add; regrindsOf
 * spreads it into a new one.
 */
function regrindsBefore(world: World, machine: Machine, type: string): Regrind[] {
  const key = `${machine.machineId}-${type}`
  const known = madeUp(world).get(key)
  if (known) return known
  const chance = world.random(`regrinds ${key}`)
  const all: Regrind[] = []
  let diameter = rollerTypes[type]!.diameter
  // The first regrind falls on the start itself. Starting 600 days back with steps of 150 gives
  // four, at 600, 450, 300 and 150 days; the next would fall on the beginning of the world and is
  // left out.
  for (let time = world.began.getTime() - chance.whole(500, 640) * DAY; time < world.began.getTime(); time += chance.whole(90, 190) * DAY) {
    // With a draw of 1, rollers of 30.0 come down to 29.7. Rounding to one decimal keeps
    // floating-point errors from piling up over the regrinds.
    diameter = Math.round((diameter - 0.2 - 0.1 * chance.whole(0, 2)) * 10) / 10
    const written = new Date(time)
    all.push({ id: `${key}-${all.length}`, machine, type, diameter, day: writeDay(written), count: rollerTypes[type]!.count, written })
  }
  madeUp(world).set(key, all)
  return all
}

/** Of one frame, the first day first. */
const regrindsOf = (world: World, machine: Machine, type: string): Regrind[] =>
  [...regrindsBefore(world, machine, type), ...recorded(world).filter(regrind => regrind.machine === machine && regrind.type === type)]
    .sort((one, other) => one.day.localeCompare(other.day) || one.written.getTime() - other.written.getTime())

const framesOf = (world: World, mills: readonly Factory[]) => mills.flatMap(mill => workingMachines(world, mill, 'WP_Spinning'))

export default endpoints({
  /** The regrinds of this year, frame by frame; the one ground last comes first. */
  'GET mesmultidata/rollerRegrindLog/board': call => {
    const { world, query } = call
    const mills = millsAsked(call)
    const type = chosen(query.type, ...Object.keys(rollerTypes))
    const year = writeDay(world.now()).slice(0, 4)
    // Frames without a regrind this year must go before the sort, which reads the last regrind of
    // each.
    return framesOf(world, mills)
      .map(machine => ({ machine, regrinds: regrindsOf(world, machine, type).filter(({ day }) => day.startsWith(year)) }))
      .filter(({ regrinds }) => regrinds.length)
      .sort(
        ({ regrinds: one }, { regrinds: other }) =>
          other.at(-1)!.day.localeCompare(one.at(-1)!.day) || other.at(-1)!.written.getTime() - one.at(-1)!.written.getTime(),
      )
      .slice(0, Number(query.limit) || undefined)
      .map(({ machine, regrinds }) => ({
        machineNo: labelIn(mills, machine),
        monthDaysMap: Object.fromEntries(Array.from({ length: 12 }, (_, month) => String(month + 1)).flatMap(month => {
          // A regrind of "2024-03-07" stands under month "3" with day 7.
          const marks = regrinds.filter(({ day }) => Number(day.slice(5, 7)) === Number(month))
            .map(({ id, day }) => ({ id, day: Number(day.slice(8)), dayStr: `${Number(day.slice(8))}日` }))
          // Months without a regrind get no key at all, rather than an empty list.
          return marks.length ? [[month, marks]] : []
        })),
      }))
  },

  'GET mesmultidata/rollerRegrindLog/{id}': call => {
    const { world, params } = call
    const mills = millsAsked(call)
    // The id is not taken apart but looked for in every history, so a regrind is found only if its
    // frame is among the working ones of the mills asked for.
    for (const machine of framesOf(world, mills)) for (const type of Object.keys(rollerTypes)) {
      const all = regrindsOf(world, machine, type)
      // The place is also the number of regrinds before this one: the first has a history of 0 and
      // no last diameter, the third a history of 2 and the diameter of the second.
      const place = all.findIndex(({ id }) => id === params.id)
      if (place === -1) continue
      const { id, diameter, day, count, written } = all[place]!
      return {
        id,
        machineNo: labelIn(mills, machine),
        machineName: mills.length > 1 ? `${machine.factory.factoryName} ${machine.machineName}` : machine.machineName,
        lastDiameter: all[place - 1]?.diameter ?? null,
        diameter,
        onMachineDate: day,
        rollerCount: count,
        historyCount: place,
        createTime: writeTime(written),
      }
    }
    return refuse('未找到该复磨记录')
  },

  /** { type, factoryCode, machineId, diameter, onMachineDate, rollerCount } */
  'POST mesmultidata/rollerRegrindLog/save': ({ world, user, body }) => {
    if (user.post.roleCode !== shop.maker) refuse('只有皮辊制作工可以提交上机记录')
    const type = chosen(String(body.type), ...Object.keys(rollerTypes))
    const machine = machineSent(world, user, body, ['WP_Spinning'])
    const { diameter, rollerCount: count } = body
    // Both bounds are excluded. Written as a negated range, the test also turns away NaN.
    if (typeof diameter !== 'number' || !(diameter > 0 && diameter < 100)) refuse('皮辊直径无效')
    if (!Number.isInteger(count) || count < 1 || count > 9999) refuse('皮辊个数无效')
    const day = writeDay(readTime(String(body.onMachineDate)))
    const written = world.now()
    // Days are compared as text, which works because year, month and day stand in that order with
    // fixed widths.
    if (day > writeDay(written)) refuse('上机日期不能晚于今天')
    recorded(world).push({
      id: `${machine.machineId}-${type}-${written.getTime()}`,
      machine, type, diameter, day, count, written, recorder: user,
    })
  },
})
