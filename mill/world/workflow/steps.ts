import type { Post } from '../../data/posts'
import { defineEntity, type World } from '../../world'
import type { Factory } from '../people/factories'
import { people, worksFor, type Person } from '../people/people'
import type { Step } from './request'

const leadersOfPost = defineEntity((world, { roleCode }: Post, factory: Factory, group: string) => people(world).filter(leader =>
  leader.post.leads?.includes(roleCode) && worksFor(leader, factory) && (!leader.group || !group || leader.group === group)))

const leadersOf = (world: World, { post, factory, group }: Person) => leadersOfPost(world, post, factory, group)

/**
 * Whether a leader can decide on output errors. The home pages of all other leaders don't show output errors, so the
 * next leader above decides.
 */
const canDecideOnOutput = ({ post }: Person) =>
  ['XSZZ', 'ZLZZ', 'XSCOACH', 'YZBZ', 'SCZG', 'YYCZ', 'YQZ'].some(role => post.roleCode === `${role}_USER`)

/** The permission that an administrator needs to decide on a dormitory request, keyed by the kind of request. */
const rights: Record<string, string> = {
  P004: 'HqglyCheckInApprovalBtn',
  P006: 'HqglyCheckOutApprovalBtn',
  P009: 'HqglyChangeRoomApprovalBtn',
}

const administrators = defineEntity((world, parkCode: string, right: string) =>
  people(world).filter(({ permissions, factory }) => permissions?.includes(right) && factory.parkCode === parkCode))

/**
 * The steps that are needed to approve a request. The applicant's leader and the next leader above decide, one after
 * the other. An administrator with the right permission decides on dormitory requests. Nobody can approve their own
 * requests.
 */
export function stepsFor(world: World, applicant: Person, itemCode: string): Step[] {
  const right = rights[itemCode]
  const canDecide = itemCode === 'P007' ? canDecideOnOutput : () => true
  const others = right ? administrators(world, applicant.factory.parkCode, right).filter(person => person !== applicant) : []
  let first = others.length ? others : leadersOf(world, applicant)
  while (first.length && !first.some(canDecide)) first = leadersOf(world, first[0]!)
  const second = right || !first[0] ? [] : leadersOf(world, first.find(canDecide)!)
  return [first, second].map(all => all.filter(person => canDecide(person) && person !== applicant)).filter(({ length }) => length)
    .map(approvers => ({ name: `${approvers[0]!.post.name}审批`, approvers }))
}
