/*
 * Shows the signed-in user's team: rewards and punishments for a month, and a row for each person
 * with the shift, machines and output of a day. Both staff lists come from `staff`, which settles
 * the day once and has `staffRow` build the rows. The leader's list also counts those rows by
 * process.
 */
import { latestFirst, readTime } from '../clock'
import { isOperator } from '../data/jobs'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { plateOf } from '../world/machines/machines'
import { allProcesses } from '../world/machines/processes'
import { kgOf, runsOf } from '../world/output/operators'
import { rewardsOf } from '../world/pay/rewards'
import { avatarOf, departmentName, type Person, teamOf } from '../world/people/people'
import { isAway, shiftOn } from '../world/shifts/roster'
import { shiftAt } from '../world/shifts/shifts'
import { tendedIn } from '../world/tending/bindings'

/**
 * The day that the request asks for. Midnight stands for the day that begins then. For any other time it is the day
 * on which the shift at that time began.
 */
const requestedDay = (world: World, time: string | undefined) =>
  time?.endsWith(' 00:00:00') ? time.slice(0, 10) : shiftAt(world, readTime(time)).day

/**
 * Undefined if the post's process isn't in `allProcesses`; `staffRow` then shows an empty process
 * name.
 */
const processOf = ({ post }: Person) => allProcesses.find(({ code }) => code === post.process)

function staffRow(world: World, person: Person, day: string) {
  const shift = shiftOn(world, person, day)
  // Without a shift the person has the day off, which must be tested first because `isAway` and
  // `shift.name` need a shift. People on leave still have one, so the output of operators is
  // worked out for them as well.
  return {
    avatar: avatarOf(person),
    workCode: person.workCode,
    name: person.name,
    phone: person.phone,
    dept: departmentName(person),
    post: person.post.name,
    jobTypeName: person.post.name,
    machines: tendedIn(world, person, shift).map(({ machine }) => plateOf(machine)),
    output: shift && isOperator(person) ? kgOf(runsOf(world, person, shift)) : undefined,
    factoryName: person.factory.factoryName,
    shiftCode: !shift ? '休息' : isAway(world, person, shift) ? '请假' : shift.name,
    processCode: person.post.process,
    processName: processOf(person)?.name ?? '',
    schedule: day,
  }
}

const staff = ({ world, user, query }: SignedInCall) => {
  const day = requestedDay(world, query.workStartTime)
  return teamOf(world, user).map(person => staffRow(world, person, day))
}

/**
 * Rewards are sorted before they become rows, since the rows no longer hold the shift's start. The
 * sign of the amount picks the column: -50 gives a reward of 0 and a punishment of -50.
 */
export default endpoints({
  'GET mesmultidata/income/{jobType}/subordinate/reward': ({ world, user, query: { yearMonth = '' } }) =>
    teamOf(world, user).flatMap(person => rewardsOf(world, person, yearMonth))
      .sort(latestFirst(({ shift }) => shift.start))
      .map(({ person, shift, amount, reason }) => ({
        avatar: avatarOf(person),
        workDate: shift.day,
        name: person.name,
        workCode: person.workCode,
        jobTypeName: person.post.name,
        reward: Math.max(amount, 0),
        punishment: Math.min(amount, 0),
        reason,
      })),

  'GET mesmultidata/organization/{jobType}/subordinate/list': staff,

  'GET mesmultidata/organization/{jobType}/leaderSubordinate/list': call => {
    const subordinateList = staff(call)
    // `processName` holds the code and `processDesc` the readable name. Someone whose process
    // isn't in `allProcesses` is listed but not counted, so the counts can add up to less than the
    // list.
    const counts = allProcesses.map(({ code, name }) =>
      ({ processName: code, processDesc: `${name}工序`, num: subordinateList.filter(({ processCode }) => processCode === code).length }))
    // Processes without people are left out: three spinners and two winders give two entries, 3
    // and 2.
    return { subordinateList, subordinateCounts: counts.filter(({ num }) => num > 0) }
  },
})
