/*
 * Deals out dormitory rooms to part of the people and answers which room a work number has. The
 * map is filled by one pass over the residents, whose place in the list fixes the address; roomOf
 * and the endpoint only look things up in it.
 */
import { endpoints } from '../endpoints'
import { defineEntity, type World } from '../world'
import { people, personBy, type Person } from './people'

/** Who lives in the park's dormitories, by work number. */
const rooms = defineEntity('rooms', world => {
  const chance = world.random('rooms')
  const residents = people(world).filter(() => chance.chance(0.7))
  return new Map(residents.map((person, place) => {
    // Four to a room, 15 rooms to a floor, six floors to a building: place 437 gives building 2,
    // floor 2 and room 205.
    const floor = Math.floor(place / 60) % 6 + 1
    return [person.workCode, {
      isOaPark: true,
      parkName: person.factory.parkName,
      buildingName: `${Math.floor(place / 360) + 1}号楼`,
      floorName: `${floor}层`,
      roomName: `${floor}${String(Math.floor(place % 60 / 4) + 1).padStart(2, '0')}`,
    }] as const
  }))
})

export const roomOf = (world: World, { workCode }: Person) => rooms(world).get(workCode)

export default endpoints({
  'GET hostel/hostelCheckIn/getEmployeeRoomInfo': ({ world, query: { workCode = '' } }) => {
    const person = personBy(world, 'workCode', workCode)
    const room = person && roomOf(world, person)
    return room ? [room] : []
  },
})
