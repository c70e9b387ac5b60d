import { defineEntity, type World } from '../../world'
import { machinesIn, type Machine } from '../machines/machines'
import { colleaguesOf, type Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

const offices = ['园区办公室', '运营部', '试验室', '后勤部']

/**
 * The regular machines of each person, keyed by work number and process. People with the same post and shift group
 * divide the machines evenly among themselves.
 */
const machinesByPerson = defineEntity(() => new Map<string, readonly Machine[]>())

export function usualMachines(world: World, person: Person, processCode = person.post.process): readonly Machine[] {
  const name = `${person.workCode} ${processCode}`
  const known = machinesByPerson(world).get(name)
  if (known) return known
  const all = person.post.leads || offices.includes(person.post.department) ? [] : machinesIn(world, person.factory, processCode)
  const mates = colleaguesOf(world, person)
  const upTo = (place: number) => Math.round(all.length * place / mates.length)
  const place = mates.indexOf(person)
  const own = all.slice(upTo(place), upTo(place + 1))
  machinesByPerson(world).set(name, own)
  return own
}

const drawing: Record<string, string> = { WP_EndDraw: 'WP_PreDraw', WP_PreDraw: 'WP_EndDraw' }

/** The process whose machines a person tends in a shift. Drawing operators sometimes change between the two drawing processes. */
export const processIn = ({ post }: Person, { number }: Shift) =>
  post.roleCode === 'BTDCG_USER' && Math.floor(number / 3) % 4 === 2 ? drawing[post.process]! : post.process
