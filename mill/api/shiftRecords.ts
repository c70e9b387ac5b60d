/*
 * Serves the handover notes that one shift leaves for the next: listing those received or written,
 * showing one, and storing a new one. Notes come from two sources: `generateNotes` makes them for
 * a factory, process and shift, while `writtenNotes` is the list in the world that the POST
 * endpoint appends to. Every note leaves through `noteRow`, so all answers have the same fields.
 */
import { readTime, writeTime } from '../clock'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { machinesIn, plateOf } from '../world/machines/machines'
import { allProcesses } from '../world/machines/processes'
import { factories } from '../world/people/factories'
import { worksFor } from '../world/people/people'
import { generateNotes, type Note, notesIn, writtenNotes } from '../world/shiftRecords/shiftRecords'
import { shiftAt, shiftOf } from '../world/shifts/shifts'

const processWithCode = (code: unknown) => allProcesses.find(process => process.code === code) ?? refuse('请选择工序')

/** The notes that earlier shifts left for the requested one. They come from all shifts that end at its start or while it runs. */
function notesReceived({ world, user, query }: SignedInCall) {
  // An empty `processName` also falls back to the user's own process. The parameter holds a
  // process code.
  const process = processWithCode(query.processName || user.post.process)
  const [start, end] = [readTime(query.planStartTimeX), readTime(query.planEndTimeX)]
  const { number } = shiftAt(world, start)
  // The shift at `start` is a candidate because a requested day shift also covers the shift after
  // it, so the first one ends while it runs. For a request of just that one shift, its end equals
  // `end` and the strict comparison drops it.
  return [shiftOf(world, number), shiftOf(world, number - 1), shiftOf(world, number - 2, 'day')]
    .filter(shift => shift.end >= start && shift.end < end)
    .flatMap(shift => notesIn(world, user.factory, process, shift))
    .sort(newestFirst).map(noteRow)
}

/**
 * Compares text, which matches the order in time because `writeTime` puts the largest unit first.
 */
const newestFirst = (a: Note, b: Note) => b.noted.localeCompare(a.noted)

const noteRow = ({ id, writer, shift, process, machineNo, noted, problem, urgency, files }: Note) => ({
  id,
  planStartTimeX: writeTime(shift.start),
  planEndTimeX: writeTime(shift.end),
  planStartTime: shift.day,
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

/** Finds the shift that begins at the requested time. Refuses shifts that haven't begun. */
function requestedShift({ world, user }: SignedInCall, planStartTimeX: unknown) {
  const shift = shiftAt(world, readTime(String(planStartTimeX)), user.post.shift)
  // `shiftAt` also finds a shift for a time in its middle, so the start must match the request
  // exactly.
  return writeTime(shift.start) === planStartTimeX && shift.start <= world.now() ? shift : refuse('请选择班次')
}

function noteBy(world: World, id: string) {
  // The id of a generated note starts with factory, process and shift number, which is enough to
  // generate that shift's notes again. A written note has a plain counter such as "3", which
  // yields no factory code and leads to `writtenNotes`.
  const [factoryCode, code, number] = id.split('-')
  const factory = factories.find(factory => factory.factoryCode === factoryCode)
  const all = factory ? generateNotes(world, factory, processWithCode(code), shiftOf(world, Number(number))) : writtenNotes(world)
  return all.find(note => note.id === id) ?? refuse('记录不存在')
}

export default endpoints({
  'GET admin/mesShiftHandoverRecord/getShiftHandover': notesReceived,
  'GET admin/mesShiftHandoverRecord/getShiftHandoverList': notesReceived,

  'GET admin/mesShiftHandoverRecord/getSubmitRecordHis': call => {
    const { world, user, query } = call
    const shift = requestedShift(call, query.planStartTimeX)
    // Shifts and writers are compared by identity, so equal copies would not match. Without
    // `machineNo`, the search text is '' and matches every machine.
    return [
      ...generateNotes(world, user.factory, processWithCode(user.post.process), shift),
      ...writtenNotes(world).filter(note => note.shift === shift),
    ]
      .filter(({ writer, machineNo }) => writer === user && machineNo.includes(query.machineNo?.trim() ?? ''))
      .sort(newestFirst).map(noteRow)
  },

  'GET admin/mesShiftHandoverRecord/{id}': ({ world, user, params }) => {
    const note = noteBy(world, params.id)
    // A note from a factory the user doesn't work for gets the same refusal as an id that doesn't
    // exist.
    return worksFor(user, note.factory) ? noteRow(note) : refuse('记录不存在')
  },

  'POST admin/mesShiftHandoverRecord': call => {
    const { world, user, body } = call
    // Turns null and missing values into '', so the checks below treat them like blank input.
    const text = (value: unknown) => String(value ?? '').trim()
    if (!text(body.machineNo)) refuse('请选择机台号')
    if (!text(body.problemRecord)) refuse('请填写问题记录')
    // The fields are worked out before the push, so a refusal by `requestedShift` or
    // `processWithCode` stores nothing. Ids count up from "1" and stay unique only while no note
    // is removed from the list.
    writtenNotes(world).push({
      id: String(writtenNotes(world).length + 1),
      writer: user,
      shift: requestedShift(call, body.planStartTimeX),
      factory: user.factory,
      process: processWithCode(body.processName),
      machineNo: text(body.machineNo),
      noted: writeTime(readTime(text(body.recordTime))),
      problem: text(body.problemRecord),
      urgency: chosen(body.urgency, 0, 1, 2),
      files: text(body.attachmentPath),
    })
  },

  'GET mesmultidata/ZelShiftSchedule/workStandMachinelist': ({ world, user, query }) =>
    machinesIn(world, user.factory, query.processName ?? '')
      .map(machine => ({ machineNo: plateOf(machine), machineName: machine.machineName })),
})
