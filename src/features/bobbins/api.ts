import { apiGet, listOf, number, record, text, useSystemStore, type Read } from '@/core'
import type { ShiftParams } from '@/kit'

/** The request parameters for a shift in the user's own mill. */
const ofShift = ({ planStartTimeX, planEndTimeX }: ShiftParams) =>
  ({ shiftStartTime: planStartTimeX, shiftEndTime: planEndTimeX, factoryCode: useSystemStore().sessionInfo?.factoryCode })

const readTailYarnMachine = record({
  machineNo: text,
  /** The number of bobbin tubes that the machine has cleaned. */
  tubeCount: number,
  workTime: text,
  runningEfficiency: number,
})
export type TailYarnMachine = Read<typeof readTailYarnMachine>

/** The bobbin tubes that the tail-yarn machines have cleaned, on each side of the hall. */
const readTailYarn = record({
  leftTitle: text,
  rightTitle: text,
  leftShiftTubeCount: number,
  rightShiftTubeCount: number,
  leftDayTubeCount: number,
  rightDayTubeCount: number,
  details: listOf(readTailYarnMachine),
})

export const getTailYarn = (shift: ShiftParams) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/tailyarn/output', params: ofShift(shift) }, readTailYarn)

/**
 * The bobbins in stock at one place. `fullYarnStock` and `tailYarnStock` count cars, each with many bobbins;
 * `emptyBobbinStock` counts single bobbins.
 */
const readRovingStock = record({
  location: text,
  fullYarnStock: number,
  tailYarnStock: number,
  emptyBobbinStock: number,
})
export type RovingStock = Read<typeof readRovingStock>

export const getRovingStock = (shift: ShiftParams) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/roving/stock', params: ofShift(shift) }, listOf(readRovingStock))
