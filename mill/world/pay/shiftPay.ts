import { isOperator } from '../../data/jobs'
import { wages } from '../../data/wages'
import { hundredths, sum } from '../../figures'
import type { World } from '../../world'
import { runsOf } from '../output/operators'
import { workingMachines } from '../output/work'
import type { Person } from '../people/people'
import { punchesOf } from '../shifts/attendance'
import type { Punch } from '../shifts/habits'
import { leaveIn, presenceIn, shiftOn, workedPart } from '../shifts/roster'
import { middleOf, type Shift } from '../shifts/shifts'
import { bindingsOf, mergeByMachine } from '../tending/bindings'

export interface ShiftPay {
  shift: Shift
  /** Codes for the attendance in this shift: 0 normal, 1 to 6 late or left early, 7 absent, 8 to 10 on leave. */
  attendance: number[]
  wage: number
  meal: number
  night: number
  machines: number
}

/** Attendance codes for the first and the second half of a shift: late, left early, on leave. */
const halves = [{ 迟到: 3, 早退: 4, 请假: 8 }, { 迟到: 5, 早退: 6, 请假: 9 }]
const whole = { 迟到: 1, 早退: 2 }

/** Converts the punches of a day and the halves with a leave to attendance codes. */
function codesOf(punches: readonly Punch[], leaves: readonly (0 | 1)[], isDay: boolean): number[] {
  if (punches.every(({ state }) => state === '请假')) return [10]
  if (punches.some(({ state }) => state === '旷工' || state === '未打卡')) return [7]
  const codes = punches.flatMap(({ half, state }) => (!isDay && whole[state as '迟到']) || (halves[half]![state as '迟到'] ?? []))
  // A leave that was approved after the start of the shift can lie between the punches.
  if (!punches.some(({ state }) => state === '请假')) codes.push(...leaves.map(half => halves[half]!.请假))
  return codes.length ? [...new Set(codes)].sort((a, b) => a - b) : [0]
}

/**
 * A person's wage for a shift. Operators are paid by output, unless the machines of their process don't work in their
 * mill. All other people are paid by time.
 */
function wageOf(world: World, person: Person, shift: Shift) {
  const runs = runsOf(world, person, shift)
  if (runs.length || (isOperator(person) && workingMachines(world, person.factory, person.post.process).length))
    return sum(runs, ({ machine, kg }) => kg / 1000 * (wages.perTon[machine.process.code] ?? 0))
  // A coming shift is paid as if the person had worked all of it.
  const until = world.now() < shift.start ? shift.end : world.now()
  return wages.perShift[person.post.shift][person.post.leads ? 'leader' : 'worker'] * workedPart(world, person, shift, until)
}

/**
 * A person's pay for the shift of a day: up to now or, for a coming shift, as expected. People who are absent or on
 * leave for the whole day get nothing.
 */
export function payOn(world: World, person: Person, day: string): ShiftPay | undefined {
  const shift = shiftOn(world, person, day)
  if (!shift) return undefined
  const leaves = leaveIn(world, person, shift).map(({ from }) => from < middleOf(shift) ? 0 : 1)
  const attendance = codesOf(punchesOf(world, person, shift, shift.end), leaves, !shift.group)
  const isMissed = attendance.includes(7) || !presenceIn(world, person, shift).length
  return {
    shift,
    attendance,
    wage: isMissed ? 0 : hundredths(wageOf(world, person, shift)),
    meal: isMissed ? 0 : wages.meal,
    night: !isMissed && shift.name === '晚班' ? wages.night : 0,
    machines: mergeByMachine(world, bindingsOf(world, person, shift)).length,
  }
}

export const sumOf = ({ wage, meal, night }: ShiftPay) => hundredths(wage + meal + night)
