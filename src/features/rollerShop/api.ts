import dayjs from 'dayjs'
import { apiGet, apiPost, formatDateTime, path, rowsOf, useSystemStore } from '@/core'
import type { ShiftParams } from '@/kit'
import { now } from '@/platform'

type OfMill = { factoryCode?: string }

/** Something wrong with the rollers of a machine. */
export interface Anomaly {
  id?: string
  machineNo?: string
  workProcedure?: string
  errorText?: string
  recordUserName?: string
  createTime?: string
}

/** Those of a day: all for the foreman of the roller shop, his own for anybody else. */
export function getAnomalies({ planStartTimeX, planEndTimeX, ...others }: ShiftParams & OfMill & { limit?: number }) {
  const { currentRole, sessionInfo } = useSystemStore()
  const workCode = currentRole === 'PKGDZ_USER' ? undefined : sessionInfo?.syncJobNumber ?? ''
  const { planStartTime: _, ...asked } = others
  return apiGet<Anomaly[]>({
    url: 'mesmultidata/rollerLog/list',
    params: { startTime: planStartTimeX, endTime: planEndTimeX, workCode, ...asked },
  })
}

/** By its number a record is found again: those of several machines are alike, and written one after the other. */
interface OfMachine { factoryCode: string, machineId: string, machineNo?: string }

interface NewAnomaly extends OfMachine { errorText: string }

export const saveAnomaly = ({ machineNo: _, ...data }: NewAnomaly) => apiPost({ url: 'mesmultidata/rollerLog/save', data })

/** Returns the ids of equal records since yesterday: the day can end while one is sent. */
export async function findEqualAnomalies({ factoryCode, machineNo, errorText }: NewAnomaly) {
  const today = formatDateTime(now(), 'yyyy-MM-dd')
  const yesterday = formatDateTime(dayjs(now()).subtract(1, 'day').toDate(), 'yyyy-MM-dd')
  const rows = await getAnomalies({
    planStartTime: yesterday, planStartTimeX: `${yesterday} 00:00:00`, planEndTimeX: `${today} 23:59:59`, factoryCode,
  }) ?? []
  return rows.flatMap(row => row.id && row.machineNo === machineNo && row.errorText === errorText ? row.id : [])
}

/** 1 drafting rollers, 2 guide rollers */
export type RollerType = '1' | '2'

/** A day on which the rollers of a machine came back from the grinder. */
export interface Mark { id?: string, day?: number, dayStr?: string }

export interface BoardRow {
  machineNo?: string
  /** By the number of the month. */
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
  /** How often they were ground before. */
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

/** Returns the ids of equal regrinds. The board marks them by their day; only their details tell the diameter. */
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
