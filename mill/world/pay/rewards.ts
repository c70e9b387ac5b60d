import type { World } from '../../world'
import type { Person } from '../people/people'
import { dayOf, daysOfMonth } from '../shifts/roster'
import type { Shift } from '../shifts/shifts'

/** A reward for a shift, in yuan. A negative amount is a deduction. */
interface Reward { person: Person, shift: Shift, amount: number, reason: string }

const reasons: [number, string][] = [
  [50, '产量第一'], [30, '及时发现设备隐患'], [20, '6S检查优秀'], [100, '月度先进'],
  [-20, '上班玩手机'], [-30, '漏检疵点'], [-50, '未按规程操作'], [-10, '机台清洁不到位'],
]

/** A person's rewards and deductions in a month, newest first. */
export function rewardsOf(world: World, person: Person, yearMonth: string): Reward[] {
  const chance = world.random(`rewards ${person.workCode} ${yearMonth}`)
  const days = daysOfMonth(yearMonth)
  const drawn = Array.from({ length: chance.whole(0, 3) }, () => ({ day: chance.pick(days), reward: chance.pick(reasons) }))
  return drawn.flatMap(({ day, reward: [amount, reason] }) => {
    const found = dayOf(world, person, day)
    return found && found.flag < 2 && found.shift.end <= world.now() ? [{ person, shift: found.shift, amount, reason }] : []
  }).sort((a, b) => b.shift.number - a.shift.number)
}
