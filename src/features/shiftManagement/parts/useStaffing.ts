import { formatMachineNumbers, momentOf, useAppFacade } from '@/core'
import type { Load } from '@/kit'
import { now } from '@/platform'
import { field, listText, t } from '@/texts'
import { allocate, freeMachines, getAllocation, getDaysOf, getReplacements, type AllocationContext } from '../api'
import {
  allocationRows, findUnposted, firstShare, isStaffedWith, mostPeople, tellStaffing, tellUnposted, toMachines,
  type AllocationMachine, type SharedMachines, type Staffing,
} from '../model/allocation'
import { byDate, clockOf, isScheduled } from '../model/days'
import { effectOf } from '../model/effect'
import { codeOfProcess, type Side } from '../model/leaders'
import type { StaffMember } from '../model/people'
import { leavesEarly, stateOfShift } from '../model/times'
import { assignShares } from '../routes'
import { useShiftAction } from './useShiftAction'

type Shares = Record<string, string> | undefined

/** The people whom the leader has seen, with their shift. It is the one that changes, even if the page shows another by then. */
export interface SeenStaffing extends Staffing {
  context: AllocationContext
}

export const numbersOf = (machines: readonly AllocationMachine[]) =>
  formatMachineNumbers(machines.map(({ number, name }) => number || name))
/** The title of the choice of people for these machines. */
export const titleOf = (machines: readonly AllocationMachine[]) => t('staffing.assignTo', { machines: numbersOf(machines) })

const bindingsAt = (machines: readonly AllocationMachine[]) => machines.flatMap(({ staff }) => staff.filter(({ itemId }) => itemId))

/** Changes the people at machines: `reset` takes everybody away, `assign` puts others there. `done` follows each change. */
export function useStaffing(side: Side, staff: Load<readonly StaffMember[]>, done: () => unknown) {
  const { confirm, invokeTo, protect, showToast } = useAppFacade()

  async function getStaffing({ machines, context }: SeenStaffing): Promise<SeenStaffing> {
    const all = toMachines(await getAllocation(context))
    return { machines: all.filter(({ machineId }) => machines.some(machine => machine.machineId === machineId)), all, context }
  }

  /** Whether each of the machines is now as it should be. An empty list tells nothing about them. */
  async function isEach(seen: SeenStaffing, isRight: (machine: AllocationMachine) => boolean) {
    const { machines } = await getStaffing(seen)
    return machines.length > 0 && machines.every(isRight)
  }

  /** Also tells which of the selected people have lost their shift in the meantime. */
  async function getStaffingFor(seen: SeenStaffing, chosen: readonly StaffMember[]): Promise<SeenStaffing> {
    const present = await getStaffing(seen)
    const { planTime } = seen.context
    const unposted = findUnposted(seen, present, chosen).map(({ workCode }) => workCode)
    const days = await Promise.all(unposted.map(workCode => getDaysOf(workCode, planTime.slice(0, 7))))
    return { ...present, cancelled: unposted.filter((_, place) => !isScheduled(byDate(days[place]!)[planTime])) }
  }

  /** The shift of the machines, with its times. Some back ends name them only in the rows of the machines. */
  const shiftOf = ({ machines }: Staffing) => machines[0]?.first ?? {}

  const free = useShiftAction(
    ({ machines }: SeenStaffing) => {
      const bindings = bindingsAt(machines)
      return freeMachines(bindings.flatMap(({ itemId }) => itemId || []), bindings[0]?.dataType)
    },
    {
      changed: 'machines',
      shiftOf,
      question(effect, { machines }) {
        const people = new Set(machines.flatMap(({ staff }) => staff.map(({ userName = '' }) => userName)))
        return [
          field(t('machine'), numbersOf(machines)),
          field(t('shift_module.staff'), listText([...people])),
          t('staffing.resetQuestion'),
          effect,
        ].filter(Boolean).join('\n')
      },
      basedOn: {
        read: getStaffing,
        refuse: (_, { machines }) => bindingsAt(machines).length ? undefined : t('staffing.nobodyThere'),
        tell: tellStaffing,
      },
      arrived: seen => isEach(seen, ({ staff }) => !staff.length),
      success: t('staffing.resetDone'),
      after: done,
    },
  )

  /** The shares that the user has entered but not saved yet, such as while looking at a colleague's change. */
  let entered: Shares

  const isOver = (seen: Staffing) => stateOfShift(shiftOf(seen)) === 'over'
  /** Whether the shift was over when the leader began to choose people, and the leader confirmed to change it. */
  let wasOver = false
  const getQuestion = (seen: Staffing) => `${titleOf(seen.machines)}\n${effectOf(shiftOf(seen), 'people')}`

  /**
   * Returns the people who are to take over these machines later in the shift, with the time: "李明 18:20". An allocation
   * undoes such a replacement. Empty if there is none, or if the replacements can't be loaded.
   */
  async function findSuccessors({ machines, context: { planTime, shiftGroupName } }: SeenStaffing) {
    const leavers = machines.flatMap(({ staff }) => staff.filter(leavesEarly))
    const workCodes = [...new Set(leavers.map(({ jobNumber = '' }) => jobNumber))]
    const records = await Promise.all(workCodes.map(employeeNum =>
      getReplacements({ employeeNum, planTime, shiftGroup: shiftGroupName }).catch(() => [])))
    const planned = records.flat().filter(({ employeeName, replacementStartTime }) =>
      leavers.some(({ userName }) => userName === employeeName) && momentOf(replacementStartTime) > now())
    return listText(planned.map(({ replacementEmployeeName, replacementStartTime }) =>
      `${replacementEmployeeName} ${clockOf(replacementStartTime)}`))
  }

  const put = useShiftAction(async (seen: SeenStaffing, chosen: StaffMember[], shares: Shares) => {
    // The list of machines is empty if another day has begun while the user was choosing people.
    if (!seen.machines.length) throw new Error(t('staffing.machinesMissing'))
    const { planTime, shiftCodeName, shiftGroupName, entryType, jobCatelog } = seen.context
    const shift = { shiftCodeName, shiftGroupsName: shiftGroupName }
    const changed = allocationRows({ ...seen, chosen, staff: staff.data, shares, shift, jobCatelog })
    return allocate({ planTime, shiftCodeName, entryType, jobCatelog }, changed)
  }, {
    changed: 'people',
    shiftOf,
    async question(_, seen) {
      if (isOver(seen)) return wasOver ? undefined : getQuestion(seen)
      const successors = await findSuccessors(seen)
      return successors && field(t('staffing.undoesReplacements'), successors)
    },
    basedOn: {
      read: getStaffingFor,
      tell: (before, present, [, chosen]) =>
        [tellStaffing(before, present), tellUnposted(before, present, chosen)].filter(Boolean).join('\n'),
    },
    arrived: (seen, chosen, shares) => isEach(seen, machine => isStaffedWith(machine, chosen, shares)),
    success: t('staffing.assigned'),
    after() {
      entered = undefined
      return done()
    },
  })

  async function askShares({ machines, context }: SeenStaffing, chosen: StaffMember[]) {
    const isForThem = chosen.length === Object.keys(entered ?? {}).length && chosen.every(({ workCode }) => entered?.[workCode])
    const shared: SharedMachines = {
      process: codeOfProcess(context.workProcedures),
      shiftGroupName: context.shiftGroupName,
      machineList: machines.map(({ machineId, number, name }) => ({ machineId, machineNo: number, machineName: name })),
      staffList: chosen.map(({ workCode, name, jobTypeName }) => ({
        jobNumber: workCode, name, jobTypeName, coefficient: isForThem ? entered![workCode] : firstShare(chosen.length),
      })),
    }
    entered = (await invokeTo(assignShares, {}, shared)).coefficientMap
    return entered
  }

  return {
    get isResetting() { return free.busy },
    get isAssigning() { return put.busy },
    reset: (seen: SeenStaffing) => bindingsAt(seen.machines).length ? free(seen) : showToast(t('staffing.nobodyThere')),
    /** Calls `choose`, which lets the leader choose people. Asks before if the shift is over. */
    begin: (seen: SeenStaffing, choose: () => void) => protect(async () => {
      wasOver = isOver(seen)
      if (wasOver) await confirm(getQuestion(seen))
      choose()
    }),
    assign(seen: SeenStaffing, chosen: StaffMember[]) {
      if (!side.hasShares) return put(seen, chosen, undefined)
      if (chosen.length > mostPeople) return showToast(t('staffing.tooMany'))
      return protect(async () => put(seen, chosen, chosen.length === 1 ? { [chosen[0]!.workCode]: '1' } : await askShares(seen, chosen)))
    },
  }
}
