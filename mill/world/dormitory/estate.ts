import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { factories } from '../people/factories'

/** A site with several mills and its own dormitories. */
export interface Park { id: number, parkCode: string, parkName: string }

/** The kind of people for whom a building is meant. */
export type House = 'men' | 'women' | 'couples' | 'guests'

export interface Building { id: number, name: string, park: Park, location: string, locationName: string, house: House }
export interface Room { code: string, name: string, floor: number, building: Building, beds: number, type: typeof roomTypes[number] }

export const parks: Park[] = factories.filter(({ parkCode }, place) => factories.findIndex(other => other.parkCode === parkCode) === place)
  .map(({ parkCode, parkName }, place) => ({ id: place + 1, parkCode, parkName }))

export const roomTypes = ['单人间', '双人间', '四人间', '夫妻房'] as const

const kinds: Record<House, Pick<Room, 'beds' | 'type'>> = {
  men: { beds: 4, type: '四人间' }, women: { beds: 4, type: '四人间' }, couples: { beds: 2, type: '夫妻房' }, guests: { beds: 1, type: '单人间' },
}

/**
 * The dormitories of each park, keyed by park code. Each building has a kind, a location, a number of floors, and a
 * number of rooms on each floor.
 */
const plan: Record<string, [House, string, number, number][]> = {
  100201: [
    ['men', '东区', 5, 12],
    ['men', '东区', 5, 12],
    ['women', '西区', 5, 12],
    ['women', '西区', 5, 12],
    ['couples', '南区', 3, 12],
    ['guests', '南区', 2, 10],
  ],
  100301: [
    ['men', '东区', 4, 12],
    ['women', '西区', 5, 12],
    ['couples', '西区', 2, 8],
    ['guests', '东区', 2, 6],
  ],
}

export const buildings: Building[] = parks.flatMap(park =>
  plan[park.parkCode]!.map(([house, locationName], place) => ({
    id: park.id * 10 + place + 1,
    name: `${place + 1}号楼`,
    park,
    location: `${park.id}${['东区', '西区', '南区'].indexOf(locationName) + 1}`,
    locationName,
    house,
  })),
)

export const rooms = defineEntity((): Room[] => buildings.flatMap(building => {
  const [, , floors, width] = plan[building.park.parkCode]![building.id % 10 - 1]!
  return Array.from({ length: floors * width }, (_, place) => {
    const floor = Math.floor(place / width) + 1
    const name = `${floor}${String(place % width + 1).padStart(2, '0')}`
    return { code: `${building.id}${name}`, name, floor, building, ...kinds[building.house] }
  })
}))

export const roomBy = (world: World, code: unknown): Room => rooms(world).find(room => room.code === code) ?? refuse('房间不存在')

/** The number of a room's type in the dictionary `HOSTEL_ROOM_TYPE`. */
export const typeNumber = ({ type }: Room) => String(roomTypes.indexOf(type) + 1)

/** The name of a room with its building, such as "1号楼101". */
export const roomName = ({ building, name }: Room) => `${building.name}${name}`

export const fullNameOf = (room: Room) => `${room.building.locationName}${roomName(room)}`
