import dayjs from 'dayjs'
import { apiGet, apiPost, formatDateTime, path, rowsOf, useSystemStore } from '@/core'
import type { ShiftParams } from '@/kit'
import { now } from '@/platform'

type OfMill = { factoryCode?: string }

/** A faulty roller at a machine. */
export interface Anomaly {
  id?: string
  machineNo?: string
  workProcedure?: string
  errorText?: string
  recordUserName?: string
  createTime?: string
}

/** Anomalies of a day: all of them for the foreman of the roller shop, the user's own for others. */
export function getAnomalies({ planStartTimeX, planEndTimeX, ...others }: ShiftParams & OfMill & { limit?: number }) {
  const { currentRole, sessionInfo } = useSystemStore()
  const workCode = currentRole === 'PKGDZ_USER' ? undefined : sessionInfo?.syncJobNumber ?? ''
  const { planStartTime: _, ...asked } = others
  return apiGet<Anomaly[]>({
    url: 'mesmultidata/rollerLog/list',
    params: { startTime: planStartTimeX, endTime: planEndTimeX, workCode, ...asked },
  })
}

/** `machineNo` identifies a record: similar records of several machines are often written in a row. */
interface OfMachine { factoryCode: string, machineId: string, machineNo?: string }

interface NewAnomaly extends OfMachine { errorText: string }

export const saveAnomaly = ({ machineNo: _, ...data }: NewAnomaly) => apiPost({ url: 'mesmultidata/rollerLog/save', data })

/** Returns the ids of equal records since yesterday, since a day can end while a record is sent. */
export async function findEqualAnomalies({ factoryCode, machineNo, errorText }: NewAnomaly) {
  const today = formatDateTime(now(), 'yyyy-MM-dd')
  const yesterday = formatDateTime(dayjs(now()).subtract(1, 'day').toDate(), 'yyyy-MM-dd')
  const rows = await getAnomalies({
    planStartTime: yesterday, planStartTimeX: `${yesterday} 00:00:00`, planEndTimeX: `${today} 23:59:59`, factoryCode,
  }) ?? []
  return rows.flatMap(row => row.id && row.machineNo === machineNo && row.errorText === errorText ? row.id : [])
}

/** 1 drafting rollers, 2 guide rollers. */
export type RollerType = '1' | '2'

/** A day on which reground rollers were put back. */
export interface Mark { id?: string, day?: number, dayStr?: string }

export interface BoardRow {
  machineNo?: string
  /** By month number. */
  monthDaysMap?: Partial<Record<string, Mark[]>>
}

export const getBoard = async (params: OfMill & { type: RollerType, limit?: number }) =>
  rowsOf(await apiGet<BoardRow[] | { data?: BoardRow[] }>({ url: 'mesmultidata/rollerRegrindLog/board', params }))

interface Regrind {
  machineNo?: string
  machineName?: string
  /** In millimetres. */
  lastDiameter?: number
  diameter?: number
  onMachineDate?: string
  rollerCount?: number
  /** Number of earlier regrinds. */
  historyCount?: number
  createTime?: string
}

export const getRegrind = (id: string) => apiGet<Regrind>(path`mesmultidata/rollerRegrindLog/${id}`)

interface NewRegrind extends OfMachine {
  type: RollerType
  diameter: number
  onMachineDate: string
  rollerCount: number
}

export const saveRegrind = ({ machineNo: _, ...data }: NewRegrind) => apiPost({ url: 'mesmultidata/rollerRegrindLog/save', data })

/** Returns the ids of equal regrinds. The board has only their days; the diameter is in their details. */
export async function findEqualRegrinds({ type, factoryCode, machineNo, diameter, onMachineDate }: NewRegrind) {
  const [, month, day] = onMachineDate.split('-').map(Number)
  const marks = (await getBoard({ type, factoryCode })).flatMap(row => row.machineNo === machineNo ? row.monthDaysMap?.[month!] ?? [] : [])
  const ids = marks.flatMap(mark => mark.id && mark.day === day ? mark.id : [])
  const regrinds = await Promise.all(ids.map(getRegrind))
  return ids.filter((_, place) => regrinds[place]!.diameter === diameter)
}

export interface DustCleaning {
  id?: string
  recordDate?: string
  recordUserName?: string
  createTime?: string
  attachIds?: string
}

export const getDustCleanings = (params: { yearMonth: string, limit?: number }) =>
  apiGet<DustCleaning[]>({ url: 'mesmultidata/dustCleaningRecord/list', params })

export const getDustCleaning = (id: string) => apiGet<DustCleaning>(path`mesmultidata/dustCleaningRecord/${id}`)

export interface NewDustCleaning { recordDate: string, attachIds: string }

export const saveDustCleaning = (data: NewDustCleaning) => apiPost({ url: 'mesmultidata/dustCleaningRecord/save', data })

export async function isDustCleaningSaved({ recordDate, attachIds }: NewDustCleaning) {
  const records = await getDustCleanings({ yearMonth: recordDate.slice(0, 7) })
  return records?.some(record => record.attachIds === attachIds)
}

interface Machine { machineId: string, machineNo?: string | null, machineName?: string | null }

export const getMachines = ({ mill, process }: { mill: string, process: string }) =>
  apiGet<Machine[]>(path`mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/${mill}/${process}`)
