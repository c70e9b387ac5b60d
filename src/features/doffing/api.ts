import { apiGet, listOf, number, orElse, record, text, textOrEmpty, time, type Read, type Reader } from '@/core'
import type { ShiftParams } from '@/kit'
import { now } from '@/platform'

const ask = <T>(name: string, params: Record<string, string | undefined>, read: Reader<T>) =>
  apiGet({ url: `mesmultidata/worktable/{jobType}/${name}`, params }, read)

/** A spinning frame with the time until its next doffing. */
const readNextDoffing = record({
  machineName: textOrEmpty,
  /** The seconds from `toldAt` to the doffing. */
  noilTime: number,
  /** The time of the last wiping. */
  wpStatusName: text,
})
export type NextDoffing = Read<typeof readNextDoffing> & {
  /** The time at which the reply arrived, in milliseconds. */
  toldAt: number
}

export async function getNextDoffings(workStartTime: string): Promise<NextDoffing[]> {
  const reply = await ask('noil/predict', { workStartTime }, record({ realDetails: listOf(readNextDoffing) }))
  const toldAt = now().getTime()
  return reply?.realDetails?.map(frame => ({ ...frame, toldAt })) ?? []
}

/** Returns the time of the next doffing in milliseconds, or NaN if it is unknown. */
export const doffsAt = ({ noilTime, toldAt }: Pick<NextDoffing, 'noilTime' | 'toldAt'>) =>
  noilTime && noilTime > 0 ? toldAt + noilTime * 1000 : NaN

/** A spinning frame that runs in a shift. */
const readFrame = record({
  machineCode: textOrEmpty,
  machineNo: textOrEmpty,
  machineName: textOrEmpty,
  planStartTimeX: orElse(time, ''),
  planEndTimeX: orElse(time, ''),
  /** The output of the frame in the shift. */
  prdValue: number,
})
type Frame = Read<typeof readFrame>

/** Returns the parameters that name a frame and its time in the shift. Some back ends leave out the times of frames. */
export const paramsOf = ({ planStartTimeX, planEndTimeX, machineCode, machineNo, machineName }: Frame, shift: ShiftParams) => ({
  startTime: planStartTimeX || shift.planStartTimeX,
  endTime: planEndTimeX || shift.planEndTimeX,
  machineCode, machineNo, machineName,
})

export const getFrames = (params: { workStartTime: string, factoryCode?: string }) => ask('shiftScheduleList', params, listOf(readFrame))

const readDoffing = record({
  startTime: orElse(time, ''),
  endTime: time,
  /** The duration in minutes, and the number of minutes above three. Some back ends write the latter in words. */
  duration: number,
  overThreeMinute: sent => number(sent) ?? text(sent),
  /** The efficiency that the doffing cost, as a fraction of 1. */
  efficiencyLoss: number,
})
export type Doffing = Read<typeof readDoffing>

const readFrameDoffings = record({ machines: listOf(record({ details: listOf(readDoffing) })) })

export const getDoffings = async (params: ReturnType<typeof paramsOf> & { factoryCode?: string }) =>
  (await ask('noil/predict/machine', params, readFrameDoffings))?.machines?.[0]?.details

/** A doffing that began before the bobbins were full. */
const readAnomaly = record({
  machineNo: textOrEmpty,
  timeStr: time,
  /** The length of yarn on a bobbin in metres: on a full bobbin, and at this doffing. */
  standardLenYarn: number,
  currentLenYarn: number,
  doffModeName: text,
})
export type Anomaly = Read<typeof readAnomaly>

export const getAnomalies = (params: { workStartTime?: string, machineCode?: string }) => ask('noil/exception', params, listOf(readAnomaly))
