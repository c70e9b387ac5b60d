import { addTime, DAY, MINUTE, readTime, writeDay } from '../../clock'
import { hundredths } from '../../figures'
import type { World } from '../../world'
import type { Person } from '../people/people'
import { presenceIn, shiftOn } from '../shifts/roster'
import { endOfWork, type Shift } from '../shifts/shifts'
import { includesTime } from '../shifts/timeSpans'

/** Serving times of the meals in the canteens, with the lowest and the highest price in yuan. */
export const meals = [
  { name: '夜宵', from: '00:30', to: '02:30', cost: [6, 10] },
  { name: '早餐', from: '08:00', to: '10:00', cost: [3, 6] },
  { name: '午餐', from: '13:30', to: '15:30', cost: [9, 15] },
  { name: '晚餐', from: '19:00', to: '21:30', cost: [8, 14] },
] as const

export interface CardMove {
  kind: 'meal' | 'recharge' | 'refund'
  at: Date
  /** Amount in yuan: the price of a meal, the amount of a recharge, or that of a refund. */
  money: number
  /** The balance of the card after this payment, in yuan. */
  balance: number
  meal?: string
}

const cardMonths = 13
/**
 * All payments with a person's meal card, oldest first. The person eats at each serving time while at work, and
 * recharges the card when its balance is low.
 */
export function mealCardOf(world: World, person: Person): CardMove[] {
  const moves: CardMove[] = []
  let balance = 0
  const move = (kind: CardMove['kind'], at: Date, money: number, meal?: string) => {
    balance = hundredths(balance + (kind === 'recharge' ? money : -money))
    moves.push({ kind, at, money, balance, meal })
  }
  const first = new Date(world.began.getFullYear(), world.began.getMonth() - cardMonths, 1)
  for (let day = first; day < world.now(); day = new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1)) {
    const shift = shiftOn(world, person, writeDay(day))
    if (!shift) continue
    const presence = presenceIn(world, person, shift)
    const chance = world.random(`meals ${person.workCode} ${writeDay(day)}`)
    for (const { at, name, cost } of mealsDuring(shift)) {
      const [paidAt, money] = [addTime(at, chance.whole(5, 100) * MINUTE), chance.whole(cost[0] * 2, cost[1] * 2) / 2]
      if (paidAt > world.now()) break
      if (!presence.some(span => includesTime(span, at))) continue
      const isRefund = balance > 100 && chance.chance(0.004)
      if (isRefund) move('refund', addTime(paidAt, -MINUTE), 50)
      if (balance < money + 10) move('recharge', addTime(paidAt, -MINUTE), chance.pick([100, 200]))
      move('meal', paidAt, money, name)
    }
  }
  return moves
}

function mealsDuring(shift: Shift) {
  const days = [shift.day, writeDay(addTime(shift.start, DAY))]
  return days.flatMap(day => meals.map(meal => ({ ...meal, at: readTime(`${day} ${meal.from}:00`) })))
    .filter(({ at }) => at >= shift.start && at < endOfWork(shift))
}

/** The present balance of a person's meal card, in yuan. */
export const mealBalance = (world: World, person: Person) => mealCardOf(world, person).at(-1)?.balance ?? 0
