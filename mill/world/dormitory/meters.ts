import { addTime, DAY } from '../../clock'
import { hundredths } from '../../figures'
import type { World } from '../../world'
import type { Room } from './estate'

/** Yuan that residents pay each time the balance of their meter is low. */
const recharge = 200

/**
 * A room's use of water and power, in yuan: the balance at which the residents recharge the meter (`low`), the use on
 * each day, and the use before the simulation began.
 */
function habitsOf(world: World, room: Room) {
  const chance = world.random(`meter ${room.code}`)
  return { low: chance.whole(3, 15), perDay: chance.whole(35, 90) / 10, usedBefore: chance.whole(200, 4000) }
}

const daysSince = ({ began }: World, time: Date) => (time.getTime() - began.getTime()) / DAY

/** The balance of a room's meter in yuan, and its readings for water and electricity. */
export function meterAt(world: World, room: Room, time = world.now()) {
  const { low, perDay, usedBefore } = habitsOf(world, room)
  const used = usedBefore + perDay * daysSince(world, time)
  return {
    balance: hundredths(low + recharge - used % recharge),
    water: Math.round(used / 6),
    electricity: Math.round(used * 1.4),
  }
}

/** The payments for a room's meter since a time, newest first. */
export function meterRecharges(world: World, room: Room, since: Date) {
  const { perDay, usedBefore } = habitsOf(world, room)
  const times = (time: Date) => Math.floor((usedBefore + perDay * daysSince(world, time)) / recharge)
  return Array.from({ length: times(world.now()) - times(since) }, (_, back) => {
    const days = ((times(world.now()) - back) * recharge - usedBefore) / perDay
    const at = addTime(world.began, days * DAY)
    return { at, money: recharge, balance: meterAt(world, room, addTime(at, 1)).balance }
  })
}
