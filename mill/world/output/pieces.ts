import type { World } from '../../world'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { piecesOf, workingMachines } from './work'

/** The packs of yarn that a mill finished in a shift, each with its machine. */
export const packsIn = (world: World, factory: Factory, shift: Shift) => piecesIn(world, factory, 'WP_Package', shift)

const piecesIn = (world: World, factory: Factory, processCode: string, shift: Shift) =>
  workingMachines(world, factory, processCode).flatMap(machine =>
    piecesOf(world, machine, shift).map(piece => ({ ...piece, machine, shift })),
  )

/** Kinds of waste, each with the process that it comes from. */
export const wastes = [
  { code: 'Breaking', name: '清滤/破籽', from: 'WP_BL' },
  { code: 'Carding', name: '梳滤/车肚', from: 'WP_Card' },
  { code: 'Precision', name: '精落', from: 'WP_Combing' },
  { code: 'Blower', name: '风箱花', from: 'WP_Spinning' },
  { code: 'WindTight', name: '回丝', from: 'WP_Winding' },
]

/** The bags of dust that a mill packed in a shift. Each packing machine collects the waste of one process. */
export function bagsIn(world: World, factory: Factory, shift: Shift) {
  const offered = wastes.filter(({ from }) => workingMachines(world, factory, from).length)
  return piecesIn(world, factory, 'WP_Auxiliary', shift)
    .map(bag => ({ ...bag, waste: offered[(Number(bag.machine.machineNo) - 1) % offered.length]! }))
}
