import { writeDay } from '../../clock'
import { refuse } from '../../endpoints'
import type { World } from '../../world'
import type { Person } from '../people/people'
import { fullNameOf, roomName, typeNumber, type Park, type Room } from './estate'
import type { Stay } from './firstStays'
import { meterAt } from './meters'
import { isAt, stays } from './moves'

export const parkOf = ({ room }: Stay) => room.building.park

/** The rooms in which a person lives now. The one in the park where the person works comes first. */
export const staysOf = (world: World, person: Person): Stay[] =>
  stays(world).filter(stay => stay.person === person && isAt(stay, world.now()))
    .sort((a, b) => Number(isAtHome(b)) - Number(isAtHome(a)))

const isAtHome = (stay: Stay) => parkOf(stay).parkCode === stay.person.factory.parkCode

export const stayIn = (world: World, person: Person, { parkCode }: Pick<Park, 'parkCode'>) =>
  staysOf(world, person).find(stay => parkOf(stay).parkCode === parkCode)

export const residentsOf = (world: World, room: Room, time = world.now()): Person[] =>
  stays(world).filter(stay => stay.room === room && isAt(stay, time)).map(({ person }) => person)

/** Whether a person lives in a room, or has lived there before. */
export const hasLivedIn = (world: World, person: Person, room: Room) =>
  stays(world).some(stay => stay.room === room && stay.person === person)

export const isAdministrator = ({ permissions }: Person) => Boolean(permissions?.length)

/** Refuses requests for the data of another person, unless the user is a dormitory administrator. */
export function checkOwn(user: Person, { workCode }: Pick<Person, 'workCode'>) {
  if (user.workCode !== workCode && !isAdministrator(user)) refuse('您不能查看他人的信息')
}

export function stayRow(world: World, stay: Stay) {
  const { id, person, room, kind, isSingle, begins, lastDay } = stay
  const { balance, water, electricity } = meterAt(world, room)
  const { parkCode, parkName } = parkOf(stay)
  return {
    id,
    workCode: person.workCode,
    workName: person.name,
    parkCode,
    parkName,
    buildingLocation: room.building.locationName,
    fullRoomName: fullNameOf(room),
    roomName: roomName(room),
    roomCode: room.code,
    roomType: typeNumber(room),
    checkInType: kind,
    isSingle,
    startDate: writeDay(begins),
    expectTime: lastDay ? `${lastDay} 00:00:00` : '',
    meterBalance: balance,
    waterMeterReading: water,
    electricityMeterReading: electricity,
  }
}
