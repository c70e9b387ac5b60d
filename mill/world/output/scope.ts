import { isOperator } from '../../data/jobs'
import { posts } from '../../data/posts'
import { refuse, type SignedInCall } from '../../endpoints'
import type { World } from '../../world'
import { processes, type Process } from '../machines/processes'
import type { Factory } from '../people/factories'
import { requestedFactory, type Person } from '../people/people'
import { workingMachines } from './work'

const leadersOfMills = ['YZBZ', 'SCZG', 'YYCZ', 'TJWY', 'XSCOACH', 'ZLCOACH', 'BCCOACH', 'QSLJL', 'SYZG'].map(role => `${role}_USER`)
const leadersOfGroups = ['XSZZ', 'ZLZZ', 'BCZZ', 'JBCZZ', 'QSLZZ'].map(role => `${role}_USER`)

/**
 * The output that a person may see: of all mills in the park, of one mill, of the processes that the person leads, or
 * only the person's own. Undefined if the person may see none.
 */
export function viewOf(person: Person): 'park' | 'mill' | 'group' | 'own' | undefined {
  const { roleCode } = person.post
  if (roleCode === 'YQZ_USER') return 'park'
  if (leadersOfMills.includes(roleCode)) return 'mill'
  if (leadersOfGroups.includes(roleCode)) return 'group'
  return isOperator(person) ? 'own' : undefined
}

export const refuseOutput = () => refuse('您不能查看该产量')

/** The processes whose machines work in a mill. */
const processesIn = (world: World, factory: Factory): Process[] =>
  processes.filter(({ code }) => workingMachines(world, factory, code).length)

const processesLedBy = ({ post }: Person) =>
  [post.process, ...posts.filter(({ roleCode }) => post.leads?.includes(roleCode)).map(({ process }) => process)]

type Call = Pick<SignedInCall, 'world' | 'user' | 'query'>

/** The mill that the request names, with the processes whose output the leader may see. */
export function millLedBy({ world, user, query }: Call) {
  const factory = requestedFactory({ user, query })
  const all = processesIn(world, factory)
  const view = viewOf(user)
  if (view === 'mill') return { factory, processes: all }
  if (view !== 'group') return refuseOutput()
  const own = processesLedBy(user)
  return { factory, processes: all.filter(({ code }) => own.includes(code)) }
}

/** The process that the request names. The default is the leader's own process. The mill may have no machines for it. */
export function ledProcess(call: Call) {
  const { factory, processes: offered } = millLedBy(call)
  const code = call.query.wpProcessName || call.user.post.process
  if (viewOf(call.user) === 'group' && !processesLedBy(call.user).includes(code)) refuseOutput()
  return { factory, processes: offered, code }
}
