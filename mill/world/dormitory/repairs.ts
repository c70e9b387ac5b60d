import { addTime, DAY, earliestFirst, HOUR } from '../../clock'
import { areaFaults, roomFaults } from '../../data/dormitory'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { people, type Person } from '../people/people'
import { parks, type Room } from './estate'
import { firstStays } from './firstStays'

/** A report of a fault in a room of a dormitory or in a public area. */
export interface Report {
  id: string
  reporter: Person
  at: Date
  /**
   * The room with the fault. Undefined for a fault in a public area. In that case `area` is the kind of area, and
   * `place` tells where it is.
   */
  room?: Room
  area?: string
  place?: string
  /** The kind of fault, as a number from the dictionary `fault_type`. Undefined for a public area. */
  fault?: string
  damage: string
  text: string
  files: string
  mended?: Mended
}

interface Mended { at: Date, by: string, isByOutsider: boolean, phone: string, cost: string, result: string, files: string }

const monthsBefore = 13
const reportsPerDay = { room: 1.1, area: 0.5 }

/**
 * All reports of faults in the dormitories, oldest first. Most of those from before the start of the simulation are
 * already repaired. Later ones wait for an administrator.
 */
export const reports = defineEntity((world): Report[] => {
  const chance = world.random('dormitory reports')
  const first = new Date(world.began.getFullYear(), world.began.getMonth() - monthsBefore, 1)
  const days = (world.began.getTime() - first.getTime()) / DAY
  const some = (perDay: number) =>
    Array.from({ length: Math.round(days * perDay) }, () => addTime(first, chance.next() * days * DAY))

  return parks
    .flatMap(park => {
      const stays = firstStays(world).filter(({ room, kind }) => room.building.park === park && kind === '长期')
      const residentAt = (at: Date) => chance.pick(stays.filter(({ begins }) => begins <= at))
      const menders = people(world).filter(({ factory, post }) => factory.parkCode === park.parkCode && post.name.includes('电气'))
      const mendedAfter = (at: Date, cost: number, result: string): Mended | undefined => {
        const doneAt = addTime(at, chance.whole(3, 150) * HOUR)
        const mender = chance.pick(menders)
        const isByOutsider = chance.chance(0.15)
        if (doneAt > world.began) return undefined
        return {
          at: doneAt,
          by: isByOutsider ? '宏达维修部' : mender.name,
          isByOutsider,
          phone: isByOutsider ? '09972135588' : mender.phone,
          cost: cost ? String(cost) : '',
          result,
          files: '',
        }
      }
      const report = (at: Date, reporter: Person, damage: string, text: string, result: string, cost: number) =>
        ({ reporter, at, damage, text, files: '', mended: mendedAfter(at, cost, result) })
      return [
        ...some(reportsPerDay.room).map(at => {
          const { person, room } = residentAt(at)
          const kind = chance.whole(0, roomFaults.length - 1)
          const fault = chance.pick(roomFaults[kind]!)
          return { room, fault: String(kind + 1), ...report(at, person, chance.chance(0.8) ? '1' : '2', ...fault) }
        }),
        ...some(reportsPerDay.area).map(at => {
          const kind = chance.whole(0, areaFaults.length - 1)
          const [place, ...fault] = chance.pick(areaFaults[kind]!)
          return { area: String(kind + 1), place, ...report(at, residentAt(at).person, String(chance.whole(1, 3)), ...fault) }
        }),
      ]
    })
    .sort(earliestFirst(({ at }) => at))
    .map((report, place) => ({ id: String(60_001 + place), ...report }))
})

export type Kind = 1 | 2
export const kindOf = ({ room }: Report): Kind => room ? 1 : 2

export const mayRead = ({ permissions = [] }: Person, kind: Kind) =>
  permissions.includes(kind === 1 ? 'HqglyHotelRepairTodo' : 'HqglyCommonRepairTodo')
const mayMend = ({ permissions = [] }: Person, kind: Kind) =>
  permissions.includes(kind === 1 ? 'HqglyHotelRepairHandle' : 'HqglyCommonRepairHandle')

/** The reports that a dormitory administrator sees, newest first. They come from the people who work in the same park. */
export const reportsFor = (world: World, user: Person, kind: Kind) =>
  reports(world).filter(report => kindOf(report) === kind && report.reporter.factory.parkCode === user.factory.parkCode).reverse()

export const reportBy = (world: World, id: unknown) => reports(world).find(report => report.id === String(id)) ?? refuse('报修记录不存在')

export function mend(world: World, user: Person, report: Report, mended: Omit<Mended, 'at'>) {
  if (!mayMend(user, kindOf(report)) || report.reporter.factory.parkCode !== user.factory.parkCode) refuse('您没有处理该报修的权限')
  if (report.mended) refuse(`该报修已由${report.mended.by}修复`)
  report.mended = { at: world.now(), ...mended }
}
