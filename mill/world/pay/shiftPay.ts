import { wages } from '../../data/wages'
import { hundredths } from '../../figures'
import type { World } from '../../world'
import { runsOf } from '../output/operators'
import type { Person } from '../people/people'
import { punchesOf } from '../shifts/attendance'
import type { Punch } from '../shifts/habits'
import { shiftOn } from '../shifts/roster'
import { endOfWork, type Shift } from '../shifts/shifts'
import { bindingsOf } from '../tending/bindings'

export interface ShiftPay {
  shift: Shift
  /** How the person came and went, in the codes of the pay lists. */
  attendance: number[]
  wage: number
  meal: number
  night: number
  machines: number
}

/** The codes of half a day: late, left early, on leave. A day missed is missed as a whole. */
const halves = [{ 迟到: 3, 早退: 4, 请假: 8 }, { 迟到: 5, 早退: 6, 请假: 9 }]
const whole = { 迟到: 1, 早退: 2 }

/** A day's punches in the codes of the pay lists. */
function codesOf(punches: readonly Punch[], isDay: boolean): number[] {
  if (punches.some(({ state }) => state === '旷工' || state === '未打卡')) return [7]
  if (punches.every(({ state }) => state === '请假')) return [10]
  const codes = punches.flatMap(({ half, state }) => (!isDay && whole[state as '迟到']) || (halves[half]![state as '迟到'] ?? []))
  return codes.length ? [...new Set(codes)] : [0]
}

/** What people have missed brings nothing: all of a shift, or half of it. */
const missed = (codes: readonly number[]) =>
  codes.some(code => code === 7 || code === 10) ? 1 : codes.some(code => code === 8 || code === 9) ? 0.5 : 0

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
  const attendance = codesOf(punchesOf(world, person, shift, day), !shift.group)
  const part = 1 - missed(attendance)
  return {
    shift,
    attendance,
    wage: part && hundredths(part * wageOf(world, person, shift)),
    meal: part && wages.meal,
    night: part && shift.name === '晚班' ? wages.night : 0,
    machines: bindingsOf(world, person, shift).length,
  }
}

export const sumOf = ({ wage, meal, night }: ShiftPay) => hundredths(wage + meal + night)
