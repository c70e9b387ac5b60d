import { refuse, type SignedInCall } from '../../endpoints'
import type { World } from '../../world'
import { machinesIn, plateOf, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { factoriesAsked, factoriesFor, type Person } from '../people/people'

export const shop = { repairer: 'PKKXG_USER', maker: 'PKZZG_USER', foreman: 'PKGDZ_USER' }

type Call = Pick<SignedInCall, 'world' | 'user' | 'query'>

/** The mills whose records a request asks for: only the people of the roller shop read them. */
export const millsAsked = (call: Call): Factory[] =>
  Object.values(shop).includes(call.user.post.roleCode) ? factoriesAsked(call) : refuse('您不能查看皮辊室的记录')

/** Numbers repeat where several mills stand together. */
export const labelIn = (mills: readonly Factory[], { factory, ...machine }: Machine) =>
  mills.length > 1 ? `${factory.factoryName} ${plateOf(machine)}` : plateOf(machine)

/** The machine of a new record, in one of the mills for which its writer works. */
export function machineSent(
  world: World,
  user: Person,
  { factoryCode, machineId }: { factoryCode?: unknown, machineId?: unknown },
  processes: readonly string[],
): Machine {
  const factory = factoriesFor(user).find(factory => factory.factoryCode === factoryCode) ?? refuse('请选择工厂')
  return processes.flatMap(code => machinesIn(world, factory, code)).find(machine => machine.machineId === machineId) ?? refuse('请选择机台')
}
