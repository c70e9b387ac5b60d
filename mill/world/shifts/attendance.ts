import { addTime, DAY, writeDay, writeTime } from '../../clock'
import type { World } from '../../world'
import { processes } from '../machines/processes'
import { avatarOf, type Person, teamOf } from '../people/people'
import { isCorrected } from '../workflow/store'
import { generatePunches, type Punch } from './habits'
import { isWrong, nameOf } from './punches'
import { changeDuring, leaveIn, presenceIn, shiftOn } from './roster'
import type { Shift } from './shifts'
import { includesTime } from './timeSpans'

/**
 * The punches in a shift before leaves and corrections are considered. If a person joins or leaves while the shift runs,
 * the person punches at that moment, and no punch is expected for the other time.
 */
function rosteredPunches(world: World, person: Person, shift: Shift): Punch[] {
  const { assignedAt, leftAt } = changeDuring(world, person, shift)
  const drawn = generatePunches(world, person, shift)
  const isAbsent = drawn.every(({ state }) => state === '旷工')
  if (isAbsent && !assignedAt) return drawn
  return drawn.map((punch, place): Punch => {
    // Day workers come and go twice, before and after lunch.
    const [come, go] = [drawn[place - place % 2]!, drawn[place - place % 2 + 1]!]
    if ((assignedAt && assignedAt >= go.due) || (leftAt && leftAt <= come.due)) return { ...punch, at: undefined, state: '' }
    const changed = punch === come ? assignedAt && assignedAt > come.due && assignedAt : leftAt && leftAt < go.due && leftAt
    if (changed) return { ...punch, at: changed, state: '正常' }
    return isAbsent ? { ...punch, at: punch.due, state: '正常' } : punch
  })
}

/**
 * A person's punches in a shift. Punches that are still to come have no state, except for leaves that begin before
 * `leavesUntil`.
 */
export function punchesOf(world: World, person: Person, shift: Shift, leavesUntil = world.now()): Punch[] {
  const leaves = leaveIn(world, person, shift)
  return rosteredPunches(world, person, shift).map((punch): Punch => {
    const { way, due, at = due } = punch
    // The last moment of work counts for those who go. Going later than due doesn't reach into a leave that begins then.
    const moments = way === 'in' ? [due, at] : [due, at < due ? at : due].map(time => addTime(time, -1))
    const leave = leaves.find(span => moments.some(time => includesTime(span, time)))
    if (leave) return { ...punch, at: undefined, state: leave.from <= leavesUntil ? '请假' : '' }
    if (!punch.state) return punch
    if (world.now() < (punch.at ?? punch.due)) return { ...punch, at: undefined, state: '' }
    return punch.state !== '正常' && isCorrected(world, person, shift.day, punch) ? { ...punch, at: punch.due, state: '补卡' } : punch
  })
}

/**
 * The attendance on a day, as its punches show it. A single missing punch makes the whole day an absence (旷工), unless
 * it was corrected. A leave can lie between the punches, if it was approved after the start of the shift.
 */
function resultOf(punches: readonly Punch[], hasWorked: boolean, hasLeave: boolean) {
  const states = new Set([...punches.map(({ state }) => state), ...hasLeave ? ['请假'] : []])
  if (states.has('旷工') || states.has('未打卡')) return '旷工'
  const results = ['迟到', '早退', '请假'].filter(state => states.has(state))
  return [...hasWorked && results.join() === '请假' ? ['正常'] : [], ...results].join('-') || '正常'
}

/** Whether the attendance on a day includes a state. A day can have several states, such as "迟到-早退". */
export const includesState = (status: string, state: string) => status.split('-').includes(state)

const timeOf = ({ at }: Punch) => at ? writeTime(at) : ''

/** A person's attendance on a day, as far as it is known now. */
export function attendanceOf(world: World, person: Person, day: string) {
  const shift = shiftOn(world, person, day)
  const row = {
    planTime: day,
    workCode: person.workCode,
    lastName: person.name,
    avatar: avatarOf(person),
    jobTitleName: person.post.name,
    processName: processes.find(({ code }) => code === person.post.process)?.name ?? '',
    deptCode: person.factory.factoryCode,
    factory: person.factory.factoryName,
    shiftCodeName: person.group ? '运转班' : '常白班',
    shiftCode: shift?.name ?? '休息',
  }
  if (!shift) return { ...row, kqStatus: '未排班', status: '' }

  const punches = punchesOf(world, person, shift)
  const presence = presenceIn(world, person, shift)
  const hasWorked = presence.some(({ from }) => from <= world.now())
  const hasLeave = leaveIn(world, person, shift).some(({ from }) => from <= world.now())
  const status = world.now() >= shift.start ? resultOf(punches, hasWorked, hasLeave) : ''
  // Whoever is late isn't counted as present before coming.
  const lastDue = punches.findLast(({ way, due }) => way === 'in' && due <= world.now())
  const isAwaited = lastDue?.state === '' && presence.some(span => includesTime(span, world.now()))
  return { ...row, status, kqStatus: isAwaited ? '未打卡' : status || '正常', ...shift.group ? wholeShift(punches) : halfDays(punches) }
}

/** The attendance of a leader's team on a day. The default is today. */
export const teamOn = (world: World, leader: Person, day = writeDay(world.now())) =>
  teamOf(world, leader).map(person => attendanceOf(world, person, day.slice(0, 10)))

const wholeShift = ([come, go]: readonly Punch[]) =>
  ({ officeTime: timeOf(come!), late: come!.state, quittingTime: timeOf(go!), early: go!.state })

const halfDays = ([come, toLunch, fromLunch, go]: readonly Punch[]) => ({
  morningOfficeTime: timeOf(come!), morningLate: come!.state,
  morningQuittingTime: timeOf(toLunch!), morningEarly: toLunch!.state,
  afternoonOfficeTime: timeOf(fromLunch!), afternoonLate: fromLunch!.state,
  afternoonQuittingTime: timeOf(go!), afternoonEarly: go!.state,
})

/** The wrong punches in a person's shifts of today and yesterday. Requests for a correction refer to a punch by its `name`. */
export function wrongPunches(world: World, person: Person) {
  const days = [0, 1].map(back => writeDay(addTime(world.now(), -back * DAY)))
  return days.flatMap(day => {
    const shift = shiftOn(world, person, day)
    return shift ? punchesOf(world, person, shift).filter(isWrong).map(punch => ({ name: nameOf(day, punch), shift, punch })) : []
  })
}
