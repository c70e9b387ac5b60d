/*
 * Checks how attendance, output, pay and machine bindings follow when a shift is cut short by
 * leave, by a replacement or by a report of wrong machines. Most tests take a reading, make the
 * change and move the clock on, then read again, since the results depend on the world's current
 * time. Inside a describe block the tests may share one world whose clock has already been moved,
 * so their order matters there. Some steps go through a phone, others call the world's functions
 * directly.
 */
import { describe, expect, it } from 'vitest'
import { isOperator, jobOfRole } from '../data/jobs'
import { wages } from '../data/wages'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import { machinesIn } from '../world/machines/machines'
import { runsOf } from '../world/output/operators'
import { payOn } from '../world/pay/shiftPay'
import { colleaguesOf, people, type Person, personBy } from '../world/people/people'
import { attendanceOf, punchesOf } from '../world/shifts/attendance'
import { habitOn } from '../world/shifts/habits'
import { assignShift, endShiftAt, presenceIn, shiftOn } from '../world/shifts/roster'
import { shiftAt } from '../world/shifts/shifts'
import { bindingsIn } from '../world/tending/bindings'
import { requestsOf } from '../world/workflow/store'
import { decide } from '../world/workflow/tasks'
import { agreeToLeave } from './agreeToLeave'
import './stillClock'

// At 02:00 on 19 June the night shift that began on 18 June is still running. For shift workers 18
// June therefore still counts as today, while for day workers it is already yesterday.
describe('leave for the running night shift', () => {
  const world = createWorld({ start: '2025-06-19 02:00:00' })
  const ask = (username: string, day: string) => phoneOf(world, username).post('task/process-instance/startProcessInstance', {
    flowId: 'P003',
    paramMap: { leaveStartDate: `${day} 00:00`, leaveEndDate: `${day} 00:00`, leaveStartDateType: 0, leaveEndDateType: 0 },
  })

  it('can be asked for until the shift ends, but not by day workers, who have gone home', async () => {
    await ask('xsdcg', '2025-06-18')
    await expect(ask('xsdcg', '2025-06-17')).rejects.toThrow('不能早于今天')
    await expect(ask('xskcg', '2025-06-18')).rejects.toThrow('不能早于今天')
    // The night shift ends at 10:00, and from that moment 18 June is refused to the shift worker
    // as well.
    world.clock.set('2025-06-19 10:00:00')
    await expect(ask('xsdcg', '2025-06-18')).rejects.toThrow('不能早于今天')
  })
})

describe('a leave that is agreed after work has begun', () => {
  const day = '2025-06-18'
  const world = createWorld({ start: `${day} 14:30:00` })
  const { get, person } = phoneOf(world, 'xsdcg')
  // Both endpoints are asked again at each call, so two readings differ only by what has happened
  // in between.
  const read = async () => {
    const { dayIncome, dayOutput } = await get('mesmultidata/income/day/get', { workStartTime: `${day} 10:00:00` })
    const { status, officeTime } = await get('mesmultidata/shiftgroupbyuserdateT8/detail', { planTime: day })
    return { dayIncome, dayOutput, status, officeTime }
  }

  it('keeps the hours, output and pay until then', async () => {
    world.clock.set(`${day} 15:00:00`)
    const before = await read()
    expect(before.dayOutput).toBeGreaterThan(300)
    // Leave is agreed at the very time of the first reading. What was earned by 15:00 must
    // therefore still be the total at 22:30, after the shift.
    agreeToLeave(world, person, day, 0)
    world.clock.set(`${day} 22:30:00`)
    // The worker had come late, and that stays on record: the leave is added to the status instead
    // of replacing it.
    expect(await read()).toEqual({ ...before, status: '迟到-请假' })
  })

  it('changes nothing if the shift is over', async () => {
    // The person of the test above already has a leave on this day, so a colleague with a normal
    // day is taken.
    const mate = colleaguesOf(world, person).find(one => one !== person && habitOn(world, one, day) === '正常')!
    // The test above left the clock at 22:30, when the early shift is over. Noon picks that shift
    // whatever the clock says.
    const shift = shiftAt(world, new Date(`${day}T12:00`))
    const account = () => [payOn(world, mate, day), runsOf(world, mate, shift), presenceIn(world, mate, shift)]
    const before = account()
    world.clock.set('2025-06-21 12:00:00')
    agreeToLeave(world, mate, day, 0)
    expect(account()).toEqual(before)
  })

  it('changes nothing for a day worker who has gone home', () => {
    // This world hides the one of the block, whose clock has moved on too far. At 20:30 the day
    // worker has gone home, but the date is still that of the leave.
    const world = createWorld({ start: `${day} 20:30:00` })
    const worker = people(world).find(one =>
      one.post.shift === 'day' && !one.post.leads && shiftOn(world, one, day) && habitOn(world, one, day) === '正常')!
    // A function is needed here because attendance and pay have to be worked out anew after the
    // leave.
    const account = () => [attendanceOf(world, worker, day), payOn(world, worker, day)]
    const before = account()
    agreeToLeave(world, worker, day, 0)
    world.clock.set('2025-06-19 12:00:00')
    expect(account()).toEqual(before)
  })
})

describe('a person paid by time', () => {
  const day = '2025-06-18'
  const world = createWorld({ start: `${day} 10:30:00` })
  const wageOf = (person: Person) => payOn(world, person, day)!.wage

  it('who is replaced at 14:00 leaves then, and both are paid for their hours', async () => {
    const leader = phoneOf(world, 'xsgdz')
    const context = { planTime: day, shiftGroupName: '甲', workProcedures: '细纱工序', jobCatelog: 'Mechanical' }
    const rows = await leader.get('mesmultidata/shiftManagement/queryMachineAllocationSwapResult', context)
    const leaver = personBy(world, 'workCode', rows[0].jobNumber)!
    // The successor has the same post and factory but belongs to another group, so that the hours
    // from 14:00 are the only ones to be paid.
    const successor = people(world).find(({ post, group, factory }) =>
      post === leaver.post && group === '丙' && factory === leaver.factory)!
    // The swap is entered at 14:30 but takes effect at 14:00, so it reaches back half an hour.
    world.clock.set(`${day} 14:30:00`)
    await leader.post('mesmultidata/shiftManagement/addMachineAllocationSwap',
      { ...rows[0], swapJobNumber: successor.workCode, actualStartTime: `${day} 14:00:00.0000000` }, { ...context, shiftCodeName: '早班' })
    world.clock.set(`${day} 22:30:00`)
    const full = wages.perShift.groups.worker
    // The shift lasts from 10:00 to 22:00. Leaving at 14:00 gives 4 of 12 hours to the one and 8
    // of 12 to the other, so together they cost one full wage.
    expect([wageOf(leaver), wageOf(successor)].map(wage => wage / full)).toEqual([expect.closeTo(4 / 12, 3), expect.closeTo(8 / 12, 3)])
    // Being replaced is not leaving early: the quitting time moves to 14:00, but early stays
    // normal.
    expect(attendanceOf(world, leaver, day)).toMatchObject({ quittingTime: `${day} 14:00:00`, early: '正常' })
  })

  it('who is on leave for half a day is on leave only then, and gets half of the wage', () => {
    const workers = people(world).filter(person => person.post.shift === 'day' && !person.post.leads && !isOperator(person)
      && shiftOn(world, person, '2025-06-20') && habitOn(world, person, '2025-06-20') === '正常')
    const [first, second] = workers as [Person, Person]
    // The last argument chooses the half: with 1 the person is away in the first half of the day,
    // with 2 in the second. The shares below show it.
    agreeToLeave(world, first, '2025-06-20', 1)
    agreeToLeave(world, second, '2025-06-20', 2)
    const shares = () => [first, second].map(person => payOn(world, person, '2025-06-20')!.wage / wages.perShift.day.worker)
    world.clock.set('2025-06-20 17:30:00')
    // At 17:30 the first person has worked half of the second half, 0.5 × 0.5 = 0.25 of the wage.
    // The second finished the first half before lunch and already has 0.5.
    expect(shares()).toEqual([expect.closeTo(0.25, 3), expect.closeTo(0.5, 3)])
    world.clock.set('2025-06-20 22:00:00')
    expect(shares()).toEqual([expect.closeTo(0.5, 3), expect.closeTo(0.5, 3)])
    expect([first, second].map(person => payOn(world, person, '2025-06-20')!.attendance)).toEqual([[8], [9]])
  })
})

// A day worker has four punches, two for each half of the day. With the change at 14:30, the
// leaver keeps the first pair and the successor gets the second.
it('a day worker who leaves in the lunch break, and one who comes then, have punches for their own half of the day', () => {
  const day = '2025-06-18'
  const world = createWorld({ start: `${day} 14:30:00` })
  const shift = shiftAt(world, world.now(), 'day')
  const dayWorkers = people(world).filter(person => person.post.shift === 'day' && habitOn(world, person, day) === '正常')
  const leaver = dayWorkers.find(person => shiftOn(world, person, day))!
  // Someone without a shift on this day is needed, since any punches found later must come from
  // the assignment.
  const successor = dayWorkers.find(person => !shiftOn(world, person, day))!
  endShiftAt(world, leaver, shift, world.now())
  assignShift(world, successor, shift)
  // By 22:30 all four punches are due, so a missing one isn't merely still to come.
  world.clock.set(`${day} 22:30:00`)
  const punched = (person: Person) => punchesOf(world, person, shift).map(({ at }) => at !== undefined)
  expect([leaver, successor].map(punched)).toEqual([[true, true, false, false], [false, false, true, true]])
})

it('a report of wrong machines changes nothing after its writer has left', async () => {
  const day = '2025-06-18'
  const world = createWorld({ start: `${day} 14:00:00` })
  const [leader, writer] = [phoneOf(world, 'yycz'), phoneOf(world, 'zldcg')]
  const context = { planTime: day, shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }
  const rows: { jobNumber: string }[] = await leader.get('mesmultidata/shiftManagement/queryMachineAllocationSwapResult', context)
  const successor = colleaguesOf(world, writer.person).find(one => one !== writer.person)!
  await leader.post('mesmultidata/shiftManagement/addMachineAllocationSwap', {
    ...rows.find(({ jobNumber }) => jobNumber === writer.person.workCode), swapJobNumber: successor.workCode,
    actualStartTime: `${day} 14:00:00.0000000`,
  }, { ...context, shiftCodeName: '早班' })

  const shift = shiftAt(world)
  const factory = writer.person.factory
  // Only bindings that end after now are kept, which are those of the people still at work. They
  // are reduced to plain values to be comparable before and after the report.
  const later = () => bindingsIn(world, factory, 'WP_Winding', jobOfRole('ZLDCG_USER'), shift).filter(({ to }) => to > world.now())
    .map(({ person, machine, share }) => [person.name, machine.machineName, share])
  const before = later()
  const machineId = machinesIn(world, factory, 'WP_Winding').at(-1)!.machineId
  // The report names the whole shift by its start, although its writer was there only until 14:00.
  await writer.post('admin/error/report/addErrorReport', { shiftStartTime: `${day} 10:00:00`, detail: [{ type: 3, machineId }] })
  const request = requestsOf(world, writer.person, 'P008')[0]!
  // Approving each step through its first approver completes the request, and only then can the
  // report take effect.
  for (const step of request.steps) decide(world, step.approvers[0]!, { request, step, taskId: '', place: 0, status: 1 }, true, '')
  expect(later()).toEqual(before)
  // The report does change the writer's own hours: their runs are now all on the reported machine,
  // while the successor's bindings stay as they were.
  expect(runsOf(world, writer.person, shift).map(({ machine }) => machine.machineId)).toEqual([machineId])
})
