/*
 * Answers questions about dormitory stays: parks, check-ins, rooms, fellow residents and door
 * passwords. The stays themselves come from the dormitory modules, while the only state kept here
 * is which door passwords have been read. Most calls settle who may ask before they look anything
 * up, and the rows are put together anew for each call.
 */
import { writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { defineEntity } from '../world'
import { parks, roomBy } from './dormitory/estate'
import { mealBalance } from './dormitory/mealCards'
import { checkOwn, hasLivedIn, isAdministrator, parkOf, residentsOf, stayIn, stayRow, staysOf } from './dormitory/stays'
import { personBy } from './people'

/** Whose password of which door has been read, by the id of his stay. */
const readKeys = defineEntity('door passwords read', () => new Set<string>())

export default endpoints({
  // Where he works and where he lives.
  'GET hostel/hostelCheckIn/getUserParkList': ({ world, user }) =>
    parks.filter(park => park.parkCode === user.factory.parkCode || stayIn(world, user, park))
      .sort((a, b) => Number(b.parkCode === user.factory.parkCode) - Number(a.parkCode === user.factory.parkCode))
      .map(({ id, parkCode, parkName }) => ({ parkId: id, parkCode, parkName })),

  'GET hostel/hostelCheckIn/getCheckInByWorkCodeAndType': ({ world, user, query: { workCode = user.workCode, parkCode = '' } }) => {
    checkOwn(user, { workCode })
    const person = personBy(world, 'workCode', workCode)
    // Gives at most one stay, the one in the asked park, yet the answer is a list: empty for an
    // unknown work number or no stay there.
    const stay = person && stayIn(world, person, { parkCode })
    return stay ? [{ ...stayRow(world, stay), mealCardBalance: mealBalance(world, stay.person) }] : []
  },

  // The staff card shows everybody's.
  'GET hostel/hostelCheckIn/getEmployeeRoomInfo': ({ world, query: { workCode = '' } }) => {
    // All stays of the person are listed, whichever park they are in; an unknown work number gives
    // an empty list.
    const person = personBy(world, 'workCode', workCode)
    return (person ? staysOf(world, person) : []).map(stay => ({
      isOaPark: parkOf(stay).parkCode === stay.person.factory.parkCode,
      parkName: parkOf(stay).parkName,
      buildingName: `${stay.room.building.locationName}${stay.room.building.name}`,
      floorName: `${stay.room.floor}层`,
      roomName: stay.room.name,
    }))
  },

  'GET hostel/hostelCheckIn/getCheckInByRoomCode': ({ world, user, query }) => {
    const room = roomBy(world, query.roomCode)
    // Besides administrators, those who have lived in the room may see who its residents are.
    if (!isAdministrator(user) && !hasLivedIn(world, user, room)) refuse('您不能查看该房间')
    return residentsOf(world, room).map(({ name, workCode, factory }) => ({ workName: name, workCode, factoryCode: factory.factoryCode }))
  },

  'GET hostel/hostelCheckIn/getEmployeeInfo': ({ world, user, query: { workCode = '' } }) => {
    // Comes before the lookup, so a refused caller doesn't learn whether the work number exists.
    checkOwn(user, { workCode })
    const { name, phone } = personBy(world, 'workCode', workCode) ?? refuse('未找到该员工')
    return { workCode, workName: name, contactPhone: phone }
  },

  // Door passwords are for their owner alone.
  'GET hostel/hostelCheckIn/getEmployeeLockKeyInfo': ({ world, user, query: { workCode = user.workCode } }) => {
    // Without a work number the user's own is assumed, so only a differing one is refused.
    if (workCode !== user.workCode) refuse('您不能查看他人的门锁密码')
    // One row for each stay. The password is not stored but drawn under the stay's id, so changing
    // that key would change the passwords shown.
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
    // Searches only the user's own stays, so the id of somebody else's is refused just like one
    // that doesn't exist.
    const stay = staysOf(world, user).find(({ id }) => id === String(body.lockKeyId)) ?? refuse('门锁密码不存在')
    // Marking a stay twice changes nothing; from the first time on, isView is 1 for it.
    readKeys(world).add(stay.id)
  },
})
