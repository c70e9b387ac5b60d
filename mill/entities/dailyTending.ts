/*
 * Shows who tended which machines in a shift, as a list by day and as a single record. Both rest
 * on lists of bindings that share one person and one shift, which `rowOf` condenses into a row.
 * `toldTo` limits what a user sees to himself and his team, in the list as well as in the record.
 */
import { writeDay } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../page'
import type { World } from '../world'
import { bindingsOf, type Binding } from './bindings'
import { mainId } from './machineAllocation'
import { plateOf } from './machines'
import { avatarOf, factoryAsked, personBy, teamOf, type Person } from './people'
import { shiftOn } from './roster'
import { groupName, offeredOn, shiftByKey } from './shifts'

/**
 * The mean share, rounded to hundredths: 1, 1 and 0.5 give 2.5 / 3 = 0.83. An empty list would
 * divide by zero, so callers leave such lists out.
 */
const shareOf = (bindings: Binding[]) => Math.round(100 * bindings.reduce((sum, { share }) => sum + share, 0) / bindings.length) / 100

/** What one person tends in one shift. */
function rowOf(bindings: Binding[]) {
  // The first binding speaks for all where person and shift are concerned, so the list must have
  // at least one.
  const [{ person, shift }] = bindings as [Binding]
  return {
    id: mainId(bindings[0]!),
    jobNum: person.workCode,
    userName: person.name,
    jobName: person.post.name,
    shiftGroupCode: groupName(shift),
    shiftCode: shift.name,
    machineNums: bindings.map(({ machine }) => plateOf(machine)).join(','),
    machineProportion: shareOf(bindings),
  }
}

/** Leaders read of their people, everybody of himself. */
const toldTo = (world: World, user: Person) => [user, ...teamOf(world, user)]

/** Who tended machines on a day: by shift, then by process. */
function tendedOn({ world, user, query }: SignedInCall): Binding[][] {
  const factory = factoryAsked({ user, query })
  const all = toldTo(world, user).filter(person => person.factory === factory).flatMap(person => {
    // A person without a shift on that day, or with another than the one asked for, gets no
    // bindings and drops out below.
    const shift = shiftOn(world, person, query.workDate ?? '')
    const bindings = shift && (!query.shiftCode || shift.name === query.shiftCode) ? bindingsOf(world, person, shift) : []
    // The process is checked for each machine, so a person's row and mean share cover just the
    // machines that match.
    const asked = bindings.filter(({ machine }) => !query.processCode || machine.process.code === query.processCode)
    return asked.length ? [asked] : []
  })
  return all.sort(([a], [b]) => a!.shift.start.getTime() - b!.shift.start.getTime())
}

/**
 * An id is a work code and a shift key with a dot between them. The key must be digits, perhaps
 * with a 'd' at the end, before `shiftByKey` sees it. A malformed id or unknown person gives an
 * empty list.
 */
function bindingsBy(world: World, id = ''): Binding[] {
  const [workCode = '', key = ''] = id.split('.')
  const person = personBy(world, 'workCode', workCode)
  return person && /^\d+d?$/.test(key) ? bindingsOf(world, person, shiftByKey(world, key)) : []
}

export default endpoints({
  // that which runs stands first: pages begin with it
  'GET mesmultidata/worktable/dailyMachineDetail/shifts': ({ world, query }) => {
    const now = world.now()
    const names = offeredOn(world, query.workDate).map(({ name }) => name)
    // A shift includes its start but not its end, so at the change just the new one runs. Shifts
    // without a group are passed over here but stay among the names.
    const running = offeredOn(world, query.workDate).find(({ group, start, end }) => group && start <= now && now < end)
    // The running name is in the list twice at this point; the set keeps its first place.
    return [...new Set(running ? [running.name, ...names] : names)]
  },

  'GET mesmultidata/worktable/dailyMachineDetail/page': call => pageOf(tendedOn(call), call.query, rowOf),

  'GET mesmultidata/worktable/dailyMachineDetail/detail': ({ world, user, query }) => {
    const bindings = bindingsBy(world, query.id)
    const [first] = bindings
    // A record of somebody outside the team gets the same refusal as one that doesn't exist.
    if (!first || !toldTo(world, user).includes(first.person)) refuse('没有看台记录')
    return {
      ...rowOf(bindings),
      avatar: avatarOf(first.person),
      processDesc: `${first.machine.process.name}工序`,
      machineNumsProportion: Object.fromEntries(bindings.map(({ machine, share }) => [plateOf(machine), share])),
      planStartTime: writeDay(first.shift.start),
    }
  },
})
