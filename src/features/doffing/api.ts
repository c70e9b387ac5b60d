import { apiGet } from '@/core'
import { now } from '@/platform'

const ask = <T>(name: string, params: Record<string, string | undefined>) =>
  apiGet<T>({ url: `mesmultidata/worktable/{jobType}/${name}`, params })

/** A frame and how soon it doffs. */
export interface NextDoffing {
  machineName: string
  /** Seconds from `toldAt` until it doffs. */
  noilTime?: number | string | null
  /** When the back end answered, in milliseconds. */
  toldAt: number
  /** When it was last wiped. */
  wpStatusName?: string | null
}

export async function getNextDoffings(workStartTime: string | undefined): Promise<NextDoffing[]> {
  const reply = await ask<{ realDetails?: Omit<NextDoffing, 'toldAt'>[] | null } | null>('noil/predict', { workStartTime })
  const toldAt = now().getTime()
  return reply?.realDetails?.map(frame => ({ ...frame, toldAt })) ?? []
}

/** In milliseconds; NaN where nobody can tell. */
export const doffsAt = ({ noilTime, toldAt }: Pick<NextDoffing, 'noilTime' | 'toldAt'>) =>
  Number(noilTime) > 0 ? toldAt + Number(noilTime) * 1000 : NaN

/** A frame that runs in a shift, from when to when. */
export interface Frame {
  machineCode: string
  machineNo: string
  machineName: string
  planStartTimeX: string
  planEndTimeX: string
  /** Its output in the shift. */
  prdValue?: number | null
}

export const getFrames = (params: { workStartTime: string, factoryCode?: string }) => ask<Frame[]>('shiftScheduleList', params)

export interface Doffing {
  startTime: string
  endTime?: string | null
  /** Minutes, and those of them above three. */
  duration?: number | string | null
  overThreeMinute?: number | string | null
  /** A fraction */
  efficiencyLoss?: number | string | null
}

export async function getDoffings({
  machineCode,
  planStartTimeX,
  planEndTimeX,
  machineNo,
  machineName,
  factoryCode,
}: Frame & { factoryCode?: string }) {
  const reply = await ask<{ machines?: { details?: Doffing[] | null }[] | null } | null>('noil/predict/machine', {
    machineCode,
    startTime: planStartTimeX,
    endTime: planEndTimeX,
    machineNo,
    machineName,
    factoryCode,
  })
  return reply?.machines?.[0]?.details ?? []
}

/** A doffing that came before the bobbins were full. */
export interface Anomaly {
  machineNo: string
  timeStr?: string | null
  /** Metres of yarn on a bobbin: as set, and as it was. */
  standardLenYarn?: number | null
  currentLenYarn?: number | null
  doffModeName?: string | null
}

export const getAnomalies = (params: { workStartTime?: string, machineCode?: string }) => ask<Anomaly[]>('noil/exception', params)
