import { apiGet, listOf, number, record, text, type Read } from '@/core'

const readTailYarnMachine = record({
  machineNo: text,
  /** Number of cleaned tubes. */
  tubeCount: number,
  workTime: text,
  runningEfficiency: number,
})
export type TailYarnMachine = Read<typeof readTailYarnMachine>

/** Output of the tail-yarn machines on both sides of the hall. */
const readTailYarn = record({
  leftTitle: text,
  rightTitle: text,
  leftShiftTubeCount: number,
  rightShiftTubeCount: number,
  leftDayTubeCount: number,
  rightDayTubeCount: number,
  details: listOf(readTailYarnMachine),
})

type Asked = { shiftStartTime: string, shiftEndTime: string, factoryCode?: string }

export const getTailYarn = (params: Asked) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/tailyarn/output', params }, readTailYarn)

/** Stock of a location: chain cars with bobbins, and empty bobbins. */
const readRovingStock = record({
  location: text,
  fullYarnStock: number,
  tailYarnStock: number,
  emptyBobbinStock: number,
})
export type RovingStock = Read<typeof readRovingStock>

export const getRovingStock = (params: Asked) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/roving/stock', params }, listOf(readRovingStock))
