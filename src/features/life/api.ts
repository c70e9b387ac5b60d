import { apiGet, apiPut, byName, firstText, listOf, listOrEmpty, pageOf, record, text, type Read, type Reader } from '@/core'
import { getAllRows, type Entry } from '@/kit'
import { readContact, readDoorPassword, readStay, readUserPark, type Stay } from './model'

type Params = Record<string, string | number | undefined>

export const getUserParks = () => apiGet('hostel/hostelCheckIn/getUserParkList', listOrEmpty(readUserPark))

/** Returns a person's present stay in the dormitory of a park, or null. */
export async function getStay(params: { workCode: string, parkCode: string }): Promise<Stay | null> {
  const stays = await apiGet({ url: 'hostel/hostelCheckIn/getCheckInByWorkCodeAndType', params }, listOf(readStay))
  return stays?.[0] ?? null
}

// Places of the dormitories. The requests return them as entries of a choice.

const readPlace = byName(text)
type Place = Read<typeof readPlace>

/** Turns places into entries of a choice, without duplicates. The label is the first field of `names` that is filled. */
function entriesOf(places: readonly Place[] = [], code: string, ...names: string[]): Entry[] {
  const entries = new Map<string, Entry>()
  for (const place of places) {
    const [value, label] = [place[code], firstText(place, ...names)]
    if (value && label && !entries.has(value)) entries.set(value, { value, label })
  }
  return [...entries.values()]
}

const getPlaces = (url: string, params?: Params) => apiGet({ url, params }, listOf(readPlace))
const getAll = <Row>(url: string, params: Params, read: Reader<Row>) =>
  getAllRows(page => apiGet({ url, params: { ...page, ...params } }, pageOf(read)), 1000)

/**
 * Returns the parks, identified by their ids. The session knows only the code of the user's park, so the codes are
 * returned too.
 */
export async function getParks(): Promise<(Entry & { codes: string[] })[]> {
  const parks = await getPlaces('hostel/hostelBuildingInfo/getParkList') ?? []
  const codesOf = (id: string) => parks
    .filter(park => park.id === id)
    .flatMap(({ parkCode, buildingCode }) => [parkCode || [], buildingCode || []].flat())
  return entriesOf(parks, 'id', 'buildingName', 'parkName').map(park => ({ ...park, codes: codesOf(park.value) }))
}

/** Returns the parks in which a user can ask for a room. */
export const getAllParks = async () => entriesOf(await getPlaces('hostel/hostelBuildingInfo/getAllParkInfo'), 'id', 'buildingName')

export const getLocations = async (parkId: string) =>
  entriesOf(await getPlaces('hostel/hostelBuildingInfo/getBuildingLocation', { parkId }), 'buildingLocation', 'buildingLocationName')

export async function getBuildings([parkId, buildingLocation]: readonly [parkId: string, location?: string]) {
  const buildings = await getAll('hostel/hostelBuildingInfo/queryBuilding', { parkId, parentId: parkId, buildingLocation }, readPlace)
  return entriesOf(buildings, 'id', 'buildingName')
}

export const getRooms = async ([parentId, buildingLocation, buildingNo]: readonly [parkId: string, location: string, building: string]) =>
  entriesOf(
    await getPlaces('hostel/hostelRoomInfo/getRoomList', { parentId, buildingLocation, buildingNo, buildingType: '6' }),
    'buildingCode',
    'buildingName',
  )

/** Returns the rooms of a building in a park without locations. This endpoint has the full names of the rooms. */
export async function getRoomsOf(buildingId: string) {
  const floors = await getAll('hostel/hostelRoomInfo/page', { buildingId }, record({ rooms: listOf(readPlace) }))
  return entriesOf(floors.flatMap(({ rooms }) => rooms ?? []), 'roomCode', 'roomName')
}

export const getContacts = () => apiGet('admin/logisticsStaffContact/list', listOrEmpty(readContact))

export const getDoorPasswords = (workCode: string) =>
  apiGet({ url: 'hostel/hostelCheckIn/getEmployeeLockKeyInfo', params: { workCode } }, listOrEmpty(readDoorPassword))

/** Marks the password of a door as seen by the resident. */
export const noteSeen = (lockKeyId: string) => apiPut({ url: 'hostel/hostelCheckIn/updateLockKeyViewStatus', data: { lockKeyId } })
