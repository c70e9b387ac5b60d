/*
 * Lists the work records of the user's factory and lets all-round workers add new ones. The list
 * joins two sources: the records saved in the world, and those that `generateRecords` makes up for
 * shifts that ended before the simulation began. The latter are made again for each request and
 * stored nowhere. Both are sorted together and then written as rows.
 */
import { addTime, HOUR, latestFirst, readTime, writeTime } from '../clock'
import { dailyWork } from '../data/dailyWork'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { begunShifts, workingMachines } from '../world/output/work'
import { people, type Person } from '../world/people/people'
import { records, type WorkRecord } from '../world/shiftRecords/workRecords'
import { type Shift, shiftAt } from '../world/shifts/shifts'

const isAllRounder = ({ post }: Person) => post.roleCode === 'SCWNG_USER'

/** Generates the records of work that an all-round worker wrote before the simulation began. */
const generateRecords = (world: World, recorder: Person, shifts: readonly Shift[]) =>
  shifts.filter(({ group, end }) => group === recorder.group && end <= world.began).flatMap((shift): WorkRecord[] => {
    // The text names the worker and the shift, so that the draws for one shift don't hang on which
    // other shifts were requested.
    const chance = world.random(`work record ${recorder.workCode}-${shift.number}`)
    if (chance.chance(0.3)) return []
    const helped = chance.pick(Object.keys(dailyWork))
    const process = processes.find(({ code }) => code === helped)!
    const machines = workingMachines(world, recorder.factory, process.code)
    const first = chance.whole(0, machines.length - 1)
    // The slice stops at the last machine: with 6 machines, a `first` of 4 and a count of 3, it
    // holds 2. A draw of 0.25 dates the record 15 minutes before the end of the shift.
    return [{
      recorder,
      shift,
      process,
      machines: machines.slice(first, first + chance.whole(1, 4)).map(plateOf),
      description: chance.pick(dailyWork[process.code]!),
      written: addTime(shift.end, -HOUR * chance.next()),
    }]
  })

const row = ({ recorder, shift, process, machines, description, written }: WorkRecord) => ({
  dateDisplay: shift.day.slice(5),
  workProcedureName: process.name,
  machineNos: machines.join('、'),
  description,
  shiftPeriod: `${shift.day.slice(5)} ${shift.name[0]}`,
  recorderName: recorder.name,
  recordTimeDisplay: writeTime(written).slice(5, 16),
})

export default endpoints({
  'GET mesmultidata/dailyWorkRecord/{jobType}/list': ({ world, user, query }) => {
    const shifts = begunShifts(world, query.yearMonth)
    const numbers = new Set(shifts.map(({ number }) => number))
    const written = records(world).filter(({ recorder, shift }) => recorder.factory === user.factory && numbers.has(shift.number))
    const before = people(world).filter(person => isAllRounder(person) && person.factory === user.factory)
      .flatMap(recorder => generateRecords(world, recorder, shifts))
    // Sorts before `row` runs, because the rows hold times without year and seconds.
    return [...written, ...before].sort(latestFirst(({ written }) => written)).map(row)
  },

  /**
   * Saves a record of what an all-round worker did in a shift.
   * Body: { workProcedureId, machineNos: numbers written on the machines, description, planStartTimeX: start of the
   * shift }
   */
  'POST mesmultidata/dailyWorkRecord/save': ({ world, user, body }) => {
    if (!isAllRounder(user)) refuse('只有生产万能工可以提交工作记录')
    const process = processes.find(({ id }) => id === body.workProcedureId) ?? refuse('请选择工序')
    const standing = workingMachines(world, user.factory, process.code).map(plateOf)
    const machines: string[] = Array.isArray(body.machineNos) ? body.machineNos : []
    // An empty list is refused, and so is a list with even one machine that isn't among the
    // working ones of this process in the user's factory.
    if (!machines.length || machines.some(machine => !standing.includes(machine))) refuse('请选择机台')
    const description = typeof body.description === 'string' && body.description.trim() ? body.description : refuse('请填写工作内容')
    // A shift that is still running is accepted. Only one that starts later than now is refused.
    const shift = shiftAt(world, readTime(body.planStartTimeX))
    if (shift.start > world.now()) refuse('工作周期还没有开始')
    records(world).push({ recorder: user, shift, process, machines, description, written: world.now() })
  },
})
