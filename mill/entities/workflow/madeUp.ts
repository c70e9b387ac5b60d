/*
 * Makes up the requests that people have sent before the world began, along with the decisions on
 * them. Each applicant gets approval steps from the leaders of his post, factory and group, and a
 * random part of his recent shifts turns into requests. These are sorted by time and numbered, and
 * then decided step by step until a decision would fall after the beginning of the world. New
 * requests take their steps from `stepsFor` too.
 */
import { MINUTE, writeDay, writeTime } from '../../clock'
import { defineEntity, type World } from '../../world'
import { usualMachines } from '../bindings'
import { machinesIn, type Machine } from '../machines'
import { people, worksFor, type Person } from '../people'
import { recentShifts, type Shift } from '../shifts'
import { tendedRow } from '../tending'
import { currentStep, type Request } from './request'

export const itemCodes = ['P002', 'P003', 'P007', 'P008']

const opinions = { agreed: ['同意', '情况属实', '已核实，同意'], refused: ['与排班不符，请核对后重新提交', '情况不属实', '请补充说明'] }

const leaders = defineEntity('leaders', world => people(world).filter(({ post }) => post.leads))

/**
 * A missing group on either side matches any group, so a leader without one leads the people of
 * all groups in his factories.
 */
const leadersOf = (world: World, person: Person) => leaders(world).filter(leader =>
  leader.post.leads!.includes(person.post.roleCode) && worksFor(leader, person.factory)
  && (!leader.group || !person.group || leader.group === person.group))

/** The leaders of a person decide first, then theirs. */
export function stepsFor(world: World, applicant: Person): Request['steps'] {
  const first = leadersOf(world, applicant)
  // Only the first of the direct leaders determines who decides second. Where nobody leads, the
  // stage is dropped, so a person without leaders gets no steps at all.
  const second = first[0] ? leadersOf(world, first[0]) : []
  return [first, second].filter(approvers => approvers.length).map(approvers => ({ name: `${approvers[0]!.post.name}审批`, approvers }))
}

/** What people have asked for until the world began. Those with an account to try the app ask more often. */
export function makeUpRequests(world: World): Request[] {
  // All draws below share this one source, so adding or reordering one changes the requests that
  // follow.
  const chance = world.random('requests')
  const recent = [...recentShifts(world, 25, 'day'), ...recentShifts(world, 25)].filter(({ start }) => start <= world.began)
  // The empty name collects the shifts without a group, for people who have none. A group outside
  // this list would leave `shifts` undefined below.
  const shiftsOf = Object.fromEntries(['', '甲', '乙', '丙'].map(name => [name, recent.filter(({ group }) => group === name)]))
  const all = people(world).flatMap(applicant => {
    const shifts = shiftsOf[applicant.group]!
    // All requests of this applicant start from these steps. Each request copies them, because a
    // decision is written into the step itself.
    const steps = stepsFor(world, applicant)
    const share = applicant.username === applicant.workCode ? 0.03 : 0.4
    const codes = itemCodes.filter(itemCode => itemCode !== 'P008' || applicant.post.name.includes('挡车工'))
    // Each shift is drawn separately for each code: with a share of 0.4, 20 shifts give about 8
    // requests. The start is capped at one minute before the world began, so that no request comes
    // from its future.
    return codes.flatMap(itemCode => shifts.filter(() => chance.chance(share)).map((shift): Request => ({
      processInstanceId: '',
      itemCode,
      applicant,
      started: new Date(Math.min(shift.start.getTime() + chance.whole(60, 600) * MINUTE, world.began.getTime() - MINUTE)),
      form: itemCode === 'P008' ? () => reportOf(world, applicant, shift) : () => ({}),
      steps: steps.map(step => ({ ...step })),
    })))
  }).sort((a, b) => a.started.getTime() - b.started.getTime())

  all.forEach((request, place) => {
    // Numbers follow the sorted order, so an older request has the lower one.
    request.processInstanceId = String(80001 + place)
    if (chance.chance(0.15)) request.withdrawn = request.started
    let at = request.started
    for (let step = currentStep(request); step; step = currentStep(request)) {
      at = new Date(at.getTime() + chance.whole(60, 30 * 60) * MINUTE)
      // The request stays open at this step, for users to decide.
      if (at > world.began) break
      const agreed = chance.chance(0.9)
      step.decision = { by: chance.pick(step.approvers), agreed, opinion: chance.pick(opinions[agreed ? 'agreed' : 'refused']), at }
    }
  })
  return all
}

/** A worker says that he tended other machines than the mill thinks: not the last of them, but somebody else's. */
function reportOf(world: World, worker: Person, { start, name }: Shift) {
  // A source of its own, named by worker and shift, keeps reading a form from using up draws of
  // `requests`.
  const chance = world.random(`report ${worker.userId} ${writeTime(start)}`)
  const assigned = usualMachines(world, worker)
  const others = machinesIn(world, worker.factory, worker.post.process).filter(machine => !assigned.includes(machine))
  // Type 2 marks the machines the mill assigned, type 3 those the worker claims. Only the first
  // claimed one can have a proportion below 1.
  const entry = (type: number) => (machine: Machine, place: number) =>
    ({ ...tendedRow(machine), type, proportion: type === 3 && place === 0 && chance.chance(0.5) ? chance.pick([0.5, 0.8]) : 1 })
  // With A, B and C assigned and D the first other machine, the detail holds A, B, C as type 2 and
  // A, B, D as type 3.
  return {
    shiftStartTime: writeTime(start),
    shiftDate: writeDay(start),
    shiftName: name,
    type: '0',
    detail: [...assigned.map(entry(2)), ...[...assigned.slice(0, -1), ...others.slice(0, 1)].map(entry(3))],
  }
}
