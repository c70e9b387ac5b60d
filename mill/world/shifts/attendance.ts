import { HOUR, writeDay, writeTime } from '../../clock'
import type { World } from '../../world'
import { processes } from '../machines/processes'
import { avatarOf, type Person } from '../people/people'
import { isCorrected } from '../workflow/punchCorrections'
import { generatePunches, type Punch } from './habits'
import { leaveOn } from './leaves'
import { isWrong, nameOf } from './punches'
import { changeDuring, shiftOn } from './roster'
import { endOfWork, type Shift } from './shifts'

/**
 * The punches in a shift before leaves and corrections are considered. If a leader assigned or removed the shift
 * while it ran, the person punches at that moment, and no punch is expected for the time without the shift.
 */
function rosteredPunches(world: World, person: Person, shift: Shift, day: string): Punch[] {
  const { assignedAt, removedAt } = changeDuring(world, person, day)
  const drawn = generatePunches(world, person, shift)
  if (assignedAt && assignedAt >= endOfWork(shift)) return drawn.map(punch => ({ ...punch, at: undefined, state: '未打卡' }))
  const [first, last] = [drawn.findLastIndex(({ way, due }) => way === 'in' && assignedAt && due < assignedAt),
    drawn.findIndex(({ way, due }) => way === 'out' && removedAt && due > removedAt)]
  return drawn.map((punch, place): Punch => {
    if (place === first) return { ...punch, due: assignedAt!, at: assignedAt, state: '正常' }
    if (place === last) return { ...punch, due: removedAt!, at: removedAt, state: '正常' }
    return place < first || (last >= 0 && place > last) ? { ...punch, at: undefined, state: '' } : punch
  })
}

/** A person's punches in a shift. Punches that are still to come have no state. */
export function punchesOf(world: World, person: Person, shift: Shift, day: string): Punch[] {
  const leave = leaveOn(world, person, day)
  return rosteredPunches(world, person, shift, day).map((punch): Punch => {
    if (!punch.state) return punch
    if (world.now() < (leave[punch.half] ? punch.due : punch.at ?? punch.due)) return { ...punch, at: undefined, state: '' }
    if (leave[punch.half]) return { ...punch, at: undefined, state: '请假' }
    return punch.state !== '正常' && isCorrected(world, person, day, punch) ? { ...punch, at: punch.due, state: '补卡' } : punch
  })
}

/**
 * The attendance on a day, as its punches show it. A single missing punch makes the whole day an absence (旷工), unless
 * it was corrected.
 */
function resultOf(punches: readonly Punch[]) {
  const states = new Set(punches.map(({ state }) => state))
  if (states.has('旷工') || states.has('未打卡')) return '旷工'
  const results = ['迟到', '早退', '请假'].filter(state => states.has(state))
  // Whether the person was on leave for one half of the day and present in the other.
  const wasThere = results.join() === '请假' && punches.some(({ state }) => state && state !== '请假')
  return [...wasThere ? ['正常'] : [], ...results].join('-') || '正常'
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

  const punches = punchesOf(world, person, shift, day)
  const status = world.now() >= shift.start ? resultOf(punches) : ''
  return { ...row, status, kqStatus: status || '未排班', ...shift.group ? wholeShift(punches) : halfDays(punches) }
}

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
  const days = [0, 1].map(back => writeDay(new Date(world.now().getTime() - back * 24 * HOUR)))
  return days.flatMap(day => {
    const shift = shiftOn(world, person, day)
    return shift ? punchesOf(world, person, shift, day).filter(isWrong).map(punch => ({ name: nameOf(day, punch), shift, punch })) : []
  })
}
