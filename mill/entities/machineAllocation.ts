/*
 * Serves the pages on which leaders put people at machines for one shift and job, change or remove
 * them, or copy an earlier shift. A request names shifts, jobs, machines and people by text; these
 * are first turned into objects, and a refusal ends the call there. Rows sent for a machine are
 * merged with the bindings already there into its complete list, which bind then stores for that
 * machine, job and shift. Checks come ahead of the writes, as nothing here takes back a write once
 * it is made.
 */
import { writeTime } from '../clock'
import { jobBy, type Job } from '../data/jobs'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { bind, bindingsAtMachine, bindingsIn, bindingsOf, type Binding } from './bindings'
import { machineRow, machines, machinesIn, plateOf, type Machine } from './machines'
import { staffOf, type Person } from './people'
import { processes } from './processes'
import { checkFree, checkOpen, giveShift, shiftOn, worksIn } from './roster'
import { endOfWork, groupName, keyOf, shiftByKey, shiftNamed, shiftOf, type Shift } from './shifts'
import { staffMember } from './staffShifts'

/** What a leader has chosen above the machines. */
export function allocationAsked({ world, user, query }: SignedInCall) {
  const process = processes.find(({ name }) => `${name}工序` === query.workProcedures) ?? refuse('请选择工序')
  const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
  // Choosing a valid job is not enough: at least one of the user's people must hold a post whose
  // role the job lists.
  if (!staffOf(world, user).some(({ post }) => job.roles.includes(post.roleCode))) refuse('您不能调整该工种的人员')
  const shift = shiftNamed(world, query.planTime, query.shiftGroupName)
  return { process, job, shift, bindings: bindingsIn(world, user.factory, process.code, job, shift) }
}

/** One person in one shift. */
export const mainId = ({ person, shift }: Binding) => `${person.workCode}.${keyOf(shift)}`

/** Tells all that is needed to find a binding again; somebody can come back to a machine in the same shift. */
export const itemId = ({ machine, job, person, shift, from }: Binding) =>
  [keyOf(shift), job.codes[0], machine.machineId, person.workCode, from.getTime() / 1000].join('.')

/**
 * Takes an itemId apart: shift key, job code and machine narrow the search, then the whole id is
 * compared, which also settles person and start. An unknown machine or job, or a malformed key,
 * leaves an empty list and so ends in the same refusal as a binding that is gone. The first three
 * parts must hold no dot, or the split goes wrong.
 */
export function bindingBy(world: World, id: unknown): Binding {
  const [key = '', code, machineId] = String(id).split('.')
  const [machine, job] = [machines(world).find(machine => machine.machineId === machineId), jobBy(code)]
  const all = machine && job && /^\d+d?$/.test(key) ? bindingsAtMachine(world, machine, job, shiftByKey(world, key)) : []
  return all.find(binding => itemId(binding) === id) ?? refuse('该绑定已不存在，请刷新后重试')
}

export const shiftTimes = (shift: Shift) => ({
  shiftStartTime: writeTime(shift.start),
  shiftEndTime: writeTime(endOfWork(shift)),
  shiftCodeName: shift.name,
  shiftGroupsName: groupName(shift),
})

/**
 * A binding cut short shows its own end. One that reaches the end of the shift shows endOfWork
 * instead, the same time that shiftTimes gives.
 */
export const bindingRow = (binding: Binding) => ({
  itemId: itemId(binding),
  mainId: mainId(binding),
  jobNumber: binding.person.workCode,
  userName: binding.person.name,
  jobTypeName: binding.person.post.name,
  machineProportion: binding.share,
  actualStartTime: writeTime(binding.from),
  actualEndTime: writeTime(binding.to < binding.shift.end ? binding.to : endOfWork(binding.shift)),
  dataType: binding.job.isShared ? 0 : 1,
})

export const machineNames = (machine: Machine) =>
  ({ ...machineRow(machine), machineNo: plateOf(machine), appWorkProceduresRemark: `${machine.process.name}工序` })

/** Puts a person on the roster of a shift in which he is to work, if he is free. */
export const join = (world: World, person: Person, shift: Shift) => worksIn(world, person, shift) || giveShift(world, person, shift)
/**
 * Takes the same decision as join but leaves the roster alone, so that a whole group can be tested
 * before the first is added. Somebody already working in the shift passes without checkFree.
 */
export const checkJoins = (world: World, person: Person, shift: Shift) => worksIn(world, person, shift) || checkFree(world, person, shift)

const lastsToTheEnd = ({ to, shift }: Binding) => to >= shift.end

/**
 * Counts just the shares of those who stay to the end of the shift, as whoever left early has
 * handed his on. The sum is rounded to tenths: 0.33 three times gives 0.99, then 9.9, then 10, and
 * passes; 0.5 and 0.4 give 9 and are refused. An empty machine passes, and so does a job that
 * isn't shared.
 */
function checkShares(job: Job, machine: Machine, bindings: Binding[]) {
  const sum = bindings.filter(lastsToTheEnd).reduce((total, { share }) => total + share, 0)
  if (job.isShared && bindings.length && Math.round(sum * 10) !== 10) refuse(`${machine.machineName}的系数总和必须等于1`)
}

/**
 * A row with neither flag set to 1 changes nothing; one with both takes the person away and adds
 * him anew.
 */
interface Row { machineId: string, jobNumber: string, machineProportion?: string | number, isAdd?: unknown, isDelete?: unknown }

/** Who is at a machine after some rows, which first take people away and then add others. */
function allocated({ world, user }: SignedInCall, machine: Machine, job: Job, shift: Shift, rows: Row[]): Binding[] {
  const removed = rows.filter(({ isDelete }) => Number(isDelete) === 1).map(({ jobNumber }) => staffMember(world, user, jobNumber))
  const added = rows.filter(({ isAdd }) => Number(isAdd) === 1).map(({ jobNumber, machineProportion }): Binding => {
    const share = job.isShared ? Number(machineProportion) : 1
    // Written as a negation so that a missing or unreadable share is refused too: it becomes NaN,
    // for which both comparisons are false.
    if (!(share > 0 && share <= 1)) refuse('系数必须在0-1之间')
    return { machine, job, shift, person: staffMember(world, user, jobNumber), share, from: shift.start, to: shift.end }
  })
  if (new Set(added.map(({ person }) => person)).size < added.length) refuse('同一人员不能重复分配')
  const stay = bindingsAtMachine(world, machine, job, shift).filter(({ person }) => !removed.includes(person))
  // Somebody added who is already there gets his new binding in place of the old. If A and B hold
  // 0.5 each, and the rows delete B, add A with 0.6 and C with 0.4, the result is A 0.6 and C 0.4.
  // The shares are therefore checked after the merge, not row by row.
  const all = [...stay.filter(({ person }) => !added.some(binding => binding.person === person)), ...added]
  checkShares(job, machine, all)
  return all
}

export default endpoints({
  'GET mesmultidata/shiftManagement/queryMachineAllocation': call => {
    const { process, shift, bindings } = allocationAsked(call)
    return machinesIn(call.world, call.user.factory, process.code).flatMap(machine => {
      const names = { ...machineNames(machine), ...shiftTimes(shift) }
      const there = bindings.filter(binding => binding.machine === machine)
      // A machine with two people gives two rows; one with nobody still gives a row, with just the
      // names and shift times.
      return there.length ? there.map(binding => ({ ...names, ...bindingRow(binding) })) : [names]
    })
  },

  'GET mesmultidata/shiftManagement/queryMyBoundMachine': ({ world, user, query: { planTime = '', jobNumber } }) => {
    const person = jobNumber === user.workCode ? user : staffMember(world, user, jobNumber)
    return bindingsOf(world, person, shiftOn(world, person, planTime.slice(0, 10)))
      .map(binding => ({ ...machineNames(binding.machine), ...bindingRow(binding) }))
  },

  'POST mesmultidata/shiftManagement/addMachineAllocation': call => {
    const { world, user, query, body } = call
    const job = jobBy(query.jobCatelog) ?? refuse('请选择工种')
    const shift = shiftNamed(world, query.planTime, query.shiftCodeName)
    checkOpen(world, shift)
    // The body may be one row or a list of them; rows without a machine are dropped.
    const rows: Row[] = [body].flat().filter(row => row?.machineId)
    // Rows are gathered by machine, since shares can be judged only over all changes to it. The
    // whole plan is made before anything is stored, so a refusal at the second machine leaves the
    // first as it was.
    const plan = [...new Set(rows.map(({ machineId }) => machineId))].map(machineId => {
      const machine =
        machines(world).find(machine => machine.machineId === machineId && machine.factory === user.factory) ?? refuse('没有该机台')
      return {
        machine,
        bindings: allocated(
          call,
          machine,
          job,
          shift,
          rows.filter(row => row.machineId === machineId),
        ),
      }
    })
    const staff = new Set(plan.flatMap(({ bindings }) => bindings.map(({ person }) => person)))
    // Everybody is tested before anybody is put on the roster; in a single loop, a refusal for the
    // last person would leave the earlier ones added.
    for (const person of staff) checkJoins(world, person, shift)
    for (const person of staff) join(world, person, shift)
    for (const { machine, bindings } of plan) bind(world, machine, job, shift, bindings)
  },

  'POST mesmultidata/shiftManagement/deleteMachineAllocationPerson': ({ world, user, body }) => {
    // Finds every binding before the first is removed, so one outdated id stops the whole request.
    const gone = [body].flat().map(id => bindingBy(world, id))
    for (const { person, shift } of gone) {
      staffMember(world, user, person.workCode)
      checkOpen(world, shift)
    }
    // The machine's list is read afresh for each removal, so that two people taken from one
    // machine both go. Person and start are compared together, because somebody may be bound twice
    // in a shift and his other stay must remain.
    for (const { machine, job, shift, person, from } of gone) {
      bind(world, machine, job, shift, bindingsAtMachine(world, machine, job, shift)
        .filter(other => other.person !== person || other.from.getTime() !== from.getTime()))
    }
  },

  // Who was at a machine when the same group last worked is there again, if all of them work in this shift.
  'GET mesmultidata/shiftManagement/queryCopyLastShiftMachineAllocation': call => {
    const { world, user } = call
    const { process, job, shift } = allocationAsked(call)
    checkOpen(world, shift)
    // Shift 30 of a group looks back to shift 27. People without a group work by day, and a day
    // covers two shift numbers, so they look back to 28.
    const last = shift.group ? shiftOf(world, shift.number - 3) : shiftOf(world, shift.number - 2, 'day')
    const before = bindingsIn(world, user.factory, process.code, job, last).filter(lastsToTheEnd)
    for (const machine of machinesIn(world, user.factory, process.code)) {
      const there = before.filter(binding => binding.machine === machine)
      // Copies a machine's people all together or not at all, since the shares of a part of them
      // would no longer add up. Start and end are set to those of the new shift.
      if (there.length && there.every(({ person }) => worksIn(world, person, shift)))
        bind(world, machine, job, shift, there.map(binding => ({ ...binding, shift, from: shift.start, to: shift.end })))
    }
  },
})
