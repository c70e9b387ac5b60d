/*
 * Lets forms pick a place in the dormitories step by step: park, location, building, floor and
 * room. The answers are read from the estate's parks, buildings and rooms, and nothing is changed
 * here. Ids in a query are text, so the numbers of the estate are turned into text before they are
 * compared.
 */
import { endpoints } from '../endpoints'
import { pageOf } from '../page'
import { buildings, fullNameOf, parks, rooms, type Building, type Park } from './dormitory/estate'

/**
 * Names and codes appear twice, so that a park can also be read with the field names of a
 * building.
 */
const parkRow = ({ id, parkCode, parkName }: Park) => ({ id, buildingName: parkName, parkName, parkCode, buildingCode: parkCode })
const buildingRow = ({ id, name, location, locationName }: Building) => ({
  id,
  buildingName: name,
  buildingLocation: location,
  buildingLocationName: locationName,
})

/** The houses of a park, or of one location in it. */
const housesAsked = ({ parkId, parentId = parkId, buildingLocation }: Record<string, string | undefined>) =>
  buildings.filter(({ park, location }) => String(park.id) === parentId && (!buildingLocation || location === buildingLocation))

/**
 * In `housesAsked`, `parentId` wins over `parkId` if both are sent; with neither, no building
 * matches. An empty location counts as none.
 */
export default endpoints({
  'GET hostel/hostelBuildingInfo/getParkList': () => parks.map(parkRow),
  'GET hostel/hostelBuildingInfo/getAllParkInfo': () => parks.map(parkRow),

  // One entry for each building, so a location with several comes several times.
  'GET hostel/hostelBuildingInfo/getBuildingLocation': ({ query }) =>
    housesAsked({ parkId: query.parkId }).map(({ location, locationName }) => ({
      buildingLocation: location,
      buildingLocationName: locationName,
    })),

  'GET hostel/hostelBuildingInfo/queryBuilding': ({ query }) => pageOf(housesAsked(query), query, buildingRow),

  'GET hostel/hostelRoomInfo/getRoomList': ({ world, query: { buildingNo } }) =>
    rooms(world)
      .filter(({ building }) => String(building.id) === buildingNo)
      .map(({ code, name }) => ({ buildingCode: code, buildingName: name })),

  // The rooms come by their floors.
  'GET hostel/hostelRoomInfo/page': ({ world, query }) => {
    const inside = rooms(world).filter(({ building }) => String(building.id) === query.buildingId)
    // The set keeps each floor once, in the order in which the rooms first mention it. Pages are
    // made of floors, so the rooms of one floor aren't torn apart.
    const floors = [...new Set(inside.map(({ floor }) => floor))]
    return pageOf(floors, query, floor => ({
      floorName: `${floor}层`,
      rooms: inside.filter(room => room.floor === floor).map(room => ({ roomCode: room.code, roomName: fullNameOf(room) })),
    }))
  },
})
