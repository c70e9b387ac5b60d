/*
 * Answers which machines somebody tends, from the bindings of people to machines at a given time
 * or now. Replies that list machines share one row format, which the made-up requests of the
 * workflow use too. For the job type route, the user's usual machines decide between his own
 * bindings and the spinning frames of a factory.
 */
import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { bindingsAt, bindingsOf, usualMachines } from './bindings'
import { abnormalOn } from './floor/spindles'
import { machineRow, machinesIn, type Machine } from './machines'
import { factoryAsked, personBy } from './people'
import { plants, processes } from './processes'
import { newestShift } from './roster'
import { shiftAt } from './shifts'

const tendedIn = ({ world, user, query }: SignedInCall) =>
  bindingsAt(world, user, query.workStartTime ? readTime(query.workStartTime) : world.now())
    .map(({ machine, share }) => ({ ...tendedRow(machine), proportion: share }))

/**
 * The fields named here come after those of `machineRow`, so they win where both have one.
 */
export const tendedRow = (machine: Machine) =>
  ({ ...machineRow(machine), machineNum: machine.machineNo, processName: machine.process.code })

export default endpoints({
  'GET mesmultidata/worktable/shift/machines': tendedIn,
  // Whoever tends none asks about the spinning frames; with a kind of abnormal spindles, all ask for the frames that have some.
  'GET mesmultidata/worktable/{jobType}/shift/machines': call => {
    const { world, user, query } = call
    const tended = usualMachines(world, user)
    // The process of the first machine stands for all of them. A `type` in the query skips this
    // branch, whatever the user tends.
    if (!query.type && tended.length && !plants.includes(tended[0]!.process)) return tendedIn(call)
    const shift = shiftAt(world, query.workStartTime ? readTime(query.workStartTime) : world.now())
    // Without a `type` all spinning frames of the factory are listed; with one, a frame needs at
    // least one abnormal spindle of that type in the shift.
    return machinesIn(world, factoryAsked(call), 'WP_Spinning')
      .filter(frame => !query.type || abnormalOn(world, query.type, frame, shift).length)
      .map(tendedRow)
  },

  'GET mesmultidata/AppMachines/getMachineListByUserFactoryAndPost': ({ world, user }) =>
    machinesIn(world, user.factory, user.post.process).map(tendedRow),

  'GET mesmultidata/AppEmployees/{jobType}/getProcessNameByJobNum/{workCode}': ({ world, params }) => {
    const person = personBy(world, 'workCode', params.workCode)
    // An unknown work number gets null as its content, not a refusal.
    if (!person) return null
    return {
      processName: processes.find(({ code }) => code === person.post.process)?.name ?? '',
      machineCodes: bindingsOf(world, person, newestShift(world, person)).map(({ machine }) => machine.machineNo),
    }
  },
})
