import { apiGet, apiPost, formatDateTime, path, rowsOf, useSystemStore } from '@/core'
import { isSince, type ShiftParams } from '@/kit'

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

export async function isAnomalySaved({ factoryCode, machineNo, errorText }: NewAnomaly, at: Date) {
  const day = formatDateTime(at, 'yyyy-MM-dd')
  const rows = await getAnomalies({ planStartTime: day, planStartTimeX: `${day} 00:00:00`, planEndTimeX: `${day} 23:59:59`, factoryCode })
  return rows?.some(row => row.machineNo === machineNo && row.errorText === errorText && isSince(row.createTime, at))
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

export async function isRegrindSaved({ type, factoryCode, machineNo, diameter, onMachineDate }: NewRegrind, at: Date) {
  const [, month, day] = onMachineDate.split('-').map(Number)
  const marks = (await getBoard({ type, factoryCode })).flatMap(row => row.machineNo === machineNo ? row.monthDaysMap?.[month!] ?? [] : [])
  const regrinds = await Promise.all(marks.flatMap(mark => mark.id && mark.day === day ? getRegrind(mark.id) : []))
  return regrinds.some(regrind => regrind.diameter === diameter && isSince(regrind.createTime, at))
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
