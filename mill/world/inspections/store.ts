import { addTime, dayOfId, HOUR, MINUTE } from '../../clock'
import { checklists } from '../../data/checklists'
import { crews } from '../../data/crews'
import { defineEntity, workedUntil, type World } from '../../world'
import { machines, type Machine } from '../machines/machines'
import { isWorking } from '../output/work'
import type { Factory } from '../people/factories'
import { people, type Person } from '../people/people'
import { wasAtWork } from '../shifts/roster'
import { shiftsOn, type Shift } from '../shifts/shifts'
import type { Inspection } from './inspection'

/** Roles that inspect the machines of their own workshop. */
export const inspectors = ['XSWXG_USER', 'XSWXDZ_USER', 'ZLWXG_USER', 'BCWXG_USER', 'QSLWXG_USER', 'KTWXG_USER']

/** Machine inspections that users took part in, keyed by id. All others are computed on demand. */
const changedByUsers = defineEntity(() => new Map<string, Inspection>())

export const keep = (world: World, inspection: Inspection) => void changedByUsers(world).set(inspection.id, inspection)

const idOf = ({ machineId }: Machine, day: string) => `${day.replaceAll('-', '')}${machineId}`

const inspectorsOf = (world: World, factory: Factory, department: string) =>
  people(world).filter(
    person =>
      person.factory === factory
      && person.post.department === department
      && inspectors.includes(person.post.roleCode)
      && !person.post.leads,
  )

interface Turn {
  shift: Shift
  workersAt: (time: Date) => readonly Person[]
  /** Position of the machine in the inspection round of a shift, from 0 for the first machine to 1 for the last. */
  part: number
}

/** Returns a function that finds the people who are at work at a time. The result is cached for each hour. */
function byHour(world: World, staff: readonly Person[]): Turn['workersAt'] {
  const known = new Map<number, readonly Person[]>()
  return time => {
    const hour = Math.floor(time.getTime() / HOUR)
    if (!known.has(hour)) known.set(hour, staff.filter(person => wasAtWork(world, person, time)))
    return known.get(hour)!
  }
}

const minutesOfRound = 600

function inspectionAt(world: World, machine: Machine, day: string, place: number, { shift, workersAt, part }: Turn): Inspection {
  const id = idOf(machine, day)
  const known = changedByUsers(world).get(id)
  if (known) return known
  const chance = world.random(`inspection ${id}`)
  const start = addTime(shift.start, (30 + part * minutesOfRound) * MINUTE + chance.whole(0, 240) * 1000)
  const end = addTime(start, chance.whole(5 * 60, 14 * 60) * 1000)
  const until = workedUntil(world)
  const workers = start <= until ? workersAt(start) : []
  const worker: Person | undefined = workers[place % workers.length]
  const [isStarted, isEnded] = [worker && start <= until, worker && end <= until]
  return {
    id,
    machine,
    day,
    worker: isStarted ? worker : undefined,
    started: isStarted ? start : undefined,
    ended: isEnded ? end : undefined,
    items: checklists[machine.process.code]!.map((itemName, number) => {
      const checkResult = chance.chance(0.012) ? 0 : 1
      return { itemCode: `${machine.process.code.slice(3)}-${number + 1}`, itemName, checkResult: isEnded ? checkResult : null }
    }),
  }
}

/**
 * The inspections of a workshop's machines on a day. The list is available from 09:30. The morning shift inspects the
 * first half of the machines, the evening shift the second half.
 */
export function inspectionsOf(world: World, factory: Factory, department: string, day: string): Inspection[] {
  const crew = crews.find(crew => crew.department === department)!
  const standing = machines(world).filter(
    machine => machine.factory === factory && machine.process.code in crew.processes && isWorking(machine),
  )
  const workersAt = byHour(world, inspectorsOf(world, factory, department))
  const halves = shiftsOn(world, day).map(shift => ({ shift, workersAt }))
  if (halves[0]!.shift.start.getTime() - 30 * MINUTE > world.now().getTime()) return []
  return standing.map((machine, place) => {
    const part = place / standing.length * 2
    return inspectionAt(world, machine, day, place, { ...halves[Math.floor(part)]!, part: part % 1 })
  })
}

export function inspectionBy(world: World, id: string): Inspection | undefined {
  const machine = machines(world).find(({ machineId }) => machineId === id.slice(8))
  const crew = machine && machine.process.code in checklists ? crews.find(({ processes }) => machine.process.code in processes) : undefined
  return crew && inspectionsOf(world, machine!.factory, crew.department, dayOfId(id)).find(inspection => inspection.id === id)
}
