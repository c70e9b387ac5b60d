import { defineEntity } from '../../world'
import { machinesIn, type Machine } from '../machines/machines'
import { colleaguesOf, type Person } from '../people/people'
import type { Shift } from '../shifts/shifts'

const offices = ['园区办公室', '运营部', '试验室', '后勤部']

/**
 * A person's regular machines of a process. People with the same post and shift group divide the machines evenly among
 * themselves.
 */
export const usualMachines = defineEntity((world, person: Person, processCode: string): readonly Machine[] => {
  const all = person.post.leads || offices.includes(person.post.department) ? [] : machinesIn(world, person.factory, processCode)
  const mates = colleaguesOf(world, person)
  const upTo = (place: number) => Math.round(all.length * place / mates.length)
  const place = mates.indexOf(person)
  return all.slice(upTo(place), upTo(place + 1))
})

const drawing: Record<string, string> = { WP_EndDraw: 'WP_PreDraw', WP_PreDraw: 'WP_EndDraw' }

/** The process whose machines a person tends in a shift. Drawing operators sometimes change between the two drawing processes. */
export const processIn = ({ post }: Person, { number }: Shift) =>
  post.roleCode === 'BTDCG_USER' && Math.floor(number / 3) % 4 === 2 ? drawing[post.process]! : post.process
