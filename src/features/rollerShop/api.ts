import dayjs from 'dayjs'
import {
  apiGet, apiPost, byName, contentOf, dateOnly, formatDateTime, listOf, number, path, record, text, time,
  useSystemStore, type Read,
} from '@/core'
import { agreesWith, isAmongFiles, keysOf, type ShiftParams } from '@/kit'
import { now } from '@/platform'

type OfMill = { factoryCode?: string }

/** A faulty roller at a machine. */
const readAnomaly = record({
  id: text,
  machineNo: text,
  workProcedure: text,
  errorText: text,
  recordUserName: text,
  createTime: time,
})
export type Anomaly = Read<typeof readAnomaly>

/**
 * Returns the faulty rollers recorded on a day: all records for the section chief of the roller shop, for other users
 * only their own.
 */
export function getAnomalies({ planStartTimeX, planEndTimeX, factoryCode, limit }: ShiftParams & OfMill & { limit?: number }) {
  const { roleCodes, sessionInfo } = useSystemStore()
  const workCode = roleCodes.includes('PKGDZ_USER') ? undefined : sessionInfo?.syncJobNumber ?? ''
  const params = { startTime: planStartTimeX, endTime: planEndTimeX, workCode, factoryCode, limit }
  return apiGet({ url: 'mesmultidata/rollerLog/list', params }, listOf(readAnomaly))
}

/**
 * The machine that a record is about. `machineNo` isn't sent. It serves to find the record in a list, where records
 * have no `machineId`.
 */
interface OfMachine { factoryCode: string, machineId: string, machineNo?: string }

interface NewAnomaly extends OfMachine { errorText: string }

export const saveAnomaly = ({ machineNo: _, ...data }: NewAnomaly) => apiPost({ url: 'mesmultidata/rollerLog/save', data })

/**
 * Returns the keys of records with the same machine and text. Yesterday's records are searched too, since the day may
 * end while a record is being sent.
 */
export async function findEqualAnomalies({ factoryCode, machineNo, errorText }: NewAnomaly) {
  const today = formatDateTime(now(), 'yyyy-MM-dd')
  const yesterday = formatDateTime(dayjs(now()).subtract(1, 'day').toDate(), 'yyyy-MM-dd')
  const rows = await getAnomalies({
    planStartTime: yesterday, planStartTimeX: `${yesterday} 00:00:00`, planEndTimeX: `${today} 23:59:59`, factoryCode,
  }) ?? []
  return keysOf(rows.filter(agreesWith({ machineNo, errorText })))
}

/** 1: drafting rollers, 2: guide rollers */
export type RollerType = '1' | '2'

/** Returns the day of the month in a text such as "18日" or "20250618". */
const dayIn = (written: string | undefined) => Number(/(\d\d?)\D*$/.exec(written ?? '')?.[1]) || undefined

/** Reads a day on which reground rollers were put back into a machine. With some back ends, only `dayStr` names the day. */
const readMark = record({ id: text, day: (sent, { dayStr }) => dayIn(text(dayStr)) ?? dayIn(text(sent)), dayStr: text })
export type Mark = Read<typeof readMark>

const readBoardRow = record({
  machineNo: text,
  /** The days in each month on which rollers were put back, keyed by the number of the month. */
  monthDaysMap: byName(listOf(readMark)),
})
export type BoardRow = Read<typeof readBoardRow>

export const getBoard = async (params: OfMill & { type: RollerType, limit?: number }) =>
  await apiGet({ url: 'mesmultidata/rollerRegrindLog/board', params }, listOf(readBoardRow)) ?? []

const readRegrind = record({
  machineNo: text,
  machineName: text,
  /** In millimetres. */
  lastDiameter: number,
  diameter: number,
  onMachineDate: dateOnly,
  rollerCount: number,
  /** The number of earlier regrinds. */
  historyCount: number,
})

export const getRegrind = (id: string) => apiGet(path`mesmultidata/rollerRegrindLog/${id}`, contentOf(readRegrind))

interface NewRegrind extends OfMachine {
  type: RollerType
  diameter: number
  onMachineDate: string
  rollerCount: number
}

export const saveRegrind = ({ machineNo: _, ...data }: NewRegrind) => apiPost({ url: 'mesmultidata/rollerRegrindLog/save', data })

/**
 * Returns the keys of regrinds that equal a new one. The overview has only the day of each regrind, so the diameters are
 * loaded one by one.
 */
export async function findEqualRegrinds({ type, factoryCode, machineNo, diameter, onMachineDate }: NewRegrind) {
  const [year, month, day] = onMachineDate.split('-').map(Number)
  if (year !== now().getFullYear()) throw new Error('The overview lacks the regrinds of former years')
  const marks = (await getBoard({ type, factoryCode }))
    .flatMap(row => row.machineNo === machineNo ? row.monthDaysMap?.[month!] ?? [] : [])
    .filter(agreesWith({ day }))
  const regrinds = await Promise.all(marks.map(async ({ id }) => id ? await getRegrind(id) : undefined))
  return keysOf(marks.filter((_, place) => agreesWith({ diameter })(regrinds[place] ?? {})))
}

const readDustCleaning = record({
  id: text,
  recordDate: dateOnly,
  recordUserName: text,
  createTime: time,
  attachIds: text,
})
export type DustCleaning = Read<typeof readDustCleaning>

export const getDustCleanings = (params: { yearMonth: string, limit?: number }) =>
  apiGet({ url: 'mesmultidata/dustCleaningRecord/list', params }, listOf(readDustCleaning))

export const getDustCleaning = (id: string) => apiGet(path`mesmultidata/dustCleaningRecord/${id}`, readDustCleaning)

export interface NewDustCleaning { recordDate: string, attachIds: string }

export const saveDustCleaning = (data: NewDustCleaning) => apiPost({ url: 'mesmultidata/dustCleaningRecord/save', data })

/** Checks whether a dust cleaning was stored, by the ids of its photos. If a list lacks them, each record is loaded. */
export async function isDustCleaningSaved({ recordDate, attachIds }: NewDustCleaning) {
  const records = await getDustCleanings({ yearMonth: recordDate.slice(0, 7) }) ?? []
  const ofDay = records.filter(record => !record.recordDate || record.recordDate.startsWith(recordDate))
  const getFiles = async (id: string) => (await getDustCleaning(id))?.attachIds
  return isAmongFiles(attachIds, ofDay.map(record => record.attachIds || (record.id && getFiles(record.id))))
}

const readMachine = record({
  machineId: text,
  machineCode: text,
  machineNo: text,
  machineName: text,
})

export const getMachines = ({ mill, process }: { mill: string, process: string }) =>
  apiGet(path`mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/${mill}/${process}`, listOf(readMachine))
