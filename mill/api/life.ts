import { writeTime } from '../clock'
import { makeName } from '../data/names'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import { defineEntity } from '../world'
import { type Building, buildings, fullNameOf, type Park, parks, rooms } from '../world/dormitory/estate'
import { mealBalance } from '../world/dormitory/mealCards'
import { checkOwn, parkOf, stayIn, stayRow, staysOf } from '../world/dormitory/stays'
import { people, personBy } from '../world/people/people'

/** Ids of the stays whose door password the resident has read. */
const readKeys = defineEntity(() => new Set<string>())

const parkRow = ({ id, parkCode, parkName }: Park) => ({ id, buildingName: parkName, parkName, parkCode, buildingCode: parkCode })

const buildingRow = ({ id, name, location, locationName }: Building) => ({
  id,
  buildingName: name,
  buildingLocation: location,
  buildingLocationName: locationName,
})

/** The buildings of the requested park, or only those at the requested location. */
const requestedBuildings = ({ parkId, parentId = parkId, buildingLocation }: Record<string, string | undefined>) =>
  buildings.filter(({ park, location }) => String(park.id) === parentId && (!buildingLocation || location === buildingLocation))

const canteens = ['汉餐厅', '清真餐厅']
const offices: Record<string, string> = { hqgly_room: '员工公寓', hqgly_repair: '公寓维修', hqgly_inspect: '公寓巡检' }

export default endpoints({
  'GET hostel/hostelBuildingInfo/getParkList': () => parks.map(parkRow),
  'GET hostel/hostelBuildingInfo/getAllParkInfo': () => parks.map(parkRow),

  // Returns an entry for each building, so a location with several buildings is repeated.
  'GET hostel/hostelBuildingInfo/getBuildingLocation': ({ query }) =>
    requestedBuildings({ parkId: query.parkId }).map(({ location, locationName }) => ({
      buildingLocation: location,
      buildingLocationName: locationName,
    })),

  'GET hostel/hostelBuildingInfo/queryBuilding': ({ query }) => pageOf(requestedBuildings(query), query, buildingRow),

  'GET hostel/hostelRoomInfo/getRoomList': ({ world, query: { buildingNo } }) =>
    rooms(world)
      .filter(({ building }) => String(building.id) === buildingNo)
      .map(({ code, name }) => ({ buildingCode: code, buildingName: name })),

  // The rooms of a building, grouped by floor.
  'GET hostel/hostelRoomInfo/page': ({ world, query }) => {
    const inside = rooms(world).filter(({ building }) => String(building.id) === query.buildingId)
    const floors = [...new Set(inside.map(({ floor }) => floor))]
    return pageOf(floors, query, floor => ({
      floorName: `${floor}层`,
      rooms: inside.filter(room => room.floor === floor).map(room => ({ roomCode: room.code, roomName: fullNameOf(room) })),
    }))
  },

  // Contacts for the residents of the dormitories: offices and canteens. One canteen has no phone number.
  'GET admin/logisticsStaffContact/list': ({ world }) => {
    const chance = world.random('kitchens')
    return [
      ...people(world)
        .filter(({ username }) => username in offices)
        .map(({ username, name, phone }) => ({ locationName: offices[username], name, phone })),
      ...canteens.map((locationName, place) => ({
        locationName,
        name: makeName(chance, place === 0, place === 1),
        phone: place ? '' : `139${chance.whole(10_000_000, 99_999_999)}`,
      })),
    ].map((row, place) => ({ id: place + 1, ...row }))
  },

  // The parks in which the user works or lives. The park of the user's mill comes first.
  'GET hostel/hostelCheckIn/getUserParkList': ({ world, user }) =>
    parks.filter(park => park.parkCode === user.factory.parkCode || stayIn(world, user, park))
      .sort((a, b) => Number(b.parkCode === user.factory.parkCode) - Number(a.parkCode === user.factory.parkCode))
      .map(({ id, parkCode, parkName }) => ({ parkId: id, parkCode, parkName })),

  'GET hostel/hostelCheckIn/getCheckInByWorkCodeAndType': ({ world, user, query: { workCode = user.workCode, parkCode = '' } }) => {
    checkOwn(user, { workCode })
    const person = personBy(world, 'workCode', workCode)
    const stay = person && stayIn(world, person, { parkCode })
    return stay ? [{ ...stayRow(world, stay), mealCardBalance: mealBalance(world, stay.person) }] : []
  },

  // The door passwords of the user's own rooms. Nobody may read the door password of another person.
  'GET hostel/hostelCheckIn/getEmployeeLockKeyInfo': ({ world, user, query: { workCode = user.workCode } }) => {
    if (workCode !== user.workCode) refuse('您不能查看他人的门锁密码')
    return staysOf(world, user).map(stay => ({
      lockKeyId: stay.id,
      lockKey: String(world.random(`door ${stay.id}`).whole(100_000, 999_999)),
      parkName: parkOf(stay).parkName,
      buildingName: stay.room.building.name,
      roomName: stay.room.name,
      updateTime: writeTime(stay.begins),
      isView: readKeys(world).has(stay.id) ? '1' : '0',
    }))
  },

  'PUT hostel/hostelCheckIn/updateLockKeyViewStatus': ({ world, user, body }) => {
    const stay = staysOf(world, user).find(({ id }) => id === String(body.lockKeyId)) ?? refuse('门锁密码不存在')
    readKeys(world).add(stay.id)
  },
})
