import { apiGet } from '@/core'

const ask = <T>(name: string, params: Record<string, string | undefined>) =>
  apiGet<T>({ url: `mesmultidata/worktable/{jobType}/${name}`, params })

/** A frame and how soon it doffs. */
export interface NextDoffing {
  machineName: string
  /** Seconds */
  noilTime?: number | string | null
  /** When it was last wiped. */
  wpStatusName?: string | null
}

export const getNextDoffings = async (workStartTime: string | undefined) =>
  (await ask<{ realDetails?: NextDoffing[] | null } | null>('noil/predict', { workStartTime }))?.realDetails ?? []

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
