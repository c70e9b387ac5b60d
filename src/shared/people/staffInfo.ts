import { alsoNamed, apiGet, flag, listOf, oneOrMoreOf, path, record, text } from '@/core'
import { records } from '@/platform'

/** Data about an employee. A page that opens the card passes the fields that it knows. */
export interface StaffCardInfo {
  workCode?: string | null
  name?: string | null
  avatarUrl?: string | null
  phone?: string | null
  dept?: string | null
  post?: string | null
  processName?: string | null
  roomInfo?: string | null
  /** The machines that the employee tends now. */
  machines?: readonly string[] | null
}

const oneDay = 24 * 60 * 60 * 1000
const cachePrefix = 'worker_info_'
const cacheKeyOf = (workCode: string) => `${cachePrefix}${workCode}`

/** The data about an employee that was cached within the last day. */
export const getCachedStaffInfo = (workCode: string) => records.get<StaffCardInfo>(cacheKeyOf(workCode))

/**
 * Loads the data about an employee. `onWork` receives the room, the processes and the machines even if the other
 * details fail to load.
 */
export async function getStaffInfo(workCode: string, onWork: (known: StaffCardInfo) => void): Promise<StaffCardInfo> {
  const nothing = () => undefined
  const [details, roomInfo, work] = await Promise.all([
    getDetails(workCode).catch((error: Error) => error),
    getRoom(workCode).catch(nothing),
    getWork(workCode).catch(nothing),
  ])
  onWork({ roomInfo, ...work })
  if (details instanceof Error) throw details
  const info = { ...details, roomInfo, ...work }
  // Machines aren't cached, since they change with the shift.
  void records.set(cacheKeyOf(workCode), { ...info, machines: undefined }, oneDay).catch(nothing)
  return info
}

const readDetails = record({
  avatar: alsoNamed(text, 'oaAvatar'),
  name: text,
  phone: text,
  deptList: listOf(record({ name: text })),
  deptName: text,
  postList: listOf(record({ postName: text })),
  postName: text,
})

/** Loads the name, phone, department and post of an employee. */
export async function getDetails(workCode: string): Promise<StaffCardInfo> {
  const person = await apiGet(path`admin/user/emwdetails/${workCode}`, readDetails)
  return {
    workCode,
    name: person?.name,
    phone: person?.phone,
    avatarUrl: person?.avatar,
    dept: person?.deptList?.[0]?.name || person?.deptName,
    post: person?.postList?.[0]?.postName || person?.postName,
  }
}

const readRoom = record({ parkName: text, buildingName: text, floorName: text, roomName: text, isOaPark: flag })

async function getRoom(workCode: string) {
  const rooms = await apiGet({ url: 'hostel/hostelCheckIn/getEmployeeRoomInfo', params: { workCode } }, listOf(readRoom))
  const room = rooms?.find(({ isOaPark }) => isOaPark) ?? rooms?.[0]
  return [room?.parkName, room?.buildingName, room?.floorName, room?.roomName].filter(Boolean).join('--')
}

const readProcess = record({ processName: text, machineCodes: listOf(text) })

/** Reads the processes of an employee. The back end sends a process name, one process or several. */
const readWork = oneOrMoreOf(sent => readProcess(typeof sent === 'string' ? { processName: sent } : sent))

export async function getWork(workCode: string) {
  const work = await apiGet('mesmultidata/AppEmployees/{jobType}/getProcessNameByJobNum/' + path`${workCode}`, readWork) ?? []
  return {
    processName: work.map(({ processName }) => processName).filter(Boolean).join('、'),
    machines: work.flatMap(({ machineCodes }) => machineCodes ?? []),
  }
}
