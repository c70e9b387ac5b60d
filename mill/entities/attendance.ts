/*
 * Makes up the clockings of a person for one day from the roster, leaves and random draws.
 * `attendanceOf` first settles one result for the day, then `punch` turns it into times and
 * states: two for people in a group, four for those without. Clockings whose time hasn't come stay
 * empty, so the row fills up as the world's clock moves on.
 */
import { HOUR, writeTime } from '../clock'
import type { Random } from '../random'
import type { World } from '../world'
import { isOnLeave } from './leaves'
import { avatarOf, type Person } from './people'
import { processes } from './processes'
import { shiftOn } from './roster'
import { dayHours } from './shifts'

export type Result = '正常' | '迟到' | '早退' | '请假' | '旷工'

/** One clocking in or out; without state while its time hasn't come. */
interface Punch { time: string; state: string }

/**
 * One draw decides among all results: below 0.03 late, then 0.015 for leaving early, 0.01 for
 * absence, and the rest is normal. A draw of 0.04 gives '早退'.
 */
const drawResult = (chance: Random): Result => {
  const draw = chance.next()
  return draw < 0.03 ? '迟到' : draw < 0.045 ? '早退' : draw < 0.055 ? '旷工' : '正常'
}

/**
 * The time lies 2 to 25 minutes off the due one. `late` is true for coming late and for a normal
 * leaving, false for coming normally and for leaving early. With 10 minutes drawn and 20:00 due, a
 * normal leaving is at 20:10, an early one at 19:50.
 */
function punch(world: World, chance: Random, due: Date, way: 'in' | 'out', result: Result): Punch {
  const seconds = chance.whole(2 * 60, 25 * 60)
  const isAway = result === '请假' || result === '旷工'
  const wrong = result === (way === 'in' ? '迟到' : '早退')
  const late = (way === 'in') === wrong
  const at = isAway ? due : new Date(due.getTime() + (late ? 1 : -1) * seconds * 1000)
  if (world.now() < at) return { time: '', state: '' }
  return isAway ? { time: '', state: result } : { time: writeTime(at), state: wrong ? result : '正常' }
}

/** A person's clockings on a day, as far as it has come. */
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
  // Without a shift there is nothing to clock, so the row has no times. The functions below rely
  // on this return when they use `shift!`.
  if (!shift) return { ...row, kqStatus: '未排班', status: '' }

  const chance = world.random(`attendance ${person.workCode} ${day}`)
  // The result is drawn even if a leave replaces it, so the draws that follow keep their places in
  // the sequence.
  const drawn = drawResult(chance)
  const result = isOnLeave(world, person, day) ? '请假' : drawn
  const punches = person.group ? wholeShift() : halfDays()
  const begun = world.now() >= shift.start
  // Who will leave early hasn't done so yet.
  const status = !begun ? '' : result === '早退' && !Object.values(punches).includes(result) ? '正常' : result
  // Before the shift begins, the day reads as not scheduled, though the row already names the
  // shift.
  return { ...row, status, kqStatus: begun ? status : '未排班', ...punches }

  function wholeShift() {
    const [come, go] = [punch(world, chance, shift!.start, 'in', result), punch(world, chance, shift!.end, 'out', result)]
    return { officeTime: come.time, late: come.state, quittingTime: go.time, early: go.state }
  }

  // The due times are offsets in hours from the start of the shift. Leave and absence cover all
  // four clockings, while lateness and leaving early touch just the first or the last.
  function halfDays() {
    const at = (hours: number, way: 'in' | 'out', outcome: Result) =>
      punch(world, chance, new Date(shift!.start.getTime() + hours * HOUR), way, outcome)
    // Who comes late does so in the morning, who leaves early in the evening.
    const atLunch = result === '请假' || result === '旷工' ? result : '正常'
    const come = at(dayHours.come, 'in', result)
    const toLunch = at(dayHours.toLunch, 'out', atLunch)
    const fromLunch = at(dayHours.fromLunch, 'in', atLunch)
    const go = at(dayHours.go, 'out', result)
    return {
      morningOfficeTime: come.time, morningLate: come.state,
      morningQuittingTime: toLunch.time, morningEarly: toLunch.state,
      afternoonOfficeTime: fromLunch.time, afternoonLate: fromLunch.state,
      afternoonQuittingTime: go.time, afternoonEarly: go.state,
    }
  }
}
