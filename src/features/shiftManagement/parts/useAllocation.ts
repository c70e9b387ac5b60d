/*
 * Links the choices of day, shift, process and job, and combines them into the context for
 * requests about machines and people. The day decides which shifts are requested, and the mode
 * which of them remain. The process narrows down the jobs by way of its label. As all of this is
 * computed, a new choice at the start of the chain carries through to the context.
 */
import { computed } from 'vue'
import { useAppFacade } from '@/core'
import { nameOfProcess, useTabs, useDict, useLoad, usePeriod, type DictItem, type Load } from '@/kit'
import { getOfferedShifts, type AllocationContext } from '../api'
import { clockOf, keyOfOffered, shiftNameOf, timesOfOffered } from '../model/days'
import { isOfMode, leaderOf, normalizeLabel, type Side } from '../model/leaders'
import type { StaffMember } from '../model/people'

export type Allocation = ReturnType<typeof useAllocation>

const entriesOf = (items: readonly DictItem[]) => items.map(({ value, label }) => ({ value, label: nameOfProcess({ label }) }))

/** In production, keeps only the jobs for which the leader has people, since the back end refuses all others. */
function withPeople(jobs: readonly DictItem[], { hasShares }: Side, staff: readonly StaffMember[]) {
  // Compares the job's value in the dictionary with `roleEnName`. If no job matches, such as while
  // the staff is still empty, all jobs stay, so the choice isn't left blank.
  const staffed = jobs.filter(({ value }) => staff.some(({ roleEnName }) => roleEnName === value))
  return hasShares && staffed.length ? staffed : jobs
}

/** The choice of day, shift, process and job, with the machines and people that belong to it. */
export function useAllocation(side: Side, mode: string, staff: Load<readonly StaffMember[]>, firstDay?: string) {
  const { sessionInfo } = useAppFacade()
  // The user is read once and must exist at this point. The leader's data and the rules below
  // don't follow a later change of the session.
  const user = sessionInfo.value!
  const leader = leaderOf(user)

  const day = usePeriod('day', { asked: firstDay, back: 30, ahead: 31, stays: true })

  const processNames = useDict('process_type')
  const processes = computed(() => side.processesOf(user, processNames.data))
  const process = useTabs(() => entriesOf(processes.value), {
    initial: () => processes.value.find(({ label }) => normalizeLabel(label) === side.firstProcess(user))?.value,
    source: processNames,
  })
  // The rules of the side work with names, not with the values of the dictionary. While no process
  // is found, the empty label makes production offer the jobs of all the leader's processes.
  const processLabel = computed(() => processes.value.find(({ value }) => value === process.selected)?.label ?? '')

  const jobNames = useDict('Job_Classification')
  const job = useTabs(() => entriesOf(withPeople(side.jobsOf(user, jobNames.data, processLabel.value, mode), side, staff.data)), {
    initial: () => side.firstJob,
    source: jobNames,
  })

  const shiftsAsked = (planTime: string) => ({
    planTime,
    deptCode: leader.deptCode,
    jobTypeName: leader.leaderJobTypeName,
    jobNumber: side.asksForOwnShifts(user) ? leader.leaderJobNum : undefined,
  })
  const offered = useLoad({ key: () => day.selected && shiftsAsked(day.selected), load: getOfferedShifts, empty: [] })
  // A shift with the code "1" is tested by its group's name: "甲" stays in the mode "yz" and drops
  // out in "kc".
  const shifts = computed(() => offered.data.filter(one => isOfMode(mode, shiftNameOf(one))))
  const shift = useTabs(() => shifts.value.map(one => ({
    value: keyOfOffered(one),
    label: `${one.shiftGroupsName ?? ''} ${clockOf(one.planStartTimeX)}-${clockOf(one.planEndTimeX)}`.trim(),
  })), { source: offered, stays: true })
  // The key contains the start and end of the shift, so a selection made for another day usually
  // matches nothing here. The context is then undefined until a shift of this day is selected.
  const chosenShift = computed(() => shifts.value.find(one => keyOfOffered(one) === shift.selected))

  /** Undefined until the day, shift, process and job are chosen. */
  const context = computed((): AllocationContext | undefined => {
    if (!day.selected || !processLabel.value || !job.selected || !chosenShift.value) return undefined
    return {
      times: timesOfOffered(chosenShift.value),
      shiftCodeName: chosenShift.value.shiftCodeName ?? '',
      planTime: day.selected,
      deptCode: leader.deptCode,
      shiftGroupName: chosenShift.value.shiftGroupsName ?? '',
      workProcedures: processLabel.value,
      leaderJobNum: leader.leaderJobNum,
      leaderJobTypeName: leader.leaderJobTypeName,
      jobCatelog: job.selected,
      entryType: side.entryType(mode),
    }
  })

  return {
    day,
    process,
    job,
    shift,
    /** Returns the parameters of the request for the leader's shifts on a day. */
    shiftsAsked,
    /** Whether the leader has no shift to choose on this day. */
    get hasNoShift() { return offered.state === 'ready' && !shifts.value.length },
    // A getter, so that each read gives the present value. Destructuring the returned object would
    // freeze the context as it was at that moment.
    get context() { return context.value },
  }
}
