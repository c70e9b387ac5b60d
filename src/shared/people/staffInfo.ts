import { apiGet, onSessionEnd, path, useSystemStore } from '@/core'
import { records } from '@/platform'

/** Data about an employee. The opener of the card passes what it has. */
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
/** The cache key contains the user's id. This module loads with the first card and may miss an earlier sign-out. */
const cacheKeyOf = (workCode: string) => `${cachePrefix}${useSystemStore().sessionInfo?.userId}_${workCode}`

onSessionEnd(() => void records.clear(cachePrefix))

/** The data about an employee that was cached within the last day. */
export const getCachedStaffInfo = (workCode: string) => records.get<StaffCardInfo>(cacheKeyOf(workCode))

/** Loads the data about an employee. `onWork` receives the room and the work even if the other details fail to load. */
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

interface Details {
  avatar?: string | null
  oaAvatar?: string | null
  name?: string | null
  phone?: string | null
  deptList?: { name: string }[] | null
  postList?: { postName: string }[] | null
}

/** Loads the name, phone, department and post of an employee. */
export async function getDetails(workCode: string): Promise<StaffCardInfo> {
  const { avatar, oaAvatar, name, phone, deptList, postList } = await apiGet<Details>(path`admin/user/emwdetails/${workCode}`)
  return { workCode, name, phone, avatarUrl: avatar || oaAvatar, dept: deptList?.[0]?.name, post: postList?.[0]?.postName }
}

type Room = Partial<Record<'parkName' | 'buildingName' | 'floorName' | 'roomName', string | null>> & { isOaPark?: boolean }

async function getRoom(workCode: string) {
  const rooms = await apiGet<Room[] | null>({ url: 'hostel/hostelCheckIn/getEmployeeRoomInfo', params: { workCode } })
  const room = rooms?.find(({ isOaPark }) => isOaPark) ?? rooms?.[0]
  return [room?.parkName, room?.buildingName, room?.floorName, room?.roomName].filter(Boolean).join('--')
}

interface Work { processName?: string | null, machineCodes?: string[] | null }

/** The back end returns a process name, one process or several. */
export async function getWork(workCode: string) {
  const reply = await apiGet<string | Work | Work[] | null>(
    'mesmultidata/AppEmployees/{jobType}/getProcessNameByJobNum/' + path`${workCode}`,
  )
  const work = [reply ?? []].flat().map(part => (typeof part === 'string' ? { processName: part } : part))
  return {
    processName: work.map(({ processName }) => processName).filter(Boolean).join('、'),
    machines: work.flatMap((part: Work) => part.machineCodes ?? []),
  }
}
