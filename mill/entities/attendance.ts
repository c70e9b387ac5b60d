import { HOUR, readTime, writeDay, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import type { Random } from '../random'
import type { World } from '../world'
import { avatarOf, personBy, teamOf, type Person } from './people'
import { processes } from './processes'
import { shiftAt, type Shift } from './shifts'

type Result = '正常' | '迟到' | '早退' | '请假' | '旷工'

/** One clocking in or out; without state while its time hasn't come. */
interface Punch { time: string; state: string }

/** When day workers clock in and out, in hours from the start of their day. */
const dayHours = { come: 0, toLunch: 4, fromLunch: 5.5, go: 9.5 }

const drawResult = (chance: Random): Result => {
  const draw = chance.next()
  return draw < 0.03 ? '迟到' : draw < 0.045 ? '早退' : draw < 0.065 ? '请假' : draw < 0.075 ? '旷工' : '正常'
}

function punch(world: World, chance: Random, due: Date, way: 'in' | 'out', result: Result): Punch {
  const seconds = chance.whole(2 * 60, 25 * 60)
  const isAway = result === '请假' || result === '旷工'
  const wrong = result === (way === 'in' ? '迟到' : '早退')
  const late = (way === 'in') === wrong
  const at = isAway ? due : new Date(due.getTime() + (late ? 1 : -1) * seconds * 1000)
  if (world.now() < at) return { time: '', state: '' }
  return isAway ? { time: '', state: result } : { time: writeTime(at), state: wrong ? result : '正常' }
}

/** On which shift a person works on a day; none on a day of rest. */
function shiftOn(world: World, { post, group }: Person, day: string): Shift | undefined {
  const morning = readTime(`${day} 10:00:00`)
  if (post.shift === 'day') return shiftAt(world, morning, 'day')
  return [morning, readTime(`${day} 22:00:00`)].map(time => shiftAt(world, time)).find(shift => shift.group === group)
}

/** A person's clockings on a day, as far as it has come. */
function attendanceOf(world: World, person: Person, day: string) {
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

  const chance = world.random(`attendance ${person.workCode} ${day}`)
  const result = drawResult(chance)
  const punches = person.group ? wholeShift() : halfDays()
  const begun = world.now() >= shift.start
  // Who will leave early hasn't done so yet.
  const status = !begun ? '' : result === '早退' && !Object.values(punches).includes(result) ? '正常' : result
  return { ...row, status, kqStatus: begun ? status : '未排班', ...punches }

  function wholeShift() {
    const [come, go] = [punch(world, chance, shift!.start, 'in', result), punch(world, chance, shift!.end, 'out', result)]
    return { officeTime: come.time, late: come.state, quittingTime: go.time, early: go.state }
  }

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

const teamOn = (world: World, leader: Person, planTime: string | undefined) => {
  const day = planTime?.slice(0, 10) ?? writeDay(world.now())
  return teamOf(world, leader).map(person => attendanceOf(world, person, day))
}
const isOpen = ({ kqStatus }: { kqStatus: string }) => kqStatus !== '正常' && kqStatus !== '未排班'

export default endpoints({
  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceDetails': ({ world, user, query }) => ({
    shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime)
      .filter(({ status }) => !query.attendanceStatus || status === query.attendanceStatus),
  }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceCount': ({ world, user, query }) => {
    const rows = teamOn(world, user, query.planTime)
    const count = (status: Result) => rows.filter(row => row.status === status).length
    return { lateCount: count('迟到'), earlyLeaveCount: count('早退'), personLeaveCount: count('请假'), absentCount: count('旷工') }
  },

  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendance': ({ world, user, query }) =>
    ({ shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime) }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount': ({ world, user, query }) =>
    ({ count: teamOn(world, user, query.planTime).filter(isOpen).length }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getDetailByUser': ({ world, user, query: { workCode = '', planTime = '' } }) => {
    const person = personBy(world, 'workCode', workCode) ?? refuse('未找到该员工')
    if (person !== user && !teamOf(world, user).includes(person)) refuse('您不能查看该员工的考勤')
    return attendanceOf(world, person, planTime.slice(0, 10))
  },
})
