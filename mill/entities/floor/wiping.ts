import { HOUR, writeDay } from '../../clock'
import type { Machine } from '../machines'
import type { Shift } from '../shifts'

const daysBetweenWipings = 15

/** How many days ago a spinning frame was cleaned, seen from a shift. */
export const daysSinceWiping = (frame: Machine, { number }: Shift) =>
  (Math.floor(number / 2) + (Number(frame.machineNo) - 1) * 4) % daysBetweenWipings

export const lastWiping = (frame: Machine, shift: Shift) =>
  writeDay(new Date(shift.start.getTime() - daysSinceWiping(frame, shift) * 24 * HOUR))
