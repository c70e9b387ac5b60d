import { readTime } from '../../clock'
import { jobOfRole } from '../../data/jobs'
import type { World } from '../../world'
import { machines, machinesIn, plateOf } from '../machines/machines'
import { correctWork } from '../output/work'
import type { Person } from '../people/people'
import { shiftAt } from '../shifts/shifts'
import { resolveOverlaps } from '../shifts/timeSpans'
import { bind, bindingsAtMachine, bindingsOf } from '../tending/bindings'
import { processIn } from '../tending/usualMachines'
import type { Request } from './request'

interface Reported { shiftStartTime: string, detail: { type: number, machineId?: string, machineCode?: string, proportion?: number }[] }

/**
 * Carries out an approved report of wrong machines. The worker gets the reported machines for the whole shift. The
 * people who had these machines get the worker's former ones instead. If the worker reported only a share of a
 * machine, the other people stay there and share the rest.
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
  const givenUp = new Set(bindingsOf(world, applicant, shift).filter(binding => binding.job === job && !tended.has(binding.machine))
    .map(({ machine }) => machine))

  const takers = new Set<Person>()
  for (const [machine, share] of tended) {
    const others = bindingsAtMachine(world, machine, job, shift).filter(({ person }) => person !== applicant)
    const own = { machine, job, shift, person: applicant, share, from: shift.start, to: shift.end }
    if (share === 1) for (const { person } of others) takers.add(person)
    // First makes the shares of the other people add up to 1. Then reduces them to the part that the worker leaves
    // over.
    const left = share < 1 ? resolveOverlaps(others, job).map(other => ({ ...other, share: other.share * (1 - share) })) : []
    bind(world, machine, job, shift, [own, ...left])
  }
  for (const [place, machine] of [...givenUp].entries()) {
    const all = bindingsAtMachine(world, machine, job, shift)
    const stay = all.filter(({ person }) => person !== applicant)
    const taker = [...takers][place % takers.size]
    bind(world, machine, job, shift, taker ? all.map(old => old.person === applicant ? { ...old, person: taker } : old) : stay)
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
  if (machine) correctWork(world, { machine, shift, kg: correctedOutput })
}

/**
 * Functions that carry out an approved request, keyed by its kind: P007 output error, P008 machine error. Other
 * requests need none.
 */
export const approvalEffects: Partial<Record<string, (world: World, request: Request) => void>> = {
  P007: applyOutputCorrection,
  P008: applyMachineReport,
}
