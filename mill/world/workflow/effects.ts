import { readTime } from '../../clock'
import { jobOfRole } from '../../data/jobs'
import type { World } from '../../world'
import { type Machine, machines, machinesIn, plateOf } from '../machines/machines'
import { correctWork } from '../output/work'
import { workedOrPlanned } from '../shifts/roster'
import { shiftAt } from '../shifts/shifts'
import { changeAt, duringSpans, resolveOverlaps, withoutSpans } from '../shifts/timeSpans'
import { bind, type Binding, bindingsOf, plannedOf, tendedOrPlanned } from '../tending/bindings'
import { processIn } from '../tending/usualMachines'
import type { Request } from './request'

interface Reported { shiftStartTime: string, detail: { type: number, machineId?: string, machineCode?: string, proportion?: number }[] }

/**
 * Carries out an approved report of wrong machines. The worker gets the reported machines for the time at work in this
 * shift. The people who had these machines then get the worker's former ones instead. If the worker reported only a
 * share of a machine, the other people stay there and share the rest.
 */
function applyMachineReport(world: World, { applicant, form }: Request) {
  const { shiftStartTime, detail } = form() as Reported
  const shift = shiftAt(world, readTime(shiftStartTime), applicant.post.shift)
  const job = jobOfRole(applicant.post.roleCode)
  const tended = new Map(detail
    .filter(({ type }) => type === 3)
    .flatMap(({ machineId, machineCode, proportion = 1 }) => {
      const machine = machines(world).find(
        one => one.factory === applicant.factory && (one.machineId === machineId || one.machineCode === machineCode),
      )
      return machine ? [[machine, Math.min(1, Math.max(0.1, Number(proportion) || 1))] as const] : []
    }))
  const former = changeAt(world.now(), bindingsOf(world, applicant, shift), plannedOf(world, applicant, shift))
    .filter(binding => binding.job === job && !tended.has(binding.machine))
  const othersAt = (machine: Machine) => tendedOrPlanned(world, machine, job, shift).filter(({ person }) => person !== applicant)
  const hours = workedOrPlanned(world, applicant, shift)

  const displaced: Binding[][] = []
  for (const [machine, share] of tended) {
    const others = othersAt(machine)
    const meanwhile = duringSpans(others, hours)
    if (share === 1 && meanwhile.length) displaced.push(meanwhile)
    const own = hours.map(({ from, to }) => ({ machine, job, shift, person: applicant, share, from, to }))
    // First makes the shares of the other people add up to 1. Then reduces them to the part that the worker leaves
    // over.
    const left = share < 1 ? resolveOverlaps(meanwhile, job).map(other => ({ ...other, share: other.share * (1 - share) })) : []
    bind(world, machine, job, shift, [...withoutSpans(others, hours), ...own, ...left])
  }
  for (const [place, machine] of [...new Set(former.map(({ machine }) => machine))].entries()) {
    const moved = displaced[place % displaced.length] ?? []
    const successors = former.filter(old => old.machine === machine).flatMap(old =>
      duringSpans(moved, [old]).map(other => ({ ...other, machine, share: other.share * old.share })))
    bind(world, machine, job, shift, [...othersAt(machine), ...successors])
  }
}

interface OutputError { machineCode: string, errorTime: string, correctedOutput: number }

/**
 * Carries out an approved correction of an output: the machine's output in the shift becomes the figure that the
 * worker reported.
 */
function applyOutputCorrection(world: World, { applicant, form }: Request) {
  const { machineCode, errorTime, correctedOutput } = form() as OutputError
  const shift = shiftAt(world, readTime(errorTime), applicant.post.shift)
  const machine = machinesIn(world, applicant.factory, processIn(applicant, shift)).find(one => plateOf(one) === machineCode)
  if (machine) correctWork(world, machine, shift, { kg: correctedOutput })
}

/**
 * Functions that carry out an approved request, keyed by its kind: P007 output error, P008 machine error. Other
 * requests need none.
 */
export const approvalEffects: Partial<Record<string, (world: World, request: Request) => void>> = {
  P007: applyOutputCorrection,
  P008: applyMachineReport,
}
