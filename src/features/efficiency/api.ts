import { apiGet, compareMachineCode } from '@/core'
import type { Series } from '@/kit'
import type { Figure, Run } from './model'

const url = (name: string) => `mesmultidata/output/{jobType}/${name}`

export type Asked = { workStartTime: string, factoryCode?: string }

/** Equals stand by their number, whatever the rows are sorted by. */
const byMachine = (runs: readonly Run[]) => [...runs].sort((one, other) => compareMachineCode(one.machineNo, other.machineNo))

export const getRuns = async (params: Asked) => byMachine(await apiGet<Run[] | null>({ url: url('efficiency/detail'), params }) ?? [])

/** The frames of a mill by bands, and the ends of their row. */
interface Bands {
  speedStat?: Partial<Record<string, { count?: number, machineList?: Run[] }>>
  topSlowList?: Run[]
  topFastList?: Run[]
}

export const getBands = (figure: Figure) => (params: Asked) => apiGet<Bands | null>({ url: url(figure), params })

export const getBand = async ({ figure, band, ...asked }: Asked & { figure: Figure, band: string }) =>
  byMachine((await getBands(figure)(asked))?.speedStat?.[band]?.machineList ?? [])

interface Frame { machineNo: string, machineCode: string }

export const getFrames = async (params: { factoryCode?: string }) =>
  (await apiGet<Frame[] | null>({ url: 'mesmultidata/worktable/{jobType}/shiftScheduleList', params }) ?? [])
    .sort((one, other) => compareMachineCode(one.machineNo, other.machineNo))

/** How some frames have run on each day of a month: a line each, of both figures. */
export async function getMonthOfFrames({ frames, ...asked }: Asked & { frames: readonly Frame[] }) {
  const machineCodes = frames
    .map(({ machineCode }) => machineCode)
    .sort()
    .join()
  const days = Object.entries(
    (await apiGet<Record<string, Run[]> | null>({ url: url('efficiency/detailAnalysis'), params: { ...asked, machineCodes } })) ?? {},
  )
  const linesOf = (figure: Figure): Series[] =>
    days.length === 0
      ? []
      : frames.map(({ machineNo }) => ({
        name: machineNo,
        points: days.map(([at, runs]) => ({ at, value: runs.find(run => run.machineNo === machineNo)?.[figure] })),
      }))
  return { speed: linesOf('speed'), efficiency: linesOf('efficiency') }
}
