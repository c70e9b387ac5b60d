import { refuse, type SignedInCall } from '../../endpoints'
import type { World } from '../../world'
import { machinesIn, plateOf, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { requestedFactories, factoriesFor, type Person } from '../people/people'

export const shop = { repairer: 'PKKXG_USER', maker: 'PKZZG_USER', foreman: 'PKGDZ_USER' }

type Call = Pick<SignedInCall, 'world' | 'user' | 'query'>

/** The mills whose records the user wants to see. Refuses users who don't work in the roller shop. */
export const requestedMills = (call: Call): Factory[] =>
  Object.values(shop).includes(call.user.post.roleCode) ? requestedFactories(call) : refuse('您不能查看皮辊室的记录')

/** The number of a machine. If a list covers several mills, the name of the mill is added, since the numbers repeat. */
export const labelIn = (mills: readonly Factory[], { factory, ...machine }: Machine) =>
  mills.length > 1 ? `${factory.factoryName} ${plateOf(machine)}` : plateOf(machine)

/** Finds the machine that a new record is about. Refuses machines in mills for which the user doesn't work. */
export function readMachine(
  world: World,
  user: Person,
  { factoryCode, machineId }: { factoryCode?: unknown, machineId?: unknown },
  processes: readonly string[],
): Machine {
  const factory = factoriesFor(user).find(factory => factory.factoryCode === factoryCode) ?? refuse('请选择工厂')
  return processes.flatMap(code => machinesIn(world, factory, code)).find(machine => machine.machineId === machineId) ?? refuse('请选择机台')
}
