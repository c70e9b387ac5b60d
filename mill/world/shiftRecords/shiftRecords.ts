import { addTime, MINUTE, writeTime } from '../../clock'
import { notes } from '../../data/notes'
import { photosOf } from '../../data/photos'
import { defineEntity, type World } from '../../world'
import { machinesIn, plateOf } from '../machines/machines'
import type { Process } from '../machines/processes'
import type { Factory } from '../people/factories'
import { people, type Person } from '../people/people'
import { wasAtWork } from '../shifts/roster'
import type { Shift } from '../shifts/shifts'

/** A note about a machine that a worker leaves for the next shift. */
export interface Note {
  id: string
  writer: Person
  shift: Shift
  factory: Factory
  process: Process
  machineNo: string
  noted: string
  problem: string
  /** 0 important, 1 normal, 2 warning. */
  urgency: number
  files: string
}

export const writtenNotes = defineEntity((): Note[] => [])

const writers = ['XSWXG', 'DQWXG', 'ZLWXG', 'BCWXG', 'QSLWXG', 'KTWXG', 'CPDBG', 'LCDBG'].map(role => `${role}_USER`)

/** Generates the notes that the simulated people leave in a shift about the machines of a process. */
export function generateNotes(world: World, factory: Factory, process: Process, shift: Shift): Note[] {
  const chance = world.random(`notes ${factory.factoryCode} ${process.code} ${shift.number}`)
  const staff = people(world).filter(person => person.factory === factory && person.post.process === process.code
    && writers.includes(person.post.roleCode) && person.group === shift.group)
  return Array.from({ length: notes[process.code] ? chance.whole(1, 3) : 0 }, (_, place): Note => {
    const noted = addTime(shift.end, -chance.whole(5, 400) * MINUTE)
    return {
      id: [factory.factoryCode, process.code, shift.number, place].join('-'),
      writer: chance.pick(staff.filter(person => wasAtWork(world, person, noted))),
      shift,
      factory,
      process,
      machineNo: plateOf(chance.pick(machinesIn(world, factory, process.code))),
      noted: writeTime(noted),
      problem: chance.pick(notes[process.code]!),
      urgency: chance.pick([0, 1, 1, 2]),
      files: chance.chance(0.5) ? chance.pick(Object.values(photosOf).flat()) : '',
    }
  }).filter(({ writer, noted }) => writer && noted <= writeTime(world.now()))
}

/** All notes that people left in a shift about the machines of a process. */
export const notesIn = (world: World, factory: Factory, process: Process, shift: Shift): Note[] => [
  ...generateNotes(world, factory, process, shift),
  ...writtenNotes(world).filter(note => note.factory === factory && note.process === process && note.shift === shift),
]
