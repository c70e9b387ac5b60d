/*
 * Plays the end of a month in a simulated winding department: 90 random steps for each seed, each
 * an act of a leader or a worker followed by a move of the clock. After each step `checkMachines`
 * compares shares and output by machine, and after every thirtieth `checkAccount` compares hours,
 * output, attendance and pay by person. Some acts start requests and another decides them, with
 * `waiting` carrying them between. The acts, their details and the clock moves all draw from one
 * `chance`, so an added or removed draw shifts the later ones.
 */
import { describe, expect, it } from 'vitest'
import { MINUTE, writeTime } from '../clock'
import { wages } from '../data/wages'
import { jobOfRole } from '../data/jobs'
import { phoneOf } from '../phone'
import { Random } from '../random'
import { createWorld } from '../world'
import { machinesIn, plateOf } from '../world/machines/machines'
import { kgOf, runsIn, runsOf } from '../world/output/operators'
import { workOf } from '../world/output/work'
import { payOn } from '../world/pay/shiftPay'
import { people, type Person } from '../world/people/people'
import { attendanceOf } from '../world/shifts/attendance'
import { presenceIn, shiftOn } from '../world/shifts/roster'
import { shiftAt, shiftsOn, type Shift } from '../world/shifts/shifts'
import { duringSpans, includesTime, lengthOf, type TimeSpan, withoutSpans } from '../world/shifts/timeSpans'
import { bindingsIn, bindingsOf } from '../world/tending/bindings'
import { currentStep, type Request } from '../world/workflow/request'
import { requestsOf, startRequest } from '../world/workflow/store'
import { decide } from '../world/workflow/tasks'
import './stillClock'

interface Row { itemId: string, machineId: string, jobNumber?: string }
interface Posted { jobNumber: string, itemIds: string, shiftCodeName: string }

const at = (name: string) => `mesmultidata/shiftManagement/${name}`

describe.each(['three', 'five', 'six', 'nine'])('after random changes at the end of a month (%s)', seed => {
  const world = createWorld({ seed, start: '2025-06-29 21:50:00' })
  const chance = new Random(seed)
  const leader = phoneOf(world, 'yycz')
  const first = phoneOf(world, 'zldcg').person
  const job = jobOfRole(first.post.roleCode)
  const staff = people(world).filter(({ post, factory }) => post === first.post && factory === first.factory)
  const machines = machinesIn(world, first.factory, 'WP_Winding')
  const days = ['2025-06-29', '2025-06-30', '2025-07-01', '2025-07-02', '2025-07-03']

  const contextOf = (shift: Shift) =>
    ({ planTime: shift.day, shiftGroupName: shift.group, workProcedures: '络筒工序', jobCatelog: 'Operate' })

  // The step is read anew after each decision, because a request can need several leaders in turn.
  // The loop ends when no step is left.
  function agree(request: Request) {
    for (let step = currentStep(request); step; step = currentStep(request))
      decide(world, step.approvers[0]!, { request, step, taskId: '', place: 0, status: 1 }, true, '')
  }

  /** The hours, output and pay of each person so far. */
  const workedUntilNow = () => days.flatMap(day => shiftsOn(world, day)).filter(({ start }) => start < world.now()).flatMap(shift =>
    staff.map(person => {
      // Presence is cut off at the present. Otherwise a replacement later in the shift would
      // shorten the leaver's planned hours and look like a change to work already done.
      const presence = duringSpans(presenceIn(world, person, shift), [{ from: shift.start, to: world.now() }])
      return [person.name, writeTime(shift.start), lengthOf(presence), kgOf(runsOf(world, person, shift))]
    }))

  /** Requests that wait for the leaders. Some are decided days later. */
  const waiting: Request[] = []

  // The keys are the names that the loop draws from. An act that rejects counts as refused, unless
  // it failed an assertion.
  const acts: Record<string, (shift: Shift, mates: readonly Person[]) => Promise<unknown>> = {
    async 'several people share a machine'(shift, mates) {
      const rows: Row[] = await leader.get(at('queryMachineAllocation'), contextOf(shift))
      const { machineId } = chance.pick(rows)
      const count = chance.whole(1, 4)
      const chosen = [...new Set(Array.from({ length: count }, () => chance.pick(mates)))]
      // Keyed by the people left after the set has dropped duplicates, not by `count`, so that the
      // shares add up to 1. If three draws give A, B and A, two people remain and get 0.7 and 0.3.
      const shares = { 1: [1], 2: [0.7, 0.3], 3: [0.3, 0.3, 0.4], 4: [0.1, 0.2, 0.3, 0.4] }[chosen.length]!
      const removed = rows.filter(row => row.machineId === machineId && row.jobNumber)
      // Old rows are deleted in the same request that adds the new ones, so the machine does not
      // end up with the shares of both.
      await leader.post(at('addMachineAllocation'), [
        ...removed.map(row => ({ ...row, isDelete: '1', isAdd: '0' })),
        ...chosen.map(({ workCode }, place) =>
          ({ machineId, jobNumber: workCode, machineProportion: String(shares[place]), isDelete: '0', isAdd: '1' })),
      ], { ...contextOf(shift), shiftCodeName: shift.name })
    },
    // The successor may be a person who was replaced before.
    async 'a person is replaced, now or later in the shift'(shift, mates) {
      const leaver = chance.pick(await leader.get<Posted[]>(at('queryMachineAllocationSwapResult'), contextOf(shift)))
      // Counted from the present or the start of the shift, whichever is later, so the moment
      // never lies in the past. At 21:50, before a shift that starts at 22:00, it falls between
      // 22:00 and 23:30.
      const moment = new Date(Math.max(world.now().getTime(), shift.start.getTime()) + chance.whole(0, 90) * MINUTE)
      const before = workedUntilNow()
      await leader.post(at('addMachineAllocationSwap'),
        { ...leaver, swapJobNumber: chance.pick(mates).workCode, actualStartTime: `${writeTime(moment)}.0000000`, machineProportion: '1' },
        { ...contextOf(shift), shiftCodeName: shift.name })
      expect(workedUntilNow(), 'a replacement changes nothing that was worked').toEqual(before)
    },
    'the allocation is copied': shift => leader.get(at('queryCopyLastShiftMachineAllocation'), contextOf(shift)),
    async 'a shift is removed'(shift, mates) {
      const { workCode: jobNumber } = chance.pick(mates)
      await leader.put(at('deleteEmployeeShiftSchedulingData'), [{ jobNumber, planStartTimeX: writeTime(shift.start) }])
    },
    // Draws from the whole staff rather than from `mates`, so the shift can also go to a person of
    // another group.
    async 'a shift is assigned'(shift) {
      const { workCode: jobNumber } = chance.pick(staff)
      await leader.post(at('addEmployeeShiftSchedulingData'), [{ jobNumber, planStartTimeX: writeTime(shift.start), shiftCodeName: shift.name }])
    },
    // `startRequest` is not awaited, but inside an async function anything it throws becomes a
    // rejection, which the loop can handle as a refusal. Nothing is pushed to `waiting` then.
    async 'somebody asks for leave'(shift, mates) {
      const [day, half] = [shift.day, chance.whole(0, 2)]
      waiting.push(startRequest(world, 'P003', chance.pick(mates),
        { leaveStartDate: day, leaveEndDate: day, leaveStartDateType: half, leaveEndDateType: half }))
    },
    async 'a wrong punch is corrected'() {
      const wrong = await Promise.all(staff.map(async person => ({
        person,
        punches: await phoneOf(world, person.username).get<object[]>('mesmultidata/attendance/recent/abnormal'),
      })))
      const { person, punches } = chance.pick(wrong.filter(({ punches }) => punches.length))
      const form = { originData: JSON.stringify(chance.pick(punches)) }
      await phoneOf(world, person.username).post('task/process-instance/startProcessInstance', { flowId: 'P002', paramMap: form })
      // The post returns nothing that is used here, so the request is read back from the store.
      // This relies on the newest one standing first.
      waiting.push(requestsOf(world, person, 'P002')[0]!)
    },
    async 'wrong machines are reported'(shift, mates) {
      const person = chance.pick(mates)
      // The six draws are independent, so a report can name the same machine more than once. A
      // full share is twice as likely as a half.
      const detail = Array.from({ length: 6 }, () =>
        ({ type: 3, machineId: chance.pick(machines).machineId, proportion: chance.pick([1, 1, 0.5]) }))
      const shiftStartTime = writeTime(shift.start)
      await phoneOf(world, person.username).post('admin/error/report/addErrorReport', { shiftStartTime, detail })
      waiting.push(requestsOf(world, person, 'P008')[0]!)
    },
    async 'a wrong output is reported'(shift, mates) {
      const [machineCode, correctedOutput] = [plateOf(chance.pick(machines)), chance.whole(300, 900)]
      waiting.push(startRequest(world, 'P007', chance.pick(mates), { machineCode, errorTime: writeTime(shift.start), correctedOutput }))
    },
    async 'the leaders agree to a request'() {
      // `splice` takes the request out, so it is decided only once. If none is waiting, `request`
      // is undefined and the act ends in an error that counts as a refusal.
      const request = waiting.splice(chance.whole(0, waiting.length - 1), 1)[0]!
      const before = workedUntilNow()
      agree(request)
      // Only leave is held to this. The other requests correct punches, machines or output, so
      // they may change figures of the past.
      if (request.itemCode === 'P003') expect(workedUntilNow(), 'a leave takes nothing that was worked').toEqual(before)
    },
  }
  const kinds = Object.keys(acts)

  function checkMachines(shift: Shift) {
    const bindings = bindingsIn(world, first.factory, 'WP_Winding', job, shift)
    const runs = runsIn(world, first.factory, 'WP_Winding', shift)
    const whole: TimeSpan = { from: shift.start, to: shift.end }
    for (const machine of machines) {
      const own = bindings.filter(binding => binding.machine === machine)
      // People join only where a binding starts, so it is enough to look at those moments.
      // Everybody there must be a different person, and the shares must add up to 1, as 0.3, 0.3
      // and 0.4 do.
      for (const { from } of own) {
        const there = own.filter(binding => includesTime(binding, from))
        expect(new Set(there.map(({ person }) => person)).size).toBe(there.length)
        expect(there.reduce((sum, { share }) => sum + share, 0)).toBeCloseTo(1, 6)
      }
      // Gives the running total of the machine up to a time, capped at the present, so that the
      // difference of two calls is the output of a span. With the clock at 23:30, a gap from 23:00
      // to 24:00 counts only its first half hour.
      const kgUntil = (time: Date) => time <= shift.start ? 0 : workOf(world, machine, shift, time < world.now() ? time : world.now()).kg
      // After a leader has removed a shift, nobody tends the machine until somebody else is allocated.
      const untended = withoutSpans([whole], own).reduce((sum, { from, to }) => sum + kgUntil(to) - kgUntil(from), 0)
      const kg = runs.filter(run => run.machine === machine).reduce((sum, run) => sum + run.kg, 0)
      expect(kg + untended, machine.machineName).toBeCloseTo(workOf(world, machine, shift).kg, 6)
    }
  }

  function checkAccount(person: Person, day: string) {
    const shift = shiftOn(world, person, day)
    // A shift that has not begun has no account to check yet.
    if (!shift || shift.start > world.now()) return
    const [presence, runs, pay] = [presenceIn(world, person, shift), runsOf(world, person, shift), payOn(world, person, day)!]
    const attendance = attendanceOf(world, person, day)
    const { status } = attendance
    const account = `${person.name} ${day} ${status}`
    // Whatever remains of the bindings after presence is taken away would be tending while absent,
    // so nothing may remain.
    expect(withoutSpans(bindingsOf(world, person, shift), presence), `${account}: tends machines only at work`).toEqual([])
    // A person who leaves a machine and returns to it in the same shift must still get a single
    // run for it.
    expect(new Set(runs.map(({ machine }) => machine)).size, `${account}: has one row for each machine`).toBe(runs.length)
    if (!presence.length) expect([kgOf(runs), pay.wage], `${account}: gets nothing for no work`).toEqual([0, 0])
    if (!presence.length) expect(status, account).toMatch(/旷工|请假/)
    // A forgotten punch costs the pay until it is corrected, but the output was real.
    if (Object.values(attendance).includes('旷工') && !Object.values(attendance).includes('未打卡'))
      expect(kgOf(runs), `${account}: who never came produces nothing`).toBe(0)
    // The status decides on pay, not the output: an absence in it brings the wage to zero even if
    // the person has produced something.
    const isPaid = !/旷工/.test(status)
    // The rate is per ton and the output in kilograms, so 650 kg are paid as 0.65 of the rate.
    expect(pay.wage, `${account}: is paid by output`).toBeCloseTo(isPaid ? kgOf(runs) / 1000 * wages.perTon.WP_Winding! : 0, 1)
    expect(pay.meal > 0, `${account}: gets a meal`).toBe(isPaid && presence.length > 0)
  }

  it('hours, machines, output, attendance and pay agree', async () => {
    const done = new Map(kinds.map(kind => [kind, 0]))
    for (let step = 0; step < 90; step++) {
      // Looks 15 minutes ahead, so an act can also hit a shift just before it starts. The first
      // step, at 21:50, asks for the shift at 22:05.
      const shift = shiftAt(world, new Date(world.now().getTime() + 15 * MINUTE))
      const mates = staff.filter(({ group }) => group === shift.group)
      const kind = chance.pick(kinds)
      // Some of these random changes are refused, for example if a person on leave should take over.
      await acts[kind]!(shift, mates).then(() => done.set(kind, done.get(kind)! + 1), (error: Error) => {
        // A failed expectation inside an act arrives here as a rejection too. Without this line it
        // would pass for a refusal.
        if (error.name === 'AssertionError') throw error
      })
      world.clock.advance(chance.whole(0, 80) * MINUTE)
      // The clock may have moved into the next shift, so both are checked. The set drops the
      // second if it is the same object.
      for (const checkedShift of new Set([shift, shiftAt(world)])) checkMachines(checkedShift)
      // True for steps 29, 59 and 89, so the state after the last step is checked as well.
      if (step % 30 === 29) for (const person of staff) for (const day of days) checkAccount(person, day)
    }
    // Each kind must have succeeded at least once. Otherwise an act that is refused every time
    // would go unnoticed.
    expect(Math.min(...done.values()), JSON.stringify([...done])).toBeGreaterThan(0)
    // The clock must have moved more than 2170 minutes, which is past the turn of the month. With
    // 0 to 80 minutes a step, 90 steps give about 3600.
    expect(world.now().getTime()).toBeGreaterThan(new Date('2025-07-01 10:00:00').getTime())

    for (const { username } of staff) {
      const phone = phoneOf(world, username)
      for (const yearMonth of ['2025-06', '2025-07']) {
        const [month] = await phone.get<{ output: number, details: { workDate: string, dayOutput: number }[] }[]>(
          'mesmultidata/output/month/get', { yearMonth })
        if (!month) continue
        expect(new Set(month.details.map(({ workDate }) => workDate)).size, 'a shift has one row').toBe(month.details.length)
        // Zero digits allow a difference of less than half a unit between the days and the month.
        expect(month.details.reduce((sum, { dayOutput }) => sum + dayOutput, 0)).toBeCloseTo(month.output, 0)
      }
    }
    expect(world.faults).toEqual([])
  })
})
