import { defineEntity, type World } from '../../world'
import { people, worksFor, type Person } from '../people/people'
import type { Step } from './request'

const leaders = defineEntity(world => people(world).filter(({ post }) => post.leads))

const leadersOf = (world: World, person: Person) => leaders(world).filter(leader =>
  leader.post.leads!.includes(person.post.roleCode) && worksFor(leader, person.factory)
  && (!leader.group || !person.group || leader.group === person.group))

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

const administrators = (world: World, { factory }: Person, right: string) =>
  people(world).filter(({ permissions, factory: own }) => permissions?.includes(right) && own.parkCode === factory.parkCode)

/**
 * The steps that are needed to approve a request. The applicant's leader and the next leader above decide, one after
 * the other. An administrator with the right permission decides on dormitory requests. Nobody can approve their own
 * requests.
 */
export function stepsFor(world: World, applicant: Person, itemCode: string): Step[] {
  const right = rights[itemCode]
  const canDecide = itemCode === 'P007' ? canDecideOnOutput : () => true
  const others = right ? administrators(world, applicant, right).filter(person => person !== applicant) : []
  let first = others.length ? others : leadersOf(world, applicant)
  while (first.length && !first.some(canDecide)) first = leadersOf(world, first[0]!)
  const second = right || !first[0] ? [] : leadersOf(world, first.find(canDecide)!)
  return [first, second].map(all => all.filter(person => canDecide(person) && person !== applicant)).filter(({ length }) => length)
    .map(approvers => ({ name: `${approvers[0]!.post.name}审批`, approvers }))
}
