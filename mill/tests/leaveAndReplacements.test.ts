/*
 * Checks that an approved leave and what a leader does with the shift of a winding worker fit
 * together, whichever of them is entered first. A run builds its own world with `createCase`,
 * changes it through the leader's requests and `agreeToLeave`, moves the clock, and reads the
 * outcome from the bindings of people to machines, from attendance and from pay. Many tests
 * compare two snapshots of `everything`, either from runs that differ in the order or time of
 * entry, or from one world before and after a change. Rows of the leader's form are read at a
 * chosen moment, since an outdated form is part of what is tested.
 */
import { describe, expect, it } from 'vitest'
import { HOUR, writeTime } from '../clock'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'
import { machinesIn } from '../world/machines/machines'
import { kgOf, runsOf } from '../world/output/operators'
import { payOn } from '../world/pay/shiftPay'
import { colleaguesOf, people, type Person } from '../world/people/people'
import { attendanceOf } from '../world/shifts/attendance'
import { habitOn } from '../world/shifts/habits'
import { presenceIn } from '../world/shifts/roster'
import { shiftAt } from '../world/shifts/shifts'
import { includesTime, lengthOf, withoutSpans } from '../world/shifts/timeSpans'
import { bindingsIn } from '../world/tending/bindings'
import { jobOfRole } from '../data/jobs'
import { requests } from '../world/workflow/store'
import { agreeToLeave } from './agreeToLeave'
import './stillClock'

const day = '2025-06-18'
const at = (name: string) => `mesmultidata/shiftManagement/${name}`
const chosen = { planTime: day, shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }
const sent = { planTime: day, shiftCodeName: '早班', jobCatelog: 'Operate' }

interface Row { itemId: string, machineId: string, jobNumber: string, actualStartTime: string, actualEndTime: string }

/**
 * Creates the list of all requests without those that the world begins with, which take long to generate. Leaves are
 * read from the lists of each person.
 */
function skipFirstRequests(world: World) {
  // The array has to be emptied and refilled in place, because `people(world)` hands out the same
  // one each time. While it is empty, `requests(world)` finds nobody to generate requests for. It
  // must run before anything else asks for the requests of this world.
  const all = people(world).splice(0)
  requests(world)
  people(world).push(...all)
}

/** A mill at a time on the day of the morning shift that a winding worker, a colleague of another group and a leader share. */
function createCase(time: string) {
  // The world starts two evenings before the tested day, and the clock is then moved to the wanted
  // time, so the shift on `day` can still lie ahead, be running or be over.
  const world = createWorld({ start: '2025-06-16 23:00:00' })
  const clockTo = (time: string) => world.clock.set(`${day} ${time}:00`)
  clockTo(time)
  const leader = phoneOf(world, 'zlzz')
  const { post, factory } = phoneOf(world, 'zldcg').person
  skipFirstRequests(world)
  // Takes the first person with the same post and mill in the group whose habit on that day is
  // '正常', so that nothing but the test itself disturbs the attendance. Without such a person the
  // result is undefined in spite of the `!`, and later calls fail.
  const find = (group: string) => people(world).find(person =>
    person.post === post && person.factory === factory && person.group === group && habitOn(world, person, day) === '正常')!
  const [worker, successor] = [find('甲'), find('丙')]
  // Noon falls within the morning shift, which runs from 10:00 to 22:00, so this finds it whatever
  // the clock says.
  const shift = shiftAt(world, new Date(`${day}T12:00`))
  const machines = machinesIn(world, factory, 'WP_Winding')

  // Rows come back for a machine without a person too, which is why `allocate` filters by
  // `jobNumber` before it marks rows as deleted.
  const grid = async (machineId: string) => (await leader.get<Row[]>(at('queryMachineAllocation'), chosen)).filter(row => row.machineId === machineId)
  // Gives undefined once the person isn't in the list, and the first row if there are several.
  // Callers that need the row after a leave for the whole shift have to read it before.
  const posted = async ({ workCode }: Person) =>
    (await leader.get<Row[]>(at('queryMachineAllocationSwapResult'), chosen)).find(({ jobNumber }) => jobNumber === workCode)
  const shiftOf = ({ workCode }: Person) => ({ jobNumber: workCode, planStartTimeX: `${day} 10:00:00`, shiftCodeName: '早班' })
  // The start time of the row is overwritten with the time of the takeover, while the rest of the
  // row still names the person who is replaced. The order of the spread matters for this.
  const replace = (row: Row | undefined, next: Person, time: string) => leader.post(at('addMachineAllocationSwap'),
    { ...row, swapJobNumber: next.workCode, actualStartTime: `${day} ${time}:00.0000000`, machineProportion: '1' }, sent)
  // One request both deletes the people who are at the machine and adds the next one with the
  // whole share of 1. The grid is read again at each call, so a second allocation deletes what the
  // first one added.
  const allocate = async (machineId: string, next: Person) => leader.post(at('addMachineAllocation'), [
    ...(await grid(machineId)).filter(({ jobNumber }) => jobNumber).map(row => ({ ...row, isDelete: '1', isAdd: '0' })),
    { machineId, jobNumber: next.workCode, machineProportion: '1', isDelete: '0', isAdd: '1' },
  ], sent)
  const reset = async (machineId: string) =>
    leader.post(at('deleteMachineAllocationPerson'), (await grid(machineId)).map(({ itemId }) => itemId), { dataType: '' })
  const cancel = (person: Person) => leader.put(at('deleteEmployeeShiftSchedulingData'), [shiftOf(person)])
  const assign = (person: Person) => leader.post(at('addEmployeeShiftSchedulingData'), [shiftOf(person)])

  // Computed anew at each call, since the bindings change with the clock and with each act. A
  // result that was kept from before an act would be outdated.
  const allBindings = () => bindingsIn(world, factory, 'WP_Winding', jobOfRole(post.roleCode), shift)
  /** The people at a machine, each with the hours there. */
  const tendersOf = (machineId: string) => allBindings().filter(({ machine }) => machine.machineId === machineId)
  // Sums up one person's day in plain values, so that accounts from different worlds can be
  // compared with `toEqual`. Somebody without pay for the day gets no codes and a pay of 0.
  const accountOf = (person: Person) => {
    const pay = payOn(world, person, day)
    return {
      status: attendanceOf(world, person, day).kqStatus,
      codes: pay?.attendance ?? [],
      hours: lengthOf(presenceIn(world, person, shift)) / HOUR,
      kg: kgOf(runsOf(world, person, shift)),
      pay: pay ? pay.wage + pay.meal : 0,
    }
  }
  // A snapshot of all that an act could disturb: the accounts of the worker's colleagues and of
  // the successor, who belongs to another group, and the times when a machine has nobody. Names
  // and written times stand for objects, as those differ from world to world. Calling it is also a
  // check, because it asserts the shares at each machine.
  const everything = () => {
    const all = allBindings()
    return {
      people: [...colleaguesOf(world, worker), successor].map(person => [person.name, accountOf(person)]),
      untended: machines.flatMap(machine => {
        const bindings = all.filter(binding => binding.machine === machine)
        // The shares of those present can only rise when somebody starts, so each start is a
        // moment to check. Two people who share a machine equally give 0.5 + 0.5 = 1, and a
        // successor whose predecessor hasn't been removed would give 2.
        for (const { from } of bindings)
          expect(bindings.filter(binding => includesTime(binding, from)).reduce((sum, { share }) => sum + share, 0)).toBeCloseTo(1, 6)
        // What is left of the shift once the hours of all bindings are taken out. Bindings from
        // 10:00 to 14:00 and from 15:00 to 22:00 would leave one gap, from 14:00 to 15:00.
        const gaps = withoutSpans([{ from: shift.start, to: shift.end }], bindings)
        return gaps.map(({ from, to }) => [machine.machineNo, writeTime(from), writeTime(to)])
      }),
    }
  }
  return {
    world, clockTo, leader, worker, successor, posted, replace, allocate, reset, cancel, assign, tendersOf, accountOf, everything,
  }
}
type Case = ReturnType<typeof createCase>

/** The first of the worker's machines. */
const firstMachine = ({ world, worker, tendersOf }: Case) =>
  machinesIn(world, worker.factory, 'WP_Winding').find(({ machineId }) => tendersOf(machineId)[0]?.person === worker)!.machineId

/** What a leader does with the shift of the worker. `machineId` is one of the worker's machines. */
const acts: [string, (test: Case, row: Row | undefined, machineId: string) => Promise<unknown>][] = [
  ['a replacement from the start', ({ replace, successor }, row) => replace(row, successor, '10:00')],
  ['a replacement at 14:30', ({ replace, successor }, row) => replace(row, successor, '14:30')],
  ['a replacement at 18:00', ({ replace, successor }, row) => replace(row, successor, '18:00')],
  ['an allocation', ({ allocate, successor }, _, machineId) => allocate(machineId, successor)],
  ['a reset', ({ reset }, _, machineId) => reset(machineId)],
  ['a cancellation', ({ cancel, worker }) => cancel(worker)],
  ['a shift cancelled and given back', ({ cancel, assign, worker }) => cancel(worker).then(() => assign(worker))],
]
/**
 * The order matters, as the index of a name is the number that `agreeToLeave` takes: 0 for the
 * whole shift, 1 for the first half and 2 for the second.
 */
const halves = ['全天', '上半班', '下半班'] as const

/** Whether the pay shows a leave, which also costs the bonus for full attendance. */
const isOnLeave = (codes: number[]) => codes.some(code => code >= 8)

// The three times lie before the shift, within its first half and after its end at 22:00.
describe.each(['09:00', '14:30', '22:30'])('a leave that is approved at %s', time => {
  // After the shift, no leave takes any hours.
  const approved = time === '22:30' ? halves.slice(0, 1) : halves
  // Seven acts with three kinds of leave make 21 cases for each of the first two times, and 7 for
  // 22:30.
  const cases = acts.flatMap(([name, act]) => approved.map(half => [half, name, act] as const))

  it.each(cases)('for %s has the same effect before and after %s', async (half, name, act) => {
    const run = async (isFirst: boolean) => {
      const test = createCase(time)
      const { world, worker, successor, posted, clockTo, accountOf, everything } = test
      // Read before any approval, like a form that the leader has already opened. If the leave
      // comes first, the row is read again below, and this one is the fallback.
      let row = await posted(worker)
      const machineId = firstMachine(test)
      // The cast only satisfies the type of the parameter; the value can be 0, 1 or 2.
      const approve = () => agreeToLeave(world, worker, day, halves.indexOf(half) as 0)
      if (isFirst) {
        approve()
        // Who is on leave for the whole shift isn't in the list any more, but can still be in the leader's open form.
        row = await posted(worker) ?? row
      }
      // An act may be refused because of the leave, and the run then goes on, as the final state
      // has to be the same anyway. An error with another message fails the test, since the
      // assertion in the handler throws.
      await act(test, row, machineId).catch((error: Error) => expect(error.message).toContain('当天请假'))
      if (!isFirst) approve()

      // Both runs are read after the end of the shift, when the hours, output and pay cover all of
      // it.
      clockTo('23:00')
      const { status, codes } = accountOf(worker)
      if (time !== '22:30') expect([status, codes]).toEqual([expect.stringContaining('请假'), expect.toSatisfy(isOnLeave)])
      const all = everything()
      // A replacement has to leave the successor with normal attendance and no machine without a
      // person, even if the worker's leave begins before the takeover.
      if (name.includes('replacement')) expect([accountOf(successor).status, all.untended]).toEqual(['正常', []])
      return all
    }
    expect(await run(true)).toEqual(await run(false))
  })
})

// The second half begins at 16:00, so one takeover coincides with the start of the leave and the
// other comes before it.
it.each(['16:00', '14:30'])('who takes over at %s from a worker with a leave for the second half stays until the end of the shift', async time => {
  const test = createCase('09:00')
  const { world, worker, successor, posted, replace, tendersOf } = test
  const machineId = firstMachine(test)
  agreeToLeave(world, worker, day, 2)
  const row = await posted(worker)
  // At 09:00 the row still has the hours of the whole shift, although the leave is approved.
  expect(row).toMatchObject({ actualStartTime: `${day} 10:00:00`, actualEndTime: `${day} 22:00:00` })
  await replace(row, successor, time)
  // Exactly two bindings in this order show that the worker doesn't come back and that nobody else
  // follows the successor.
  expect(tendersOf(machineId).map(({ person, from }) => [person.name, writeTime(from)]))
    .toEqual([[worker.name, `${day} 10:00:00`], [successor.name, `${day} ${time}:00`]])
})

it('a worker with a leave for the first half gets the machines back from those who had them meanwhile', async () => {
  const test = createCase('11:00')
  const { world, clockTo, worker, successor, allocate, tendersOf } = test
  const machineId = firstMachine(test)
  agreeToLeave(world, worker, day, 1)
  await allocate(machineId, successor)
  const names = () => tendersOf(machineId).map(({ person }) => person.name)
  // The allocation at 11:00 comes during the leave, so it holds only until the worker returns for
  // the second half. The worker's first entry is the time before it.
  expect(names()).toEqual([worker.name, successor.name, worker.name])
  clockTo('17:00')
  await allocate(machineId, successor)
  // The allocation at 17:00 comes after the return, so it adds a fourth entry and leaves the three
  // earlier ones alone.
  expect(names()).toEqual([worker.name, successor.name, worker.name, successor.name])
})

describe.each(halves)('a replacement of a worker with a leave for %s', half => {
  it.each(['10:00', '12:30', '16:00', '18:00'])('at %s has the same effect if it is entered late', async time => {
    const run = async (entered: string) => {
      const { world, clockTo, worker, successor, posted, replace, everything } = createCase('09:00')
      // The row is read before the leave is approved, because a worker on leave for the whole
      // shift would no longer be in the list.
      const row = await posted(worker)
      agreeToLeave(world, worker, day, halves.indexOf(half) as 0)
      clockTo(entered)
      await replace(row, successor, time)
      clockTo('23:00')
      return everything()
    }
    const inTime = await run(time)
    // Replaces the minutes by 59, so a takeover at 12:30 is entered at 12:59 and one at 16:00 at
    // 16:59. The next line enters it after the shift is over.
    expect(await run(time.replace(/\d\d$/, '59'))).toEqual(inTime)
    expect(await run('22:30')).toEqual(inTime)
  })
})

it.each(['11:00', '22:30'])('two replacements that are entered at %s in the wrong order have the same effect', async time => {
  const run = async (isInOrder: boolean) => {
    const { world, clockTo, worker, successor, posted, replace, everything } = createCase(time)
    // A third person from the successor's group, so that the machines can pass through three
    // hands: the worker until 14:00, the successor until 18:00 and this person until 22:00.
    const last = people(world).find(person => person.post === successor.post && person.factory === successor.factory
      && person.group === successor.group && person !== successor && habitOn(world, person, day) === '正常')!
    if (isInOrder) {
      await replace(await posted(worker), successor, '14:00')
      await replace(await posted(successor), last, '18:00')
    } else {
      // Both requests start from the worker's row here. The second one has to put the successor in
      // between, and must not push out the person who comes at 18:00.
      await replace(await posted(worker), last, '18:00')
      await replace(await posted(worker), successor, '14:00')
    }
    clockTo('23:00')
    return everything()
  }
  expect(await run(false)).toEqual(await run(true))
})

it('a planned successor who comes earlier is paid from then on', async () => {
  const { leader, clockTo, worker, successor, posted, replace, accountOf, everything } = createCase('14:30')
  await replace(await posted(worker), successor, '18:00')
  await replace(await posted(worker), successor, '15:00')
  // A single record is expected, so the earlier time has to take the place of the plan for 18:00
  // and not be added to it.
  expect(await leader.get(at('queryTemporaryReplacementRecord'), { employeeNum: successor.workCode, planTime: day, shiftGroup: '甲' }))
    .toMatchObject([{ onDutyEndTime: `${day} 15:00:00`, replacementStartTime: `${day} 15:00:00`, replacementEndTime: `${day} 22:00:00` }])
  clockTo('22:30')
  // The worker has 10:00 to 15:00, which is 5 hours, and the successor 15:00 to 22:00, which is 7.
  // Together they fill the 12 hours of the shift.
  expect([accountOf(worker).hours, accountOf(successor).hours, everything().untended]).toEqual([5, 7, []])
})

describe('a shift that was cancelled after its end', () => {
  it.each([['a worker who was replaced', 0], ['a worker on leave for half of it', 1], ['a successor', 0]] as const)('and is given back to %s is as before', async (who, half) => {
    const test = createCase('09:00')
    const { world, clockTo, worker, successor, posted, replace, cancel, assign, everything } = test
    // A `half` of 0 stands for no leave here, and the worker is replaced instead. It isn't the 0
    // that means a leave for the whole shift elsewhere.
    if (half) agreeToLeave(world, worker, day, half)
    else await replace(await posted(worker), successor, '14:30')
    clockTo('22:30')
    const before = everything()
    const person = who === 'a successor' ? successor : worker
    await cancel(person)
    // Makes sure that the cancellation did something. Otherwise the last comparison would also
    // hold if both requests had no effect.
    expect(everything()).not.toEqual(before)
    await assign(person)
    expect(everything()).toEqual(before)
  })

  it('and is given back with a machine leaves the hours of the others', async () => {
    const test = createCase('09:00')
    const { clockTo, worker, successor, posted, replace, cancel, allocate, everything } = test
    const machineId = firstMachine(test)
    await replace(await posted(worker), successor, '14:30')
    clockTo('22:30')
    const before = everything()
    await cancel(successor)
    // The shift is given back through one machine here, not through `assign`. `allocate` also
    // marks whoever is still listed at the machine as deleted, and the equal snapshot shows that
    // this doesn't take away the worker's hours before 14:30.
    await allocate(machineId, successor)
    expect(everything()).toEqual(before)
  })
})

it.each(['14:30', '17:00'])('a person whose leave was approved while the leader filled in the form can\'t take over at %s', async time => {
  const { world, worker, successor, posted, replace, everything } = createCase('09:00')
  // The row has to be read before the approval, to act as the form that is already open, and so
  // does the snapshot.
  const [row, before] = [await posted(worker), everything()]
  agreeToLeave(world, successor, day, 2)
  // The leave only begins at 16:00, yet a takeover at 14:30 is refused as well, since the
  // successor couldn't stay until the end.
  await expect(replace(row, successor, time)).rejects.toThrow(`${successor.name}当天请假`)
  expect(everything()).toEqual(before)
})

it('the records of a replacement tell when people on leave really left', async () => {
  const { world, clockTo, leader, worker, successor, posted, replace } = createCase('12:00')
  await replace(await posted(worker), successor, '18:00')
  agreeToLeave(world, worker, day, 2)
  clockTo('20:00')
  // A leave for the whole shift that is approved at 20:00 takes only the hours that are left, so
  // the successor keeps 18:00 to 20:00.
  agreeToLeave(world, successor, day, 0)
  // The worker leaves at 16:00, halfway through the 12 hours, and not at 18:00 when the successor
  // comes. The record has to keep these two times apart.
  expect(await leader.get(at('queryTemporaryReplacementRecord'), { employeeNum: worker.workCode, planTime: day, shiftGroup: '甲' })).toMatchObject([{
    onDutyStartTime: `${day} 10:00:00`, onDutyEndTime: `${day} 16:00:00`,
    replacementStartTime: `${day} 18:00:00`, replacementEndTime: `${day} 20:00:00`,
  }])
  expect(await posted(worker)).toMatchObject({ actualStartTime: `${day} 10:00:00`, actualEndTime: `${day} 16:00:00` })
})
