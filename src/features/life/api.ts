import { apiGet, apiPut } from '@/core'
import type { Entry } from '@/kit'
import type { Contact, DoorPassword, Stay, UserPark } from './model'

type Params = Record<string, string | number | undefined>

export const getUserParks = async () => await apiGet<UserPark[] | null>('hostel/hostelCheckIn/getUserParkList') ?? []

/** A person's stay in a park, or null. */
export async function getStay(params: { workCode: string, parkCode: string }): Promise<Stay | null> {
  const stays = await apiGet<Stay[] | null>({ url: 'hostel/hostelCheckIn/getCheckInByWorkCodeAndType', params })
  return stays?.[0] ?? null
}

// Places of the dormitories as entries of a choice.

type Place = Record<string, string | number | null | undefined>

/** Removes duplicates. The label is the first of these fields that is filled. */
function entriesOf(places: readonly Place[] | null | undefined, code: string, ...names: string[]): Entry[] {
  const entries = new Map<string, Entry>()
  for (const place of places ?? []) {
    const [value, label] = [String(place[code] ?? ''), names.map(name => place[name]).find(Boolean)]
    if (value && label && !entries.has(value)) entries.set(value, { value, label: String(label) })
  }
  return [...entries.values()]
}

const list = (url: string, params?: Params) => apiGet<Place[] | null>({ url, params })
const pageOf = <Row>(url: string, params: Params) =>
  apiGet<{ records?: Row[] | null } | null>({ url, params: { current: 1, size: 1000, ...params } })

/** Parks by id. The session names them by code, so the codes are kept as well. */
export async function getParks(): Promise<(Entry & { codes: string[] })[]> {
  const parks = await list('hostel/hostelBuildingInfo/getParkList') ?? []
  const codesOf = (id: string) => parks
    .filter(park => String(park.id) === id)
    .flatMap(({ parkCode, buildingCode }) => [parkCode, buildingCode])
    .filter(code => !!code)
    .map(String)
  return entriesOf(parks, 'id', 'buildingName', 'parkName').map(park => ({ ...park, codes: codesOf(park.value) }))
}

/** The parks in which a user can ask for a room. */
export const getAllParks = async () => entriesOf(await list('hostel/hostelBuildingInfo/getAllParkInfo'), 'id', 'buildingName')

export const getLocations = async (parkId: string) =>
  entriesOf(await list('hostel/hostelBuildingInfo/getBuildingLocation', { parkId }), 'buildingLocation', 'buildingLocationName')

export async function getBuildings([parkId, buildingLocation]: readonly [parkId: string, location?: string]) {
  const page = await pageOf<Place>('hostel/hostelBuildingInfo/queryBuilding', { parkId, parentId: parkId, buildingLocation })
  return entriesOf(page?.records, 'id', 'buildingName')
}

export const getRooms = async ([parentId, buildingLocation, buildingNo]: readonly [parkId: string, location: string, building: string]) =>
  entriesOf(
    await list('hostel/hostelRoomInfo/getRoomList', { parentId, buildingLocation, buildingNo, buildingType: '6' }),
    'buildingCode',
    'buildingName',
  )

/** Rooms of a building without a location. This endpoint returns their full names. */
export async function getRoomsOf(buildingId: string) {
  const page = await pageOf<{ rooms?: Place[] | null }>('hostel/hostelRoomInfo/page', { buildingId })
  return entriesOf(page?.records?.flatMap(({ rooms }) => rooms ?? []), 'roomCode', 'roomName')
}

export const getContacts = async () => await apiGet<Contact[] | null>('admin/logisticsStaffContact/list') ?? []

export const getDoorPasswords = async (workCode: string) =>
  await apiGet<DoorPassword[] | null>({ url: 'hostel/hostelCheckIn/getEmployeeLockKeyInfo', params: { workCode } }) ?? []

/** Marks a door password as seen by its owner. */
export const noteSeen = (lockKeyId: string) => apiPut({ url: 'hostel/hostelCheckIn/updateLockKeyViewStatus', data: { lockKeyId } })
