/*
 * Keeps the notes that one shift leaves for the next about its machines. They have two sources:
 * madeUp draws notes afresh for a mill, process and shift whenever they are needed, and what users
 * send is appended to a store in the world. Reading joins both, sorts them by time and turns them
 * into rows with noteRow. A new note passes the checks of shift, process and urgency before it is
 * stored.
 */
import { MINUTE, readTime, writeDay, writeTime } from '../clock'
import { notes } from '../data/notes'
import { photosOf } from '../data/photos'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { defineEntity, type World } from '../world'
import { machinesIn, plateOf } from './machines'
import { people, worksFor, type Person } from './people'
import { factories, type Factory } from './places'
import { plants, processes, type Process } from './processes'
import { worksIn } from './roster'
import { keyOf, shiftAt, shiftOf, type Shift } from './shifts'
import { tendedRow } from './tending'

/** What somebody leaves for the next shift to know of a machine. */
interface Note {
  id: string
  writer: Person
  shift: Shift
  factory: Factory
  process: Process
  machineNo: string
  noted: string
  problem: string
  /** 0 important, 1 usual, 2 a warning */
  urgency: number
  files: string
}

/**
 * Holds only what users have sent. Nothing here removes a note, which keeps the ids counted from
 * its length unique.
 */
const written = defineEntity('hand-over notes', (): Note[] => [])

const processAsked = (code: unknown) => [...processes, ...plants].find(process => process.code === code) ?? refuse('请选择工序')

const writers = ['XSWXG', 'DQWXG', 'ZLWXG', 'BCWXG', 'QSLWXG', 'KTWXG', 'CPDBG', 'LCDBG'].map(role => `${role}_USER`)

/** What the people of the mill write by themselves. */
function madeUp(world: World, factory: Factory, process: Process, shift: Shift): Note[] {
  // The key names mill, process and shift, and noteBy uses the same three to find a note again by
  // its id. Adding or reordering draws below changes the notes behind existing ids.
  const chance = world.random(`notes ${factory.factoryCode} ${process.code} ${shift.number}`)
  const staff = people(world).filter(person => person.factory === factory && person.post.process === process.code
    && writers.includes(person.post.roleCode) && person.group === shift.group && worksIn(world, person, shift))
  // Without staff or texts the length is 0, so nothing is picked from an empty list. Places are
  // numbered before notes still to come are filtered out, so an id stays the same as more of them
  // appear.
  return Array.from({ length: staff.length && notes[process.code] ? chance.whole(1, 3) : 0 }, (_, place): Note => ({
    id: [factory.factoryCode, process.code, shift.number, place].join('-'),
    writer: chance.pick(staff),
    shift,
    factory,
    process,
    machineNo: plateOf(chance.pick(machinesIn(world, factory, process.code))),
    noted: writeTime(new Date(shift.end.getTime() - chance.whole(5, 400) * MINUTE)),
    problem: chance.pick(notes[process.code]!),
    urgency: chance.pick([0, 1, 1, 2]),
    files: chance.chance(0.5) ? chance.pick(Object.values(photosOf).flat()) : '',
  })).filter(({ noted }) => noted <= writeTime(world.now()))
}

/** What was written in a shift about the machines of a process. */
export const notesIn = (world: World, factory: Factory, process: Process, shift: Shift): Note[] => [
  ...madeUp(world, factory, process, shift),
  ...written(world).filter(note => note.factory === factory && note.process === process && keyOf(note.shift) === keyOf(shift)),
]

/** The notes of those shifts that end when it starts or later, but before it ends itself. */
function received({ world, user, query }: SignedInCall) {
  const process = processAsked(query.processName || user.post.process)
  const [start, end] = [readTime(query.planStartTimeX), readTime(query.planEndTimeX)]
  const { number } = shiftAt(world, start)
  // These are only candidates, the last one being a day shift; the filter decides by their end.
  // Asked for 08:00 to 20:00, a shift that ends at 08:00 counts and one that ends at 20:00
  // doesn't.
  return [shiftOf(world, number), shiftOf(world, number - 1), shiftOf(world, number - 2, 'day')]
    .filter(shift => shift.end >= start && shift.end < end)
    .flatMap(shift => notesIn(world, user.factory, process, shift))
    .sort(newestFirst).map(noteRow)
}

/**
 * Compares the times as text, which is why they are stored in the form of writeTime.
 */
const newestFirst = (a: Note, b: Note) => b.noted.localeCompare(a.noted)

const noteRow = ({ id, writer, shift, process, machineNo, noted, problem, urgency, files }: Note) => ({
  id,
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(shift.end),
  planStartTime: writeDay(shift.start),
  machineNo,
  recordTime: noted,
  problemRecord: problem,
  urgency,
  attachmentPath: files,
  processNo: process.value,
  processName: process.code,
  workProcedureNameCn: `${process.name}工序`,
  createName: writer.name,
})

/** A shift that the user names, once it has begun. */
function shiftAsked({ world, user }: SignedInCall, planStartTimeX: unknown) {
  const shift = shiftAt(world, readTime(String(planStartTimeX)), user.post.shift)
  // The text must match the start exactly, so a time within the shift is not enough.
  return writeTime(shift.start) === planStartTimeX && shift.start <= world.now() ? shift : refuse('请选择班次')
}

function noteBy(world: World, id: string) {
  // Ids of drawn notes have four parts: mill, process, shift number and place. Those of stored
  // notes are a plain count such as "7", which must not be the code of a mill, as that decides
  // where to look.
  const [factoryCode, code, number] = id.split('-')
  const factory = factories.find(factory => factory.factoryCode === factoryCode)
  const all = factory ? madeUp(world, factory, processAsked(code), shiftOf(world, Number(number))) : written(world)
  return all.find(note => note.id === id) ?? refuse('记录不存在')
}

export default endpoints({
  'GET admin/mesShiftHandoverRecord/getShiftHandover': received,
  'GET admin/mesShiftHandoverRecord/getShiftHandoverList': received,

  'GET admin/mesShiftHandoverRecord/getSubmitRecordHis': call => {
    const { world, user, query } = call
    const shift = shiftAsked(call, query.planStartTimeX)
    // Drawn notes come from the user's own process only, stored ones from any; the filter then
    // keeps those whose writer is the very same person object.
    return [
      ...madeUp(world, user.factory, processAsked(user.post.process), shift),
      ...written(world).filter(note => keyOf(note.shift) === keyOf(shift)),
    ]
      .filter(({ writer, machineNo }) => writer === user && machineNo.includes(query.machineNo?.trim() ?? ''))
      .sort(newestFirst).map(noteRow)
  },

  'GET admin/mesShiftHandoverRecord/{id}': ({ world, user, params }) => {
    const note = noteBy(world, params.id)
    // A note of a mill that the user doesn't work for gets the same answer as one that doesn't
    // exist.
    return worksFor(user, note.factory) ? noteRow(note) : refuse('记录不存在')
  },

  'POST admin/mesShiftHandoverRecord': call => {
    const { world, user, body } = call
    // Missing values and mere spaces both become empty, so the checks below catch them alike.
    const text = (value: unknown) => String(value ?? '').trim()
    if (!text(body.machineNo)) refuse('请选择机台号')
    if (!text(body.problemRecord)) refuse('请填写问题记录')
    // Shift, process and urgency are checked while the note is being built, so a refusal leaves
    // the store unchanged. The recorded time is read and written again to give it the form that
    // sorting needs.
    written(world).push({
      id: String(written(world).length + 1),
      writer: user,
      shift: shiftAsked(call, body.planStartTimeX),
      factory: user.factory,
      process: processAsked(body.processName),
      machineNo: text(body.machineNo),
      noted: writeTime(readTime(text(body.recordTime))),
      problem: text(body.problemRecord),
      urgency: chosen(body.urgency, 0, 1, 2),
      files: text(body.attachmentPath),
    })
  },

  'GET mesmultidata/ZelShiftSchedule/workStandMachinelist': ({ world, user, query }) =>
    machinesIn(world, user.factory, query.processName ?? '').map(machine => ({ ...tendedRow(machine), machineNo: plateOf(machine) })),
})
