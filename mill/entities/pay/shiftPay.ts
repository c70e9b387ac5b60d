import { wages } from '../../data/wages'
import type { World } from '../../world'
import { attendanceOf } from '../attendance'
import { bindingsOf } from '../bindings'
import { runsOf } from '../output/operators'
import type { Person } from '../people'
import { shiftOn } from '../roster'
import { endOfWork, type Shift } from '../shifts'

export interface ShiftPay {
  shift: Shift
  /** How the person came and went, in the codes of the pay lists. */
  attendance: number[]
  wage: number
  meal: number
  night: number
  machines: number
}

export const cents = (yuan: number) => Math.round(yuan * 100) / 100

type Attendance = ReturnType<typeof attendanceOf> & Partial<Record<string, string>>

/** The codes of a half day: late, left early, on leave, absent. */
const halves = [
  { come: 'morningLate', go: 'morningEarly', codes: { 迟到: 3, 早退: 4, 请假: 8, 旷工: 11 } },
  { come: 'afternoonLate', go: 'afternoonEarly', codes: { 迟到: 5, 早退: 6, 请假: 9, 旷工: 12 } },
]
const wholeDay: Record<string, number> = { 迟到: 1, 早退: 2, 旷工: 7, 请假: 10 }

function codesOf(row: Attendance): number[] {
  if (row.status === '正常' || !row.status) return [0]
  if (wholeDay[row.status]! > 2 || !('morningLate' in row)) return row.status.split('-').map(status => wholeDay[status] ?? 0)
  return halves.flatMap(({ come, go, codes }) => [row[come], row[go]].flatMap(state => codes[state as '迟到'] ?? []))
}

/** What people have missed brings nothing: all of a shift, or half of it. */
const missed = (codes: readonly number[]) =>
  codes.some(code => [7, 10, 13].includes(code)) ? 1 : Math.min(1, new Set(codes.filter(code => [8, 9, 11, 12].includes(code))).size / 2)

function wageOf(world: World, person: Person, shift: Shift) {
  const runs = runsOf(world, person, shift)
  if (runs.length) return runs.reduce((sum, { machine, kg }) => sum + kg / 1000 * (wages.perTon[machine.process.code] ?? 0), 0)
  const passed = (world.now().getTime() - shift.start.getTime()) / (endOfWork(shift).getTime() - shift.start.getTime())
  // What lies ahead counts as worked.
  return wages.perShift[person.post.shift][person.post.leads ? 'leader' : 'worker'] * (passed < 0 ? 1 : Math.min(1, passed))
}

/** What a day's shift brings somebody: what has run of it, or what it will bring. */
export function payOn(world: World, person: Person, day: string): ShiftPay | undefined {
  const shift = shiftOn(world, person, day)
  if (!shift) return undefined
  const attendance = codesOf(attendanceOf(world, person, day))
  const part = 1 - missed(attendance)
  return {
    shift,
    attendance,
    wage: part && cents(part * wageOf(world, person, shift)),
    meal: part && wages.meal,
    night: part && shift.name === '晚班' ? wages.night : 0,
    machines: bindingsOf(world, person, shift).length,
  }
}

export const sumOf = ({ wage, meal, night }: ShiftPay) => cents(wage + meal + night)
