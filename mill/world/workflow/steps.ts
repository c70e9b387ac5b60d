import { defineEntity, type World } from '../../world'
import { people, worksFor, type Person } from '../people/people'
import type { Step } from './request'

const leaders = defineEntity('leaders', world => people(world).filter(({ post }) => post.leads))

const leadersOf = (world: World, person: Person) => leaders(world).filter(leader =>
  leader.post.leads!.includes(person.post.roleCode) && worksFor(leader, person.factory)
  && (!leader.group || !person.group || leader.group === person.group))

/** Leaders whose home page shows output errors. For other leaders, the next one above decides. */
const canDecideOnOutput = ({ post }: Person) =>
  ['XSZZ', 'ZLZZ', 'XSCOACH', 'YZBZ', 'SCZG', 'YYCZ', 'YQZ'].some(role => post.roleCode === `${role}_USER`)

/** Permission needed to decide on each kind of dormitory request. */
const rights: Record<string, string> = {
  P004: 'HqglyCheckInApprovalBtn',
  P006: 'HqglyCheckOutApprovalBtn',
  P009: 'HqglyChangeRoomApprovalBtn',
}

const administrators = (world: World, { factory }: Person, right: string) =>
  people(world).filter(({ permissions, factory: own }) => permissions?.includes(right) && own.parkCode === factory.parkCode)

/**
 * The approval steps of a request: the applicant's leaders from the bottom up or, for rooms, the people with the
 * permission. Applicants don't approve their own requests. Without a leader there are no steps.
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
