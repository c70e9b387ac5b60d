import { addTime } from '../../clock'
import { spindleTroubles } from '../../data/quality'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'

/** A fault that a spindle of a winding machine had several times in a shift. */
export interface Trouble { winder: Machine, spindle: number, kind: string, times: number, moments: readonly Date[] }

/** Number of shifts after which all spindles of a winding machine are repaired. */
const mendedAfter = 7

/** Spindles of a winding machine that are faulty until the next repair. In some shifts they cause no trouble. */
function weakSpindlesOf(world: World, winder: Machine, shift: Shift) {
  const chance = world.random(`spindles ${winder.machineId} ${Math.floor((shift.number + Number(winder.machineNo)) / mendedAfter)}`)
  return Array.from({ length: chance.whole(0, 3) }, (_, part) => ({
    spindle: part * 20 + chance.whole(1, 20),
    kind: chance.pick(spindleTroubles),
  }))
}

export function troublesOn(world: World, winder: Machine, shift: Shift): Trouble[] {
  return weakSpindlesOf(world, winder, shift).map(({ spindle, kind }) => {
    const chance = world.random(`spindle ${winder.machineId} ${spindle} ${shift.number}`)
    const moments = Array.from({ length: chance.chance(0.15) ? 0 : chance.whole(2, 14) },
      () => addTime(shift.start, (shift.end.getTime() - shift.start.getTime()) * chance.next()))
      .filter(moment => moment <= world.now()).sort((one, other) => one.getTime() - other.getTime())
    return { winder, spindle, kind, times: moments.length, moments }
  }).filter(({ times }) => times > 0)
}
