import { HOUR, writeDay } from '../clock'
import { posts } from '../data/posts'
import { chosen, endpoints, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { isAway, isOnLeave } from './leaves'
import { colleaguesOf, personBy, type Person } from './people'
import { endOfWork, recentShifts, shiftAt, shiftRow, shiftsOfMonth, shiftsOn, type Shift } from './shifts'

/** What leaders have changed of somebody's days: a shift that he was given, or none where they took his own. */
const changes = defineEntity('roster changes', () => new Map<string, Shift | undefined>())

const entryOf = ({ workCode }: Person, day: string) => `${workCode} ${day}`

/** Day people have a free day a week, half of those of one post together; never the weekday on which the world begins. */
function restsIn(world: World, person: Person, { start }: Shift) {
  const mates = colleaguesOf(world, person)
  const half = Math.floor(mates.indexOf(person) * 2 / mates.length)
  const restDay = (shiftAt(world, world.began).start.getDay() + 1 + (posts.indexOf(person.post) + 3 * half) % 6) % 7
  return start.getDay() === restDay
}

/** The shift that a person's turn brings on a day, if any. */
export function turnOn(world: World, person: Person, day: string, shifts = shiftsOn(world, day, person.post.shift)): Shift | undefined {
  if (day < person.hired) return undefined
  return shifts.find(shift => person.group ? shift.group === person.group : !restsIn(world, person, shift))
}

/** On which shift a person works on a day: his turn, unless leaders have changed it. */
export function shiftOn(world: World, person: Person, day: string): Shift | undefined {
  const entry = entryOf(person, day)
  return changes(world).has(entry) ? changes(world).get(entry) : turnOn(world, person, day)
}

/** Whether somebody works in a shift; day people do so in both of their day. */
export function worksIn(world: World, person: Person, shift: Shift) {
  const own = shiftOn(world, person, writeDay(shift.start))
  return own !== undefined && (!person.group || own.number === shift.number)
}

/** The shift in which a person works at a moment. */
export function ownShiftAt(world: World, person: Person, time: Date): Shift | undefined {
  const shift = shiftAt(world, time, person.post.shift)
  return worksIn(world, person, shift) ? shift : undefined
}

/** The last shift of a person that has begun, if it did so lately. */
export const newestShift = (world: World, person: Person): Shift | undefined =>
  recentShifts(world, 7, person.post.shift).find(shift => worksIn(world, person, shift))

/** How a day came to be: 0 his turn, 1 given, 2 taken away, 3 on leave; nothing on a free day. */
export function dayOf(world: World, person: Person, day: string): { shift: Shift, flag: 0 | 1 | 2 | 3 } | undefined {
  const [shift, turn] = [shiftOn(world, person, day), turnOn(world, person, day)]
  if (!shift) return turn && { shift: turn, flag: 2 }
  return { shift, flag: isAway(world, person, day) ? 3 : shift.number === turn?.number ? 0 : 1 }
}

const lateChanges = 4 * HOUR

/** Leaders may put a shift right until some hours after it. */
export function checkOpen(world: World, shift: Shift) {
  if (world.now().getTime() > endOfWork(shift).getTime() + lateChanges) refuse('该班次下班已超过4小时，不能再调整，请联系系统管理员')
}

/** Whoever is free on that day may be given a shift of his kind. */
export function checkFree(world: World, person: Person, shift: Shift) {
  const day = writeDay(shift.start)
  if (Boolean(person.group) !== Boolean(shift.group)) refuse(`${person.name}不上${shift.name}`)
  if (shiftOn(world, person, day)) refuse(`${person.name}当天已有排班`)
  if (day < person.hired) refuse(`${person.name}当天尚未入职`)
}

export function giveShift(world: World, person: Person, shift: Shift) {
  checkOpen(world, shift)
  checkFree(world, person, shift)
  setShift(world, person, writeDay(shift.start), shift)
}

export function takeShift(world: World, person: Person, day: string) {
  const shift = shiftOn(world, person, day) ?? refuse(`${person.name}当天没有排班`)
  checkOpen(world, shift)
  if (isOnLeave(world, person, day)) refuse(`${person.name}当天请假，不能取消排班`)
  setShift(world, person, day, undefined)
  return shift
}

function setShift(world: World, person: Person, day: string, shift: Shift | undefined) {
  if (shift?.number === turnOn(world, person, day)?.number) changes(world).delete(entryOf(person, day))
  else changes(world).set(entryOf(person, day), shift)
}

export const daysOfMonth = (yearMonth: string | undefined) =>
  Array.from({ length: shiftsOfMonth(yearMonth).length / 2 }, (_, place) => `${yearMonth}-${String(place + 1).padStart(2, '0')}`)

/** The shifts of all groups. Those in which the user works carry his group, and none of the others does. */
function ownRow(world: World, user: Person, shift: Shift) {
  const row = shiftRow(shift)
  if (worksIn(world, user, shift)) return { ...row, shiftGroupCode: user.group }
  return { ...row, shiftGroupCode: !user.group ? '休' : shift.group === user.group ? '' : shift.group }
}

export default endpoints({
  'GET mesmultidata/ZelShiftSchedule/hisToTodaylist': ({ world, user }) =>
    recentShifts(world, 30, user.post.shift).map(shift => ownRow(world, user, shift)),

  // What the user still has before him in this month, the last first.
  'GET mesmultidata/ZelShiftSchedule/currentMonthPastList': ({ world, user }) =>
    daysOfMonth(writeDay(world.now()).slice(0, 7)).flatMap(day => shiftOn(world, user, day) ?? [])
      .filter(({ start }) => start > world.now()).map(shift => ownRow(world, user, shift)).reverse(),

  'GET mesmultidata/ZelShiftSchedule/shiftNow': ({ world }) => shiftRow(shiftAt(world)),

  // The user's own month, or the turns of a group.
  'GET mesmultidata/ZelShiftSchedule/month/list': ({ world, user, query: { yearMonth, shiftGroupName } }) => {
    const days = daysOfMonth(yearMonth)
    if (shiftGroupName) {
      const asked = chosen(shiftGroupName, '甲', '乙', '丙')
      return days.flatMap(day => shiftsOn(world, day)).filter(({ group }) => group === asked).map(shiftRow)
    }
    return days.flatMap(day => {
      const shift = shiftOn(world, user, day)
      return shift && !isAway(world, user, day) ? [shiftRow({ ...shift, end: endOfWork(shift) })] : []
    })
  },

  // Somebody's month, for who looks after him.
  'GET mesmultidata/ZelShiftSchedule/month/user/list': ({ world, user, query: { yearMonth, workCode = user.workCode } }) => {
    if (workCode !== user.workCode && !user.permissions?.length) refuse('您不能查看他人的排班')
    const person = personBy(world, 'workCode', workCode) ?? refuse('未找到该员工')
    return daysOfMonth(yearMonth).flatMap(day => {
      const shift = shiftOn(world, person, day)
      return shift && !isAway(world, person, day)
        ? [{ ...shiftRow({ ...shift, end: endOfWork(shift) }), shiftGroupCode: person.group }]
        : []
    })
  },
})
