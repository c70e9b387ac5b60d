/*
 * Hands the machines of somebody who leaves during a shift to a successor, and keeps a record of
 * it. The first answer gives one row for each person bound in a shift, with the ids of his
 * bindings; saving takes such ids back, checks them, rewrites the bindings machine by machine and
 * then adds the record. The last answer reads the records. The bindings are held elsewhere, and
 * only the records live here.
 */
import { readTime, writeDay, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { bind, bindingsAtMachine, type Binding } from './bindings'
import { allocationAsked, bindingBy, bindingRow, checkJoins, itemId, join, machineNames, shiftTimes } from './machineAllocation'
import type { Machine } from './machines'
import type { Person } from './people'
import { checkOpen } from './roster'
import { endOfWork, groupName, type Shift } from './shifts'
import { staffMember } from './staffShifts'

/** Somebody who left his machines in the middle of a shift, and who took them over. */
interface Replacement {
  id: string
  recorded: Date
  leaver: Person
  successor: Person
  shift: Shift
  /**
   * When the first of the bindings handed over began.
   */
  from: Date
  /**
   * When the leaver stopped and the successor began; the record has no gap between the two.
   */
  moment: Date
  /** How much of his work the leaver has done, as his leader sees it. */
  coefficient: number
  /**
   * One entry for each binding handed over, so a machine bound for two jobs stands here twice.
   */
  machines: Machine[]
}

const replacements = defineEntity('replacements', (): Replacement[] => [])

/**
 * Finds a person on either side of a replacement, so the leaver and the successor both count as
 * having one. The day is the one on which the shift began, even if the handover came after
 * midnight.
 */
const replacementsOf = (world: World, person: Person, day: string, group: unknown) =>
  replacements(world).filter(
    ({ leaver, successor, shift }) => [leaver, successor].includes(person) && writeDay(shift.start) === day && groupName(shift) === group,
  )

/**
 * Several bindings can name the same machine; the set leaves each name once.
 */
const listOf = (bindings: Binding[], field: 'machineNo' | 'machineCode' | 'machineName') =>
  [...new Set(bindings.map(({ machine }) => machineNames(machine)[field]))].join(',')

export default endpoints({
  'GET mesmultidata/shiftManagement/queryMachineAllocationSwapResult': call => {
    const { shift, bindings } = allocationAsked(call)
    // Each person here comes from the bindings, so he has at least one of his own and own[0]
    // exists.
    return [...new Set(bindings.map(({ person }) => person))].map(person => {
      const own = bindings.filter(binding => binding.person === person)
      return {
        ...shiftTimes(shift),
        ...bindingRow(own[0]!),
        appWorkProceduresRemark: call.query.workProcedures,
        jobCatelog: call.query.jobCatelog,
        machineNoList: listOf(own, 'machineNo'),
        machineCodeList: listOf(own, 'machineCode'),
        machineNameList: listOf(own, 'machineName'),
        itemIds: own.map(itemId).join(','),
        hasSwap: replacementsOf(call.world, person, writeDay(shift.start), groupName(shift)).length > 0,
      }
    })
  },

  'POST mesmultidata/shiftManagement/addMachineAllocationSwap': ({ world, user, body }) => {
    const bindings = String(body.itemIds ?? '').split(',').map(id => bindingBy(world, id))
    const { person: leaver, shift, from } = bindings[0]!
    const successor = staffMember(world, user, body.swapJobNumber)
    const moment = readTime(String(body.actualStartTime).slice(0, 19))
    staffMember(world, user, leaver.workCode)
    checkOpen(world, shift)
    // The leaver, the shift and the start were read from the first binding alone, so the others
    // must agree with it.
    if (bindings.some(binding => binding.person !== leaver || binding.shift.number !== shift.number)) refuse('请求参数无效')
    // A binding that ends before its shift has been cut short already, and cannot be handed over
    // again.
    if (bindings.some(({ to }) => to < shift.end)) refuse(`${leaver.name}已离岗`)
    if (successor === leaver) refuse('替岗人员不能是本人')
    if (bindings.some(binding => moment < binding.from) || moment > endOfWork(shift)) refuse('离岗时间不在班次内')
    checkJoins(world, successor, shift)

    // The writing starts here. The checks stand above so that a refusal leaves roster and bindings
    // as they were.
    join(world, successor, shift)
    for (const old of bindings) {
      // Everybody at this machine for this job, not the leaver alone: bind is given the full list,
      // and the others go into it unchanged.
      const there = bindingsAtMachine(world, old.machine, old.job, shift)
      // where nothing is shared, who is at the machine already has all of it
      const takesOver = old.job.isShared || !there.some(({ person, to }) => person === successor && to >= shift.end)
      // Splits the old binding at the moment of leaving. One from 08:00 to 20:00, left at 14:00,
      // becomes the leaver's until 14:00 and the successor's from 14:00 to 20:00. If the successor
      // takes nothing over, only the shortened one remains.
      bind(
        world,
        old.machine,
        old.job,
        shift,
        there.flatMap(binding =>
          itemId(binding) === itemId(old)
            ? [{ ...old, to: moment }, ...(takesOver ? [{ ...old, person: successor, from: moment }] : [])]
            : [binding],
        ),
      )
    }
    // Ids count up from the length of the list, so they stay unique only as long as no record is
    // taken out.
    const all = replacements(world)
    // A share that is missing, zero or no number counts as the whole.
    const coefficient = Number(body.machineProportion) || 1
    all.push({
      id: String(all.length + 1),
      recorded: world.now(),
      leaver,
      successor,
      shift,
      from,
      moment,
      coefficient,
      machines: bindings.map(({ machine }) => machine),
    })
  },

  'GET mesmultidata/shiftManagement/queryTemporaryReplacementRecord': ({ world, user, query }) =>
    replacementsOf(world, staffMember(world, user, query.employeeNum), query.planTime ?? '', query.shiftGroup)
      .map(({ id, recorded, leaver, successor, shift, from, moment, coefficient, machines }) => ({
        id,
        createTime: writeTime(recorded),
        recordDate: writeDay(shift.start),
        process: `${machines[0]!.process.name}工序`,
        shift: shift.name,
        employeeName: leaver.name,
        onDutyStartTime: writeTime(from),
        onDutyEndTime: writeTime(moment),
        onPostCoefficient: coefficient,
        replacementEmployeeName: successor.name,
        replacementStartTime: writeTime(moment),
        replacementEndTime: writeTime(endOfWork(shift)),
        machineCount: machines.length,
        machineNumberList: machines.map(machine => machineNames(machine).machineNo).join(','),
      })),
})
