import { defineEntity, type World } from '../../world'
import type { Machine } from '../machines/machines'
import { keyOf, type Shift } from '../shifts/shifts'

/** A correction of the output that a machine counted in a finished shift. */
export interface Correction {
  machine: Machine
  shift: Shift
  kg?: number
  /** Name of the yarn that the machine really produced, if the mill's usual yarn is wrong. */
  yarn?: string
}

const corrections = defineEntity(() => new Map<string, Correction>())
const nameOf = (machine: Machine, shift: Shift) => `${machine.machineId} ${keyOf(shift)}`

export const correctionOf = (world: World, machine: Machine, shift: Shift) => corrections(world).get(nameOf(machine, shift))
export const correctionsIn = (world: World, shift: Shift) =>
  [...corrections(world).values()].filter(one => keyOf(one.shift) === keyOf(shift))
export const noteCorrection = (world: World, correction: Correction) =>
  void corrections(world).set(nameOf(correction.machine, correction.shift), correction)
