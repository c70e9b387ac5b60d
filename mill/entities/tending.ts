import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { machineRow, machinesIn, type Machine } from './machines'
import { people, personBy, type Person } from './people'
import { processes } from './processes'
import { shiftAt } from './shifts'

const offices = ['园区办公室', '运营部', '试验室', '后勤部']

const worksAlike = (one: Person, other: Person) =>
  one.post === other.post && one.factory === other.factory && one.group === other.group

/** The machines that a person runs, mends or cleans: people of one post and group share those of their process evenly. */
export function machinesOf(world: World, person: Person): Machine[] {
  if (person.post.leads || offices.includes(person.post.department)) return []
  const mates = people(world).filter(mate => worksAlike(mate, person))
  const all = machinesIn(world, person.factory, person.post.process)
  const upTo = (share: number) => Math.round(all.length * share / mates.length)
  const place = mates.indexOf(person)
  return all.slice(upTo(place), upTo(place + 1))
}

const isOnDuty = (world: World, person: Person, time: Date) => !person.group || shiftAt(world, time).group === person.group

/** Those that he has in the shift of a moment. */
export const tendedAt = (world: World, person: Person, time: Date) => isOnDuty(world, person, time) ? machinesOf(world, person) : []

const tendedIn = ({ world, user, query }: SignedInCall) =>
  tendedAt(world, user, query.workStartTime ? readTime(query.workStartTime) : world.now()).map(tendedRow)

export const tendedRow = (machine: Machine) =>
  ({ ...machineRow(machine), machineNum: machine.machineNo, processName: machine.process.code })

export default endpoints({
  'GET mesmultidata/worktable/shift/machines': tendedIn,
  'GET mesmultidata/worktable/{jobType}/shift/machines': tendedIn,

  'GET mesmultidata/AppMachines/getMachineListByUserFactoryAndPost': ({ world, user }) =>
    machinesIn(world, user.factory, user.post.process).map(tendedRow),

  'GET mesmultidata/AppEmployees/{jobType}/getProcessNameByJobNum/{workCode}': ({ world, params }) => {
    const person = personBy(world, 'workCode', params.workCode)
    if (!person) return null
    return {
      processName: processes.find(({ code }) => code === person.post.process)?.name ?? '',
      machineCodes: machinesOf(world, person).map(({ machineNo }) => machineNo),
    }
  },
})
