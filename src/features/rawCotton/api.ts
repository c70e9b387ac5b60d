import dayjs from 'dayjs'
import { apiGet, apiPost, formatDateTime, path } from '@/core'
import type { ShiftParams } from '@/kit'
import { now } from '@/platform'
import { numberOf, type PlateState } from './model'

/** The cotton laid out for one side of a plucker. */
export interface Plate {
  id: string
  /** Such as "3号抓棉机" */
  name?: string
  orderNo?: string
  /** In tons. */
  weight?: number
  pluckerSide?: string
  startTime?: string
  pluckerOrderStatus?: PlateState
}

const getPlates = (params: { startTime: string, endTime: string }) => apiGet<Plate[]>({ url: 'mesmultidata/plucker/records', params })

export const getShiftPlates = ({ planStartTimeX, planEndTimeX }: ShiftParams) =>
  getPlates({ startTime: planStartTimeX, endTime: planEndTimeX })

const textOf = (time: dayjs.Dayjs) => formatDateTime(time.toDate(), 'yyyy-MM-dd HH:mm:ss')

export function getMonthPlates({ yearMonth }: { yearMonth: string }) {
  const month = dayjs(`${yearMonth}-01`)
  return getPlates({ startTime: textOf(month.startOf('month')), endTime: textOf(month.endOf('month')) })
}

export interface PlateDetail {
  recordInfo?: Plate & {
    employeeName?: string
    /** In millimetres. */
    upperLimitHeight?: number
    lowerLimitHeight?: number
    /** "Outbound" once the cotton has left the store. */
    orderAddonsStatus?: string
    /** Where the picture of the bales lies, under the address of the back end. */
    baleArrangementDiagram?: string
  }
  batchList?: { id?: string, batchNo?: string, inspectionBatchNo?: string, packageCount?: number }[]
}

export const getPlate = (id: string) => apiGet<PlateDetail | null>(path`mesmultidata/plucker/records/${id}`)

export const cancelPlate = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/cancel/${id}` })
export const bookCottonOut = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/complete/${id}` })
export const completePlate = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/manual-complete/${id}` })

/** Heights in millimetres, the way in metres. */
export interface Setting { range: number, upperLimitHeight: number, lowerLimitHeight: number }

interface Plucker extends Partial<Setting> {
  machineId: string
  machineNumber?: string
  machineNo?: string
  machineName?: string
  factoryCode?: string
  workshopCode?: string
  /** Whether one of its sides, or a certain one, is free for new cotton. */
  isPluckerOrder?: boolean
  isAPluckerOrder?: boolean
  isBPluckerOrder?: boolean
}

/** The pluckers of the user, and who he is to them. */
export interface OwnPluckers {
  pluckers: readonly Plucker[]
  operator: { employeeId: string, employeeName: string, departmentId: string }
}

interface Tasks {
  pluckerTaskOutput?: { machineItems?: Plucker[] }[]
  currLoginUserEmployeeName?: string
  currLoginUserEmployeeId?: string
  currLoginUserDefaultDepartmentId?: string
}

export async function getOwnPluckers(): Promise<OwnPluckers> {
  const tasks = await apiGet<Tasks | null>('mesmultidata/plucker/tasks')
  return {
    pluckers: tasks?.pluckerTaskOutput?.flatMap(({ machineItems }) => machineItems ?? []) ?? [],
    operator: {
      employeeId: tasks?.currLoginUserEmployeeId ?? '',
      employeeName: tasks?.currLoginUserEmployeeName ?? '',
      departmentId: tasks?.currLoginUserDefaultDepartmentId ?? '',
    },
  }
}

interface PlateOrder extends Setting {
  departmentId: string
  employeeId: string
  employeeName: string
  factoryCode: string
  machineId: string
  machineNumber: string
  /** 0 for A, 1 for B */
  pluckerSide: number
  workshopCode: string
}

export const orderPlate = (data: PlateOrder) => apiPost({ url: 'mesmultidata/plucker/orders', data })

/** Returns the ids of the plates that the user has ordered for a side of a plucker. Only their details tell who ordered them. */
export async function findOrdered({ machineNumber, pluckerSide, employeeName }: PlateOrder) {
  const at = (days: number) => textOf(dayjs(now()).add(days, 'day'))
  const plates = await getPlates({ startTime: at(-1), endTime: at(1) }) ?? []
  const ids = plates
    .filter(plate => numberOf(plate) === machineNumber && plate.pluckerSide === 'AB'[pluckerSide])
    .filter(({ pluckerOrderStatus }) => pluckerOrderStatus !== 'Canceled' && pluckerOrderStatus !== 'Completed')
    .map(({ id }) => id)
  const details = await Promise.all(ids.map(getPlate))
  return ids.filter((_, place) => details[place]?.recordInfo?.employeeName === employeeName)
}
