import { describe, expect, it } from 'vitest'
import { HOUR, MINUTE, writeDay, writeTime } from '../clock'
import { jobOfRole } from '../data/jobs'
import { phoneOf } from '../phone'
import { Random } from '../random'
import { createWorld } from '../world'
import { machinesIn } from '../world/machines/machines'
import { runsIn } from '../world/output/operators'
import { workOf } from '../world/output/work'
import { people, type Person } from '../world/people/people'
import { shiftAt, type Shift } from '../world/shifts/shifts'
import { includesTime } from '../world/shifts/timeSpans'
import { bindingsIn } from '../world/tending/bindings'
import { agreeToLeave } from './agreeToLeave'
import './stillClock'

interface Row { itemId: string, machineId: string, jobNumber?: string }
interface Posted { jobNumber: string, itemIds: string, shiftCodeName: string }

const at = (name: string) => `mesmultidata/shiftManagement/${name}`

describe.each(['one', 'two', 'three', 'four'])('after random changes (seed %s)', seed => {
  const world = createWorld({ start: '2025-06-18 09:50:00' })
  const chance = new Random(seed)
  const leader = phoneOf(world, 'yycz')
  const first = phoneOf(world, 'zldcg').person
  const job = jobOfRole(first.post.roleCode)
  const staff = people(world).filter(({ post, factory }) => post === first.post && factory === first.factory)
  const machines = machinesIn(world, first.factory, 'WP_Winding')

  const contextOf = (shift: Shift) =>
    ({ planTime: writeDay(shift.start), shiftGroupName: shift.group, workProcedures: '络筒工序', jobCatelog: 'Operate' })

  const acts: ((shift: Shift, mates: readonly Person[]) => Promise<unknown>)[] = [
    // Several people share a machine.
    async (shift, mates) => {
      const rows: Row[] = await leader.get(at('queryMachineAllocation'), contextOf(shift))
      const { machineId } = chance.pick(rows)
      const count = chance.whole(1, 4)
      const chosen = [...new Set(Array.from({ length: count }, () => chance.pick(mates)))]
      const shares = { 1: [1], 2: [0.7, 0.3], 3: [0.3, 0.3, 0.4], 4: [0.1, 0.2, 0.3, 0.4] }[chosen.length]!
      const removed = rows.filter(row => row.machineId === machineId && row.jobNumber)
      await leader.post(at('addMachineAllocation'), [
        ...removed.map(row => ({ ...row, isDelete: '1', isAdd: '0' })),
        ...chosen.map(({ workCode }, place) =>
          ({ machineId, jobNumber: workCode, machineProportion: String(shares[place]), isDelete: '0', isAdd: '1' })),
      ], { ...contextOf(shift), shiftCodeName: shift.name })
    },
    // A person is replaced, now or later in the shift. The successor may be a person who was replaced before.
    async (shift, mates) => {
      const leaver = chance.pick(await leader.get<Posted[]>(at('queryMachineAllocationSwapResult'), contextOf(shift)))
      const moment = new Date(Math.max(world.now().getTime(), shift.start.getTime()) + chance.whole(0, 90) * MINUTE)
      await leader.post(at('addMachineAllocationSwap'),
        { ...leaver, swapJobNumber: chance.pick(mates).workCode, actualStartTime: `${writeTime(moment)}.0000000`, machineProportion: '1' },
        { ...contextOf(shift), shiftCodeName: shift.name })
    },
    shift => leader.get(at('queryCopyLastShiftMachineAllocation'), contextOf(shift)),
    async ({ start }, mates) => agreeToLeave(world, chance.pick(mates), writeDay(start), chance.pick([0, 1, 2] as const)),
  ]

  it('the shares of each machine add up to 1 at any time, and the output of its people to that of the machine', async () => {
    const done = acts.map(() => 0)
    for (let step = 0; step < 60; step++) {
      const shift = shiftAt(world, new Date(world.now().getTime() + 15 * MINUTE))
      const mates = staff.filter(({ group }) => group === shift.group)
      const kind = chance.pick([0, 0, 1, 1, 1, 1, 2, 3])
      // Some of these random changes are refused, for example if a person on leave should take over.
      await acts[kind]!(shift, mates).then(() => { done[kind]!++ }, () => undefined)
      world.clock.advance(chance.whole(0, 40) * MINUTE)

      for (const checkedShift of new Set([shift, shiftAt(world)])) {
        const bindings = bindingsIn(world, first.factory, 'WP_Winding', job, checkedShift)
        const runs = runsIn(world, first.factory, 'WP_Winding', checkedShift)
        for (const machine of machines) {
          const own = bindings.filter(binding => binding.machine === machine)
          const edges = own.flatMap(({ from, to }) => [from, to]).filter(time => time < checkedShift.end)
          for (const time of [checkedShift.start, ...edges]) {
            const there = own.filter(binding => includesTime(binding, time))
            expect(new Set(there.map(({ person }) => person)).size).toBe(there.length)
            expect(there.reduce((sum, { share }) => sum + share, 0)).toBeCloseTo(1, 6)
          }
          const kg = runs.filter(run => run.machine === machine).reduce((sum, run) => sum + run.kg, 0)
          expect(kg, `${machine.machineName}, step ${step}`).toBeCloseTo(workOf(world, machine, checkedShift).kg, 6)
        }
      }
    }
    expect(Math.min(...done), String(done)).toBeGreaterThan(2)
    expect(world.now().getTime()).toBeGreaterThan(new Date('2025-06-18 09:50:00').getTime() + 12 * HOUR)
  })
})
