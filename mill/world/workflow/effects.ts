import { readTime } from '../../clock'
import { jobOfRole } from '../../data/jobs'
import type { World } from '../../world'
import { machines } from '../machines/machines'
import { shiftAt } from '../shifts/shifts'
import { bind, bindingsAtMachine, bindingsOf } from '../tending/bindings'
import type { Request } from './request'

interface Reported { shiftStartTime: string, detail: { type: number, machineId?: string, machineCode?: string, proportion?: number }[] }

/** In that shift the worker has tended what he says. Who was at those machines gets the ones that he gives up. */
function tendAsReported(world: World, { applicant, form }: Request) {
  const { shiftStartTime, detail } = form() as Reported
  const shift = shiftAt(world, readTime(shiftStartTime), applicant.post.shift)
  const job = jobOfRole(applicant.post.roleCode)
  const there = { person: applicant, job, shift, from: shift.start, to: shift.end }
  const tended = detail
    .filter(({ type }) => type === 3)
    .flatMap(({ machineId, machineCode, proportion = 1 }) => {
      const machine = machines(world).find(
        one => one.factory === applicant.factory && (one.machineId === machineId || one.machineCode === machineCode),
      )
      return machine ? [{ ...there, machine, share: proportion }] : []
    })
  const before = bindingsOf(world, applicant, shift)
  const givenUp = before.filter(old => !tended.some(({ machine }) => machine === old.machine))
  const others = tended.flatMap(own =>
    bindingsAtMachine(world, own.machine, job, shift)
      .filter(({ person }) => person !== applicant)
      .map(other => ({ own, other })),
  )

  for (const own of tended) {
    const mates = others.filter(({ own: { machine } }) => machine === own.machine).map(({ other }) => other)
    const left = own.share < 1 ? mates.map(mate => ({ ...mate, share: Math.round(10 * (1 - own.share) / mates.length) / 10 })) : []
    bind(world, own.machine, job, shift, [own, ...left])
  }
  const takers = [...new Set(others.filter(({ own }) => own.share === 1).map(({ other }) => other.person))]
  givenUp.forEach((old, place) => {
    const stay = bindingsAtMachine(world, old.machine, job, shift).filter(({ person }) => person !== applicant)
    bind(world, old.machine, job, shift, takers.length ? [...stay, { ...old, person: takers[place % takers.length]! }] : stay)
  })
}

/** What changes in the mill once all have agreed. Leaves and corrections are read from their requests. */
export const agreedEffects: Partial<Record<string, (world: World, request: Request) => void>> = { P008: tendAsReported }
