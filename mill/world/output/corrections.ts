import { defineEntity, type World } from '../../world'
import type { Machine } from '../machines/machines'
import { keyOf, type Shift } from '../shifts/shifts'

/** What a clerk has found a machine to have turned out in a finished shift, in place of what it has counted itself. */
export interface Correction {
  machine: Machine
  shift: Shift
  kg?: number
  /** The name of the yarn that it ran. */
  yarn?: string
}

const corrections = defineEntity('corrected output', () => new Map<string, Correction>())
const nameOf = (machine: Machine, shift: Shift) => `${machine.machineId} ${keyOf(shift)}`

export const correctionOf = (world: World, machine: Machine, shift: Shift) => corrections(world).get(nameOf(machine, shift))
export const correctionsIn = (world: World, shift: Shift) =>
  [...corrections(world).values()].filter(one => keyOf(one.shift) === keyOf(shift))
export const noteCorrection = (world: World, correction: Correction) =>
  void corrections(world).set(nameOf(correction.machine, correction.shift), correction)
