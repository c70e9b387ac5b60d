import { apiGet, byName, compareMachineCode, dayFrom, listOf, listOrEmpty, number, orElse, record, textOrEmpty, type Read } from '@/core'
import type { Series } from '@/kit'
import { readRun, type Figure, type Run } from './model'

const url = (name: string) => `mesmultidata/output/{jobType}/${name}`

type Asked = { workStartTime: string, factoryCode?: string }

/** Sorts frames by their numbers. Tables that are sorted by another column keep this order for frames with equal figures. */
const byMachine = (runs: readonly Run[]) => [...runs].sort((one, other) => compareMachineCode(one.machineNo, other.machineNo))

export const getRuns = async (params: Asked) => byMachine(await apiGet({ url: url('efficiency/detail'), params }, listOrEmpty(readRun)))

/** The spinning frames of a mill by band of speed or efficiency, and the frames with the lowest and the highest figures. */
const readBands = record({
  speedStat: byName(record({ count: number, machineList: listOf(readRun) })),
  topSlowList: listOf(readRun),
  topFastList: listOf(readRun),
})

export type Bands = Read<typeof readBands>

export const getBands = (figure: Figure) => (params: Asked) => apiGet({ url: url(figure), params }, readBands)

export const getBand = async ({ figure, band, ...asked }: Asked & { figure: Figure, band: string }) =>
  byMachine((await getBands(figure)(asked))?.speedStat?.[band]?.machineList ?? [])

const readFrame = record({ machineNo: textOrEmpty, machineCode: textOrEmpty })
type Frame = Read<typeof readFrame>

/** Returns the names of the frames, without their figures, which change all the time. */
export const getFrames = async (params: { factoryCode?: string }) =>
  (await apiGet({ url: 'mesmultidata/worktable/{jobType}/shiftScheduleList', params }, listOrEmpty(readFrame)))
    .map(({ machineNo, machineCode }) => ({ machineNo, machineCode }))
    .sort((one, other) => compareMachineCode(one.machineNo, other.machineNo))

/** Returns the speed and the efficiency of these frames on each day of a month, with a line for each frame. */
export async function getMonthOfFrames({ frames, ...asked }: Asked & { frames: readonly Frame[] }) {
  const machineCodes = frames.map(({ machineCode }) => machineCode).sort().join()
  const reply = await apiGet({ url: url('efficiency/detailAnalysis'), params: { ...asked, machineCodes } }, byName(listOf(readRun))) ?? {}
  const readDay = orElse(dayFrom(asked.workStartTime), '')
  const days = Object.entries(reply).map(([day, runs]) => ({ at: readDay(day), runs }))
  const linesOf = (figure: Figure): Series[] => frames.map(({ machineNo }) => ({
    name: machineNo,
    points: days.map(({ at, runs }) => ({ at, value: runs.find(run => run.machineNo === machineNo)?.[figure] })),
  }))
  return { speed: linesOf('speed'), efficiency: linesOf('efficiency') }
}
