import { addTime, DAY, earliestFirst, readTime } from '../../clock'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { isApproved, Status, statusOf, type Request } from '../workflow/request'
import { requests, requestsOf } from '../workflow/store'
import { parks, rooms, type Park, type Room } from './estate'
import { firstStays, type Stay } from './firstStays'

/** The form of a dormitory request: for a room, for leaving it, or for another room. */
export interface DormitoryForm {
  applyDesc: string
  day: string
  isSingle: 1 | 2
  kind?: Stay['kind']
  lastDay?: string
  parkCode?: string
  /** Id of the stay that should end or move to another room. The default is the stay in the park where the applicant works. */
  stayId?: string
  applyAttachIds?: string
  normalAttach?: string
}

/** Codes of the dormitory requests: check-in, check-out and room change. */
export const roomItems = ['P004', 'P006', 'P009'] as const
export type RoomItem = typeof roomItems[number]
/** The id that the dormitories use for a dormitory request. It differs from the id that approvers use. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`

const isRoomRequest = ({ itemCode }: Request) => roomItems.some(item => item === itemCode)

/**
 * The time at which the dormitory administrator handles an approved request: a day after its approval, but not before
 * 10:00 on the requested day.
 */
export function handledAt(request: Request): Date | undefined {
  if (!isApproved(request)) return undefined
  const agreed = request.steps.at(-1)!.decision!.at.getTime()
  return new Date(Math.max(agreed + DAY, readTime(`${(request.form() as DormitoryForm).day} 10:00:00`).getTime()))
}

const allStays = defineEntity(world => ({ all: [...firstStays(world)], stayByRequest: new Map<Request, Stay | undefined>() }))

/**
 * Returns all stays in the dormitories, including past ones. First carries out the requests that the administrator
 * has handled since the last call.
 */
export function stays(world: World): Stay[] {
  const { all, stayByRequest } = allStays(world)
  const due = requests(world).filter(request => isRoomRequest(request) && !stayByRequest.has(request))
    .flatMap(request => {
      const at = handledAt(request)
      return at && at <= world.now() ? [{ request, at }] : []
    })
    .sort(earliestFirst(({ at }) => at))
  for (const { request, at } of due) stayByRequest.set(request, handleRequest(all, world, request, at))
  return all
}

/** The stay that a dormitory request created or ended. Undefined until the administrator has handled the request. */
export function stayFrom(world: World, request: Request): Stay | undefined {
  stays(world)
  return allStays(world).stayByRequest.get(request)
}

export const isAt = ({ begins, ends }: Stay, time: Date) => begins <= time && !(ends && ends <= time)

/** The applicant's stay to which a dormitory request refers. Undefined if there is none at that time. */
function stayAbout(all: Stay[], request: Request, at: Date) {
  const { stayId } = request.form() as DormitoryForm
  return all.find(stay => stay.person === request.applicant && isAt(stay, at)
    && (stayId ? stay.id === stayId : stay.room.building.park === parkOfRequest(request)))
}

/** The park in which the applicant wants a room. The default is the park where the applicant works. */
export const parkOfRequest = ({ applicant, form }: Request): Park =>
  parks.find(({ parkCode }) => parkCode === ((form() as DormitoryForm).parkCode ?? applicant.factory.parkCode))!

/** Whether the applicant has an open request about this stay, or for a room in this park. */
export const hasOpenRequest = (world: World, applicant: Person, about: { stayId: string } | { parkCode: string }) =>
  roomItems.flatMap(item => requestsOf(world, applicant, item)).some(request => {
    const status = statusOf(request)
    const isOpen = status === Status.inApproval || (status === Status.done && handledAt(request)! > world.now())
    if (!isOpen) return false
    if ('parkCode' in about) return request.itemCode === 'P004' && parkOfRequest(request).parkCode === about.parkCode
    return request.itemCode !== 'P004' && stayOfRequest(world, request)?.id === about.stayId
  })

/** The stay to which a dormitory request referred when it was sent. */
export const stayOfRequest = (world: World, request: Request) => stayAbout(stays(world), request, request.started)

function handleRequest(all: Stay[], world: World, request: Request, at: Date): Stay | undefined {
  const { itemCode, applicant, form } = request
  const wanted = form() as DormitoryForm
  const own = stayAbout(all, request, at)
  if (itemCode === 'P004') {
    // An applicant who already has a room in this park doesn't get a second one. If the stay began after the request, the
    // room is the one that was asked for.
    if (own) return own.begins >= request.started ? own : undefined
  } else {
    if (!own) return undefined
    own.ends = at
    if (itemCode === 'P006') return own
  }
  const { isSingle, kind = own?.kind ?? '长期', lastDay = own?.lastDay } = wanted
  const park = own?.room.building.park ?? parkOfRequest(request)
  const room = freeRoom(all, world, park, applicant, { isSingle, kind }, at, own?.room)
  const stay: Stay = {
    id: String(30_001 + all.length), person: applicant, room, kind, isSingle, begins: at, lastDay,
    ends: lastDay ? addTime(readTime(lastDay), DAY) : undefined,
  }
  all.push(stay)
  return stay
}

/** Finds a room with a free bed in a suitable building. If all rooms are full, the first one gets an additional resident. */
function freeRoom(
  all: Stay[],
  world: World,
  park: Park,
  { isWoman }: Person,
  { isSingle, kind }: Pick<Stay, 'isSingle' | 'kind'>,
  at: Date,
  former?: Room,
): Room {
  const house = isSingle === 2 ? 'couples' : kind === '差旅' ? 'guests' : isWoman ? 'women' : 'men'
  const fitting = rooms(world).filter(room => room.building.park === park && room.building.house === house && room !== former)
  const taken = (room: Room) => all.filter(stay => stay.room === room && isAt(stay, at)).length
  return fitting.find(room => taken(room) < (isSingle === 2 ? 1 : room.beds)) ?? fitting[0]!
}
