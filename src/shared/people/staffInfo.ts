import { apiGet, onSessionEnd, path, useSystemStore } from '@/core'
import { records } from '@/platform'

/** What is known of an employee; whoever opens his card says what he knows already. */
export interface StaffCardInfo {
  workCode?: string | null
  name?: string | null
  avatarUrl?: string | null
  phone?: string | null
  dept?: string | null
  post?: string | null
  processName?: string | null
  roomInfo?: string | null
  /** Those that he tends now. */
  machines?: readonly string[] | null
}

const oneDay = 24 * 60 * 60 * 1000
const family = 'worker_info_'
/** Each user has his own: this code only comes with the first card, so it may miss the end of a session. */
const keptUnder = (workCode: string) => `${family}${useSystemStore().sessionInfo?.userId}_${workCode}`

onSessionEnd(() => void records.clear(family))

/** What was known of him within the last day. */
export const getKeptStaffInfo = (workCode: string) => records.get<StaffCardInfo>(keptUnder(workCode))

/** `onWork` gets the room and the work of the employee also where the other details fail. */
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
  // who tends which machine changes with the shift
  void records.set(keptUnder(workCode), { ...info, machines: undefined }, oneDay).catch(nothing)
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

/** Who somebody is. */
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

/** The back end answers with the name alone, with one process, or with several. */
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
