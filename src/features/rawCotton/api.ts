import dayjs from 'dayjs'
import {
  alsoNamed, apiGet, apiPost, compareMachineCode, flag, formatDateTime, idAsSent, listOf, number, orElse, path, record, text, textOrEmpty,
  time, type Id, type Read,
} from '@/core'
import { agreesWith, daysOfMonth, withOpenWork, type ShiftParams } from '@/kit'
import { now } from '@/platform'

/** A plate: the cotton bales laid out for one side of a plucker. */
const readPlate = record({
  id: textOrEmpty,
  /** The name of the plucker, such as "3号抓棉机". */
  name: text,
  orderNo: text,
  /** In tons. */
  weight: number,
  pluckerSide: text,
  startTime: time,
  /** One of `states`, or a code that the app doesn't know. */
  pluckerOrderStatus: text,
  /** The name of the shift in which the plate was ordered, if it is in use in a later one. Added by the app. */
  earlierShift: text,
})
export type Plate = Read<typeof readPlate>

const getPlates = (params: { startTime: string, endTime: string }) => apiGet({ url: 'mesmultidata/plucker/records', params }, listOf(readPlate))

/** Returns the plates of a shift. For the running shift, plates of earlier shifts that are still in use are included. */
export function getShiftPlates(shift: ShiftParams) {
  const load = ({ planStartTimeX, planEndTimeX }: ShiftParams) => getPlates({ startTime: planStartTimeX, endTime: planEndTimeX })
  return withOpenWork(shift, load(shift), load, {
    isOpen: ({ pluckerOrderStatus }) => pluckerOrderStatus === 'Created' || pluckerOrderStatus === 'InProgress',
    keyOf: ({ id }) => id,
    list: 'plates',
  })
}

export function getMonthPlates({ yearMonth }: { yearMonth: string }) {
  const [first, last] = daysOfMonth(yearMonth)
  return getPlates({ startTime: `${first} 00:00:00`, endTime: `${last} 23:59:59` })
}

const readPlateDetail = record({
  recordInfo: record({
    ...readPlate.fields,
    employeeName: text,
    /** In millimetres. */
    upperLimitHeight: number,
    lowerLimitHeight: number,
    /** "Outbound" once the cotton has left the store. */
    orderAddonsStatus: text,
    /** The path of the picture of the bales, below the address of the pictures' host. */
    baleArrangementDiagram: text,
  }),
  batchList: listOf(record({ batchNo: text, inspectionBatchNo: text, packageCount: number })),
})
export type PlateDetail = Read<typeof readPlateDetail>

export const getPlate = (id: string) => apiGet(path`mesmultidata/plucker/records/${id}`, readPlateDetail)

export const cancelPlate = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/cancel/${id}` })
export const bookCottonOut = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/complete/${id}` })
export const completePlate = (id: string) => apiPost({ url: path`mesmultidata/plucker/orders/manual-complete/${id}` })

/** The settings of a plucker for new cotton. Heights are in millimetres, `range` is in metres. */
const readSetting = record({ range: number, upperLimitHeight: number, lowerLimitHeight: number })
export type Setting = Required<Read<typeof readSetting>>

const readPlucker = record({
  ...readSetting.fields,
  machineId: orElse(idAsSent, ''),
  machineNumber: alsoNamed(text, 'machineNo'),
  machineName: text,
  factoryCode: idAsSent,
  workshopCode: idAsSent,
  /** Whether new cotton can be ordered for the plucker, and for which of its sides A and B. */
  isPluckerOrder: flag,
  isAPluckerOrder: flag,
  isBPluckerOrder: flag,
})
type Plucker = Read<typeof readPlucker>

/** The user's pluckers, and the user's own data, which an order for cotton must contain. */
export interface OwnPluckers {
  pluckers: readonly Plucker[]
  operator: { employeeId: Id, employeeName: string, departmentId: Id }
}

const readTasks = record({
  pluckerTaskOutput: listOf(record({ machineItems: listOf(readPlucker) })),
  currLoginUserEmployeeName: text,
  currLoginUserEmployeeId: idAsSent,
  currLoginUserDefaultDepartmentId: idAsSent,
})

export async function getOwnPluckers(): Promise<OwnPluckers> {
  const tasks = await apiGet('mesmultidata/plucker/tasks', readTasks)
  return {
    pluckers: (tasks?.pluckerTaskOutput?.flatMap(({ machineItems }) => machineItems ?? []) ?? [])
      .sort((one, other) => compareMachineCode(one.machineNumber, other.machineNumber)),
    operator: {
      employeeId: tasks?.currLoginUserEmployeeId ?? '',
      employeeName: tasks?.currLoginUserEmployeeName ?? '',
      departmentId: tasks?.currLoginUserDefaultDepartmentId ?? '',
    },
  }
}

type PlateOrder = Setting & OwnPluckers['operator'] & {
  factoryCode: Id
  machineId: Id
  machineNumber: string
  /** 0 for A, 1 for B. */
  pluckerSide: number
  workshopCode: Id
}

export const orderPlate = (data: PlateOrder) => apiPost({ url: 'mesmultidata/plucker/orders', data })

/**
 * Returns the ids of all plates of the last day or, with the ids from `before` an order, of those that the user has
 * ordered since then. Lists don't name the orderer, so the details of the new plates are loaded.
 */
export async function findOrdered({ employeeName }: Pick<PlateOrder, 'employeeName'>, before?: readonly unknown[]) {
  const at = (days: number) => formatDateTime(dayjs(now()).add(days, 'day').toDate(), 'yyyy-MM-dd HH:mm:ss')
  const plates = await getPlates({ startTime: at(-1), endTime: at(1) }) ?? []
  const ids = plates.filter(({ pluckerOrderStatus }) => pluckerOrderStatus !== 'Canceled').map(({ id }) => id)
  if (!before) return ids
  const added = ids.filter(id => !before.includes(id))
  const details = await Promise.all(added.map(getPlate))
  return added.filter((_, place) => agreesWith({ employeeName })(details[place]?.recordInfo ?? {}))
}
