import { addTime, DAY, readTime, writeDay } from '../../clock'
import { defineEntity } from '../../world'
import { isDemoAccount, people, personBy, type Person } from '../people/people'
import { parks, rooms, type House, type Room } from './estate'

/** The time that a person spends in one room of a dormitory. */
export interface Stay {
  id: string
  person: Person
  room: Room
  kind: '长期' | '差旅'
  /** 1 for a person who lives alone, 2 for a couple. */
  isSingle: 1 | 2
  begins: Date
  /** The last day of a guest's stay. Undefined for residents. */
  lastDay?: string
  /** The time at which the person leaves the room. Undefined if that isn't known yet. */
  ends?: Date
}

/**
 * The stays that exist when the simulation begins. Two demo accounts share a room, and a third one is also a guest in
 * the other park.
 */
export const firstStays = defineEntity((world): Stay[] => {
  const chance = world.random('rooms')
  const housed = people(world).filter(person => {
    const wantsRoom = chance.chance(0.7)
    return person.post.roleCode !== 'NEW_USER' && (wantsRoom || isDemoAccount(person))
  })
  const stays: Stay[] = []
  const dayFrom = (days: number) => writeDay(addTime(world.began, days * DAY))
  /**
   * Returns a person's first day in the room. For demo accounts it is recent, so that their history still holds the
   * request for this room.
   */
  const since = (person: Person) => isDemoAccount(person) ? dayFrom(-world.random(`stay ${person.workCode}`).whole(6, 300)) : person.hired
  const moveIn = (person: Person, room: Room, more: Partial<Stay> = {}) =>
    stays.push({ id: String(30_001 + stays.length), person, room, kind: '长期', isSingle: 1, begins: readTime(since(person)), ...more })

  const mates = ['xswxg', 'dqwxg'].map(name => personBy(world, 'username', name)!)
  for (const park of parks) {
    const here = housed.filter(({ factory }) => factory.parkCode === park.parkCode)
    const inHouse = (house: House) => rooms(world).filter(({ building }) => building.park === park && building.house === house)
    const others = here.filter(person => !isDemoAccount(person))
    const [wives, husbands] = [true, false].map(isWoman =>
      others.filter(person => person.isWoman === isWoman).filter((_, place) => place % 12 === 5),
    )
    const couples = husbands!.slice(0, wives!.length).map((husband, place) => [husband, wives![place]!])
    couples.forEach((couple, place) => couple.forEach(person => moveIn(person, inHouse('couples')[place]!, { isSingle: 2 })))

    const married = new Set(couples.flat())
    for (const [house, isWoman] of [['men', false], ['women', true]] as const) {
      const waiting = here.filter(person => person.isWoman === isWoman && !married.has(person))
        .sort((a, b) => Number(mates.includes(b)) - Number(mates.includes(a)))
      for (const room of inHouse(house)) waiting.splice(0, chance.chance(0.25) ? 3 : 4).forEach(person => moveIn(person, room))
    }
  }

  const guest = personBy(world, 'username', 'sczg')!
  moveIn(guest, rooms(world).find(({ building }) => building.park === parks[1] && building.house === 'guests')!,
    { kind: '差旅', begins: readTime(dayFrom(-6)), lastDay: dayFrom(24), ends: readTime(dayFrom(25)) })
  return stays
})
