import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { bindingsAt, bindingsOf } from './bindings'
import { machineRow, machinesIn, type Machine } from './machines'
import { personBy, type Person } from './people'
import { processes } from './processes'
import { newestShift } from './roster'

/** The machines that a person runs, mends or cleans in the shift of a moment. */
export const tendedAt = (world: World, person: Person, time: Date): Machine[] => bindingsAt(world, person, time).map(({ machine }) => machine)

const tendedIn = ({ world, user, query }: SignedInCall) =>
  bindingsAt(world, user, query.workStartTime ? readTime(query.workStartTime) : world.now())
    .map(({ machine, share }) => ({ ...tendedRow(machine), proportion: share }))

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
      machineCodes: bindingsOf(world, person, newestShift(world, person)).map(({ machine }) => machine.machineNo),
    }
  },
})
