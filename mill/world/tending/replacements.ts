import { refuse } from '../../endpoints'
import { groupBy } from '../../lists'
import { defineEntity, type World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import { checkCanWork, checkOpen, endShiftAt } from '../shifts/roster'
import { endOfWork, type Shift } from '../shifts/shifts'
import { changeAt, cutOffAt, firstStart, lastEnd } from '../shifts/timeSpans'
import { join } from './allocation'
import { bind, type Binding, plannedOf, tendedOrPlanned } from './bindings'

/** A person who left in the middle of a shift, and the colleague who took over. */
interface Replacement {
  id: string
  recorded: Date
  leaver: Person
  successor: Person
  shift: Shift
  from: Date
  moment: Date
  /** The time at which the successor leaves: the end of the shift, or a replacement that was planned before. */
  until: Date
  /** The part of the shift's work that is credited to the person who left. The leader sets it. */
  coefficient: number
  machines: Machine[]
}

export const replacements = defineEntity((): Replacement[] => [])

/** Lets a successor take over machines of a person at a moment. `bindings` are those of the person who leaves. */
export function replace(world: World, bindings: readonly Binding[], successor: Person, moment: Date, coefficient: number) {
  const { person: leaver, shift } = bindings[0]!
  checkOpen(world, shift)
  if (bindings.some(binding => binding.person !== leaver || binding.shift !== shift)) refuse('请求参数无效')
  if (successor === leaver) refuse('替岗人员不能是本人')
  const handedOver = bindings.flatMap(binding => {
    const planned = tendedOrPlanned(world, binding.machine, binding.job, shift, moment).filter(({ person }) => person === leaver)
    // Nothing is planned for the leaver at a machine where the leaver stands in for somebody on leave.
    return planned.some(({ to }) => to > moment) ? planned : [binding]
  })
  const [from, until] = [firstStart(handedOver), lastEnd(handedOver)]
  if (until <= moment && until < shift.end) refuse(`${leaver.name}已离岗`)
  if (moment < from || moment > endOfWork(shift)) refuse('离岗时间不在班次内')
  checkCanWork(world, successor, shift, { from: moment, to: until })

  const machines = groupBy(handedOver, ({ machine }) => machine)
  const keepsMachine = plannedOf(world, leaver, shift)
    .some(({ machine, to }) => to > moment && !machines.some(([left]) => left === machine))
  join(world, successor, shift, moment)
  const changes = machines.map(([machine, all]) => ({ machine, all, before: tendedOrPlanned(world, machine, all[0].job, shift, moment) }))
  if (!keepsMachine) endShiftAt(world, leaver, shift, moment)
  for (const { machine, all, before } of changes)
    bind(world, machine, all[0].job, shift, [
      ...before.flatMap(binding => binding.person === leaver ? cutOffAt([binding], moment) : [binding]),
      ...changeAt(moment, [], all).map(binding => ({ ...binding, person: successor })),
    ])
  // If a later replacement was entered first, the successor goes when it begins.
  if (until < shift.end && !plannedOf(world, successor, shift).some(({ to }) => to > until)) endShiftAt(world, successor, shift, until)
  const came = firstStart(bindings)
  record(world, {
    recorded: world.now(),
    leaver,
    successor,
    shift,
    from: came <= moment ? came : from,
    moment,
    until: until < shift.end ? until : endOfWork(shift),
    coefficient,
    machines: machines.map(([machine]) => machine),
  })
}

/** Records a replacement, and corrects those that were planned for later in the shift. */
function record(world: World, replacement: Omit<Replacement, 'id'>) {
  const { leaver, successor, shift, moment } = replacement
  const all = replacements(world)
  let { until } = replacement
  for (const later of all.filter(planned => planned.leaver === leaver && planned.shift === shift && planned.moment > moment)) {
    // The successor is the one who leaves then, unless the same successor comes earlier than planned.
    if (later.successor !== successor) Object.assign(later, { leaver: successor, from: moment })
    else {
      until = later.until
      all.splice(all.indexOf(later), 1)
    }
  }
  all.push({ ...replacement, until, id: String(Number(all.at(-1)?.id ?? 0) + 1) })
}
