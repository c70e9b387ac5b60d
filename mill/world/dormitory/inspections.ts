import { addTime, earliestFirst, HOUR, MINUTE } from '../../clock'
import { roomAnswers, roomOpinions, roomPoints } from '../../data/dormitory'
import { defineEntity, type World } from '../../world'
import { people, type Person } from '../people/people'
import { buildings, parks, rooms, type Building, type Park, type Room } from './estate'
import { firstStays } from './firstStays'

/** A plan to inspect rooms on some days. */
export interface Plan {
  id: string
  title: string
  /** 1 for all inhabited rooms of a building, 2 for a few rooms in the whole park. */
  type: '1' | '2'
  park: Park
  building?: Building
  from: Date
  to: Date
  rooms: Room[]
}

export interface Inspection {
  id: string
  room: Room
  at: Date
  inspector: Person
  score: number
  opinion: string
  points: { opinion: string, remark: string, files: string }[]
  plan?: Plan
  answer?: { by: Person, text: string, files: string }
}

export const levelOf = ({ score }: Pick<Inspection, 'score'>) => score >= 80 ? '1' : score >= 60 ? '2' : '3'

const monthsBefore = 13
const daysFrom = (day: Date, days: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + days)

const inhabited = defineEntity(world => {
  const taken = new Set(firstStays(world).filter(({ kind }) => kind === '长期').map(({ room }) => room))
  return rooms(world).filter(room => taken.has(room))
})

/**
 * The inspection plans of a month. Each building is inspected on days of its own. A further plan lasts for most of
 * the month and covers the whole park.
 */
const plansOf = defineEntity((world, year: number, monthOfYear: number): Plan[] => {
  const month = new Date(year, monthOfYear, 1)
  const name = `${month.getMonth() + 1}月`
  const number = month.getFullYear() * 100 + month.getMonth() + 1
  const isPresent = month.getMonth() === world.began.getMonth() && month.getFullYear() === world.began.getFullYear()
  return parks.flatMap(park => {
    const houses = buildings.filter(building => building.park === park && building.house !== 'guests')
    const ofBuildings = houses.map((building, place): Plan => {
      // The inspection of the first building in each park is under way when the simulation begins.
      const from = isPresent && !place ? daysFrom(world.began, -4) : daysFrom(month, place * 5 + 1)
      return {
        id: `${number}${building.id}`, title: `${name}${building.locationName}${building.name}公寓巡检`, type: '1', park, building,
        from, to: daysFrom(from, isPresent && !place ? 6 : 4), rooms: inhabited(world).filter(room => room.building === building),
      }
    })
    const some = inhabited(world).filter(room => room.building.park === park && room.name.endsWith('05'))
    return [
      ...ofBuildings,
      {
        id: `${number}${park.id}0`,
        title: `${name}${park.parkName}公共区域巡检`,
        type: '2',
        park,
        from: month,
        to: daysFrom(month, 27),
        rooms: some,
      },
    ]
  })
})

export const plansIn = (world: World, month: Date) => plansOf(world, month.getFullYear(), month.getMonth())

/** Number of rooms that aren't inspected yet in a plan that is under way when the simulation begins. */
const roomsLeft = 3

/** All room inspections, oldest first. Those from before the start of the simulation are generated. */
export const inspections = defineEntity((world): Inspection[] => {
  const made: Inspection[] = []
  for (let back = monthsBefore; back >= 0; back--) {
    const month = new Date(world.began.getFullYear(), world.began.getMonth() - back, 1)
    for (const plan of plansIn(world, month)) {
      const chance = world.random(`inspection ${plan.id}`)
      const inspector = inspectorOf(world, plan.park)
      const endsNow = plan.from < world.began && plan.to > world.began && plan.type === '1'
      const days = endsNow ? 4 : 4 * (plan.type === '2' ? 6 : 1)
      plan.rooms.slice(0, endsNow && plan.building!.house === 'men' ? -roomsLeft : undefined).forEach((room, place, all) => {
        const day = daysFrom(plan.from, Math.floor(place / all.length * days))
        const at = addTime(day, 11 * HOUR + place % Math.ceil(all.length / days) * 9 * MINUTE)
        if (at > world.began) return
        const score = chance.chance(0.7) ? chance.whole(80, 100) : chance.chance(0.75) ? chance.whole(60, 79) : chance.whole(35, 59)
        const level = levelOf({ score })
        const points = score >= 90 ? [] : [chance.pick(roomPoints), ...(level === '3' ? [chance.pick(roomPoints)] : [])]
        const mate = firstStays(world).find(stay => stay.room === room && stay.begins <= at)?.person
        made.push({
          id: '', room, at, inspector, plan, score, opinion: chance.pick(roomOpinions[level]),
          points: [...new Set(points)].map(([opinion, remark]) => ({ opinion, remark, files: '' })),
          answer: points.length && chance.chance(0.6) && mate ? { by: mate, text: chance.pick(roomAnswers), files: '' } : undefined,
        })
      })
    }
  }
  return made.sort(earliestFirst(({ at }) => at)).map((inspection, place) => ({ ...inspection, id: String(80_001 + place) }))
})

const inspectorOf = (world: World, { parkCode }: Park) =>
  people(world).find(
    ({ permissions, factory }) => permissions?.includes('HqglyApartmentInspectionHandle') && factory.parkCode === parkCode,
  )!

export const inspectionsByRoom = (world: World, plan: Plan) =>
  new Map(inspections(world).filter(inspection => inspection.plan === plan).map(inspection => [inspection.room, inspection]))
