/*
 * Changes rosters, machine allocations and sub-teams as a leader would, and checks that the views
 * of leaders and workers agree afterwards. A typical test reads the present state, sends back rows
 * taken from it with some changes, and reads again. The clock decides much: a change during a
 * shift keeps the part already worked, and machines can't be changed any more once four hours have
 * passed since its end. Each test has a fresh world at 14:20 on 18 June, in the early shift, which
 * runs from 10:00 to 22:00.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { HOUR } from '../clock'
import { inspectionsOf } from '../world/inspections/store'
import { processes } from '../world/machines/processes'
import { colleaguesOf, people } from '../world/people/people'
import { notesIn } from '../world/shiftRecords/shiftRecords'
import { shiftAt } from '../world/shifts/shifts'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

type Phone = ReturnType<typeof phoneOf>
/**
 * A machine that nobody tends still has a row, without a `jobNumber`; one that several people
 * share has a row for each of them.
 */
interface Binding { itemId: string, machineId: string, machineNo: string, jobNumber: string, userName: string, machineProportion: number }

const at = (name: string) => `mesmultidata/shiftManagement/${name}`
const day = '2025-06-18'

let world: World
beforeEach(() => { world = createWorld({ start: `${day} 14:20:00` }) })

/**
 * Steps on in the circle of colleagues, the person included: of 5 mates, the one at index 4 gets
 * index 0 with `place` 1. A multiple of the length would give the person back.
 */
const mateOf = (phone: Phone, place = 1) => {
  const mates = colleaguesOf(world, phone.person)
  return phoneOf(world, mates[(mates.indexOf(phone.person) + place) % mates.length]!.username)
}

describe('the machines of a shift', () => {
  // The grid is asked for by the group of the shift, while changes name the shift itself, so there
  // are two contexts.
  const chosen = { planTime: day, shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }
  const sent = { planTime: day, shiftCodeName: '早班', jobCatelog: 'Operate' }
  const grid = (leader: Phone) => leader.get<Binding[]>(at('queryMachineAllocation'), chosen)
  const own = async (phone: Phone) =>
    (
      await phone.get<{ machineNo: string, proportion: number }[]>('mesmultidata/worktable/shift/machines', {
        workStartTime: `${day} 10:00:00`,
      })
    ).map(machine => [machine.machineNo, machine.proportion])

  /** Returns the rows that the app sends when a leader allocates other people to a machine. */
  const rows = (before: Binding[], machineId: string, people: [Phone, number][]) => [
    ...before.filter(row => row.machineId === machineId && row.jobNumber).map(row => ({ ...row, isDelete: '1', isAdd: '0' })),
    ...people.map(([{ person }, share]) => ({
      machineId,
      jobNumber: person.workCode,
      machineProportion: String(share),
      isDelete: '0',
      isAdd: '1',
    })),
  ]

  it('are shared as the leader says, and each person reads their own share', async () => {
    const [leader, worker] = [phoneOf(world, 'zlzz'), phoneOf(world, 'zldcg')]
    const mate = mateOf(worker, 3)
    const before = await grid(leader)
    const { machineId, machineNo } = before.at(-1)!
    // The rows first mark those who tend the machine as deleted and then add the two, all in one
    // call.
    await leader.post(at('addMachineAllocation'), rows(before, machineId, [[worker, 0.7], [mate, 0.3]]), sent)

    expect((await grid(leader)).filter(row => row.machineId === machineId).map(row => [row.userName, row.machineProportion])).toEqual([
      [worker.person.name, 0.7],
      [mate.person.name, 0.3],
    ])
    // `arrayContaining`, since both may tend other machines as well.
    expect([await own(worker), await own(mate)]).toEqual([
      expect.arrayContaining([[machineNo, 0.7]]),
      expect.arrayContaining([[machineNo, 0.3]]),
    ])
    // One person leaves the machine and two come, which makes one row more.
    expect(await grid(leader)).toHaveLength(before.length + 1)
  })

  // The first pair adds up to 0.9. The other two do make 1, but 0, 1.2 and -0.2 are no valid
  // shares.
  it.each([
    [[0.7, 0.2], '总和必须等于1'],
    [[1, 0], '系数必须'],
    [[1.2, -0.2], '系数必须'],
  ])('stay unchanged if the new shares are %j', async ([one, other], reason) => {
    const [leader, worker] = [phoneOf(world, 'zlzz'), phoneOf(world, 'zldcg')]
    const before = await grid(leader)
    // Valid rows for another machine travel in the same call. They must not be applied either, as
    // one wrong machine refuses the whole call.
    const good = rows(before, before[0]!.machineId, [[worker, 1]])
    const bad = rows(before, before.at(-1)!.machineId, [[worker, one!], [mateOf(worker), other!]])
    await expect(leader.post(at('addMachineAllocation'), [...good, ...bad], sent)).rejects.toThrow(reason)
    expect(await grid(leader)).toEqual(before)
  })

  it('pass to the successor at the time of a replacement, also at night', async () => {
    world.clock.set(`${day} 23:00:00`)
    const leader = phoneOf(world, 'yycz')
    const night = { ...chosen, shiftGroupName: '乙' }
    const swaps = () => leader.get(at('queryMachineAllocationSwapResult'), night)
    const [leaver, successor, third] = await swaps()
    const swap = (swapJobNumber: string, actualStartTime: string) => leader.post(at('addMachineAllocationSwap'),
      { ...leaver, swapJobNumber, actualStartTime, machineProportion: '0.5' }, { ...sent, shiftCodeName: '晚班' })
    // The night shift of 18 June goes on after midnight, so 03:30 belongs to it with the date of
    // the 19th; on the 18th it lies before the shift.
    await expect(swap(successor.jobNumber, '2025-06-18 03:30:00.0000000')).rejects.toThrow('不在班次内')
    await expect(swap(leaver.jobNumber, '2025-06-19 03:30:00.0000000')).rejects.toThrow('不能是本人')
    await swap(successor.jobNumber, '2025-06-19 03:30:00.0000000')
    // By 04:30 the leaver will have been gone for an hour, so there is nobody left to replace.
    await expect(swap(third.jobNumber, '2025-06-19 04:30:00.0000000')).rejects.toThrow('已离岗')

    const planned = await swaps()
    // At 23:00 the replacement is only planned, so both still have their machines. `itemIds` is a
    // list joined by commas, whose parts are counted here.
    expect(planned.slice(0, 2).map(({ itemIds }: { itemIds: string }) => itemIds.split(',').length))
      .toEqual([leaver, successor].map(({ itemIds }) => itemIds.split(',').length))
    world.clock.set('2025-06-19 03:31:00')
    const after = await swaps()
    expect(after.slice(0, 3).map(({ hasSwap }: { hasSwap: boolean }) => hasSwap)).toEqual([true, true, false])
    // A minute after the change the successor has the leaver's machines on top of their own: 3 of
    // their own and 4 taken over would make 7.
    expect(after[1].itemIds.split(',')).toHaveLength(successor.itemIds.split(',').length + leaver.itemIds.split(',').length)
    // The leaver's duty ends at the very time at which the successor's starts, so the machines are
    // never without a person.
    expect(
      await leader.get(at('queryTemporaryReplacementRecord'), { employeeNum: leaver.jobNumber, planTime: day, shiftGroup: '乙' }),
    ).toMatchObject([
      {
        employeeName: leaver.userName,
        replacementEmployeeName: successor.userName,
        recordDate: day,
        onDutyEndTime: '2025-06-19 03:30:00',
        replacementStartTime: '2025-06-19 03:30:00',
        onPostCoefficient: 0.5,
      },
    ])
  })

  it('are only those that a leader chooses, if the worker\'s shift was removed before', async () => {
    const [leader, worker] = [phoneOf(world, 'zlzz'), phoneOf(world, 'zldcg')]
    const { workCode } = worker.person
    const days = await leader.get<{ planStartTimeX: string }[]>(at('getEmployeeShiftSchedulingData'), {
      jobNumber: workCode,
      planDateByMonth: '2025-06',
    })
    await leader.put(at('deleteEmployeeShiftSchedulingData'), [days.find(({ planStartTimeX }) => planStartTimeX.startsWith(day))])
    world.clock.advance(HOUR)
    const before = await grid(leader)
    const { machineId, machineNo } = before.at(-1)!
    await leader.post(at('addMachineAllocation'), rows(before, machineId, [[worker, 1]]), sent)
    // The worker tends just the machine chosen now; those from before the removal don't come back
    // with it.
    expect((await grid(leader)).filter(({ jobNumber }) => jobNumber === workCode).map(row => row.machineNo)).toEqual([machineNo])
  })

  it('are copied from the last shift if nobody tends them, and stay as they are if a leader has allocated people', async () => {
    const leader = phoneOf(world, 'zlzz')
    const before = await grid(leader)
    const worker = phoneOf(world, 'zldcg')
    await leader.post(at('addMachineAllocation'), rows(before, before.at(-1)!.machineId, [[worker, 1]]), sent)
    // Two changes set the scene: the leader has given the last machine to the worker, and the
    // first has lost its person.
    await leader.post(at('deleteMachineAllocationPerson'), [before[0]!.itemId], { dataType: '' })
    const people = async () => (await grid(leader)).map(({ jobNumber }) => jobNumber)
    expect((await people())[0]).toBeUndefined()
    // The first copy fills the empty machine and leaves the worker where the leader put them. The
    // second must change nothing.
    for (let time = 0; time < 2; time++) {
      await leader.get(at('queryCopyLastShiftMachineAllocation'), chosen)
      expect(await people()).toEqual([...before.slice(0, -1).map(({ jobNumber }) => jobNumber), worker.person.workCode])
    }
  })

  it('can\'t be taken during the shift from a worker who has left them', async () => {
    const leader = phoneOf(world, 'zlzz')
    const [{ itemId, userName }] = await grid(leader) as [Binding]
    const remove = () => leader.post(at('deleteMachineAllocationPerson'), [itemId], { dataType: '' })
    // A removal during the shift ends the allocation at that moment, so the item is still known
    // and a second removal can say who has left.
    await remove()
    await expect(remove()).rejects.toThrow(`${userName}已离岗`)
  })

  it('can be changed until four hours after the shift, only by the leaders of the people concerned', async () => {
    const leader = phoneOf(world, 'zlzz')
    const [{ itemId }, next] = await grid(leader) as [Binding, Binding]
    const remove = (phone: Phone, id = itemId) => phone.post(at('deleteMachineAllocationPerson'), [id], { dataType: '' })
    await expect(remove(phoneOf(world, 'xszz'))).rejects.toThrow('不能调整')
    await expect(remove(phoneOf(world, 'zldcg'))).rejects.toThrow('不能调整')
    // The worker may not even read the leader's grid.
    await expect(grid(phoneOf(world, 'zldcg'))).rejects.toThrow('不能调整')
    world.clock.set(`${day} 22:00:00`)
    // 22:00 plus 3.9 hours is 01:54, still within the four hours; 0.2 more make 02:06, which is
    // too late.
    world.clock.advance(3.9 * HOUR)
    await remove(leader)
    world.clock.advance(0.2 * HOUR)
    // Takes another item, since the one already removed could be refused for having been left.
    await expect(remove(leader, next.itemId)).rejects.toThrow('超过4小时')
  })
})

describe('a roster day', () => {
  const month = { planDateByMonth: '2025-06' }
  const calendar = async (phone: Phone) =>
    (await phone.get<{ planStartTime: string }[]>('mesmultidata/ZelShiftSchedule/month/list', { yearMonth: '2025-06' })).map(
      ({ planStartTime }) => planStartTime,
    )

  it('assigned or removed by a leader shows in the calendar, the roll call, the worker\'s shifts and the machines', async () => {
    const [leader, worker] = [phoneOf(world, 'eleforeman'), phoneOf(world, 'dqwxg')]
    const jobNumber = worker.person.workCode
    const days = await calendar(worker)
    const free = ['2025-06-19', '2025-06-20', '2025-06-21'].find(day => !days.includes(day))!
    const [, option] = await leader.get(at('queryShiftGroupsByPlanTime'), { planTime: free, jobNumber, queryType: 1 })
    // Read anew for each use, because a removal needs the record as it stands now.
    const recordOf = async (day: string) =>
      (await leader.get(at('getEmployeeShiftSchedulingData'), { ...month, jobNumber })).find(
        (row: { planDate: string }) => row.planDate === day,
      )

    const ahead = async () =>
      (await worker.get<{ planStartTime: string }[]>('mesmultidata/ZelShiftSchedule/currentMonthPastList')).map(
        ({ planStartTime }) => planStartTime,
      )

    await leader.post(at('addEmployeeShiftSchedulingData'), [{ ...option, jobNumber }])
    expect(await calendar(worker)).toEqual([...days, free].sort())
    // The list gives the shifts after today, the latest first.
    expect(await ahead()).toEqual([...days, free].filter(one => one > day).sort().reverse())
    expect(await recordOf(free)).toMatchObject({ operationFlag: 1, shiftCodeName: '晚班' })
    await expect(leader.post(at('addEmployeeShiftSchedulingData'), [{ ...option, jobNumber }])).rejects.toThrow('已有排班')
    await leader.put(at('deleteEmployeeShiftSchedulingData'), [await recordOf(free)])
    expect(await calendar(worker)).toEqual(days)

    const machines = async () =>
      (await worker.get('mesmultidata/worktable/X/detail', { workStartTime: `${day} 10:00:00` })).details as unknown[]
    // Three views of today's shift at once: the group of the worker's latest shift, whether the
    // roll call has no shift for them, and whether they have machines.
    const shown = async () => {
      const [newest] = await worker.get('mesmultidata/ZelShiftSchedule/hisToTodaylist')
      const { shiftGroupByUserDateEntityList: rows } = await leader.get('mesmultidata/shiftgroupbyuserdateT8/getCallAttendance', {
        planTime: day,
      })
      return [
        newest.shiftGroupCode,
        rows.find((row: { workCode: string }) => row.workCode === jobNumber).kqStatus === '未排班',
        (await machines()).length > 0,
      ]
    }
    expect(await shown()).toEqual(['甲', false, true])
    await leader.put(at('deleteEmployeeShiftSchedulingData'), [await recordOf(day)])
    // The shift was removed while it ran, so the part that was already worked stays.
    expect(await shown()).toEqual(['甲', false, false])
    expect(await recordOf(day)).toMatchObject({ operationFlag: 2 })
    // The record of the removed shift can still be read, and sent back it assigns the same shift
    // again, which brings back the machines.
    await leader.post(at('addEmployeeShiftSchedulingData'), [{ ...await recordOf(day), jobNumber }])
    expect(await shown()).toEqual(['甲', false, true])
    await expect(leader.put(at('deleteEmployeeShiftSchedulingData'), [await recordOf('2025-06-16')])).rejects.toThrow()
  })

  it('of a group has one shift at most, and day workers rest once a week, but never on the first day', async () => {
    for (const username of ['xsdcg', 'xskcg', 'xshsg', 'tjwy']) {
      const days = await calendar(phoneOf(world, username))
      expect(new Set(days).size).toBe(days.length)
      // Together with the next line this allows 17 to 27 shifts in the 30 days of June.
      expect(days.length).toBeGreaterThan(16)
      expect(days.length).toBeLessThan(28)
    }
    expect(await calendar(phoneOf(world, 'xskcg'))).toContain(day)
  })
})

it('a person belongs to one sub-team, and a leader who leaves it loses the post', async () => {
  const leader = phoneOf(world, 'yzbz')
  const teams = () => leader.get('mesmultidata/teamleader/queryData')
  const [one, other] = (await teams()).filter(({ shiftSubTeamName }: { shiftSubTeamName: string }) =>
    shiftSubTeamName.startsWith('细纱挡车工'),
  )
  const membersOf = async ({ shiftTeamId }: { shiftTeamId: string }) =>
    (await leader.post('mesmultidata/teamleader/queryRunningTeamMembers', { shiftTeamId }))
      .filter((person: { isCurrentTeamMember: boolean }) => person.isCurrentTeamMember)
      .map(({ employeeId }: { employeeId: string }) => employeeId)
  // The first of the two moved members will lead the new team. The former leader of the other team
  // must be one of them, as the last check expects that post to be empty.
  const [before, moved] = [await membersOf(one), (await membersOf(other)).slice(0, 2)]

  await leader.post('mesmultidata/teamleader/changeAppShiftSubTeamEmployees', {
    shiftTeamId: one.shiftTeamId,
    employeeIds: [...before, ...moved],
  })
  await leader.post('mesmultidata/teamleader/changeAppShiftSubTeam', { shiftTeamId: one.shiftTeamId, employeeId: moved[0] })
  const [first, second] = (await teams()).filter(({ shiftTeamId }: { shiftTeamId: string }) =>
    [one, other].some(team => team.shiftTeamId === shiftTeamId),
  )
  // Teams of 6 and 8 members would end with 8 and 6, so nobody is counted in both.
  expect([first.teamNumber, first.subTeamLeaderId]).toEqual([before.length + 2, moved[0]])
  expect([second.teamNumber, second.subTeamLeader]).toEqual([other.teamNumber - 2, ''])
  // A leader from elsewhere is told that there is no such sub-team.
  await expect(
    phoneOf(world, 'zlzz').post('mesmultidata/teamleader/changeAppShiftSubTeam', { shiftTeamId: one.shiftTeamId }),
  ).rejects.toThrow('小组不存在')
})

it('a shift removed or assigned in the evening leaves the day\'s inspections with the people who made them', async () => {
  const leader = phoneOf(world, 'xsgdz')
  // The second person has the same role in the same factory, so they can take over the shift.
  // Factories are compared as objects, not by their code.
  const [worker, extra] = [phoneOf(world, 'xswxg').person, people(world).find(({ post, factory, group }) =>
    post.roleCode === 'XSWXG_USER' && factory === phoneOf(world, 'xswxg').person.factory && group === '丙')!]
  world.clock.set(`${day} 20:00:00`)
  // Takes the finished inspections only and pairs each with its maker, so a change of either would
  // show.
  const made = () => inspectionsOf(world, worker.factory, worker.post.department, day).filter(({ ended }) => ended)
    .map(({ id, worker }) => `${id} ${worker!.workCode}`)
  const before = made()
  // Keeps the comparison at the end from passing with two empty lists.
  expect(before.length).toBeGreaterThan(10)

  const month = { planDateByMonth: '2025-06', jobNumber: worker.workCode }
  const record = (await leader.get(at('getEmployeeShiftSchedulingData'), month)).find(({ planDate }: { planDate: string }) => planDate === day)
  await leader.put(at('deleteEmployeeShiftSchedulingData'), [record])
  await leader.post(at('addEmployeeShiftSchedulingData'), [{ ...record, jobNumber: extra.workCode }])
  expect(made()).toEqual(before)
})

it('a shift removed after its end leaves the notes of that shift with the people who wrote them', async () => {
  // `shift` has to be fetched before the clock moves: at 22:30 `shiftAt` would give the next one.
  const [leader, shift] = [phoneOf(world, 'xsgdz'), shiftAt(world)]
  world.clock.set(`${day} 22:30:00`)
  const spinning = processes.find(({ code }) => code === 'WP_Spinning')!
  const writers = () => notesIn(world, leader.person.factory, spinning, shift).map(({ writer }) => writer.workCode)
  const before = writers()
  // The person's number and the start of the shift are enough to name it.
  await leader.put(at('deleteEmployeeShiftSchedulingData'), [{ jobNumber: before[0], planStartTimeX: `${day} 10:00:00` }])
  expect(writers()).toEqual(before)
})

it('a leader can\'t remove a shift that a colleague has assigned meanwhile', async () => {
  const [leader, worker] = [phoneOf(world, 'eleforeman'), phoneOf(world, 'dqwxg').person]
  const days: { planDate: string }[] =
    await leader.get(at('getEmployeeShiftSchedulingData'), { planDateByMonth: '2025-06', jobNumber: worker.workCode })
  const seen = days.find(({ planDate }) => planDate > day)!
  const offered: { planStartTimeX: string }[] =
    await leader.get(at('queryShiftGroupsByPlanTime'), { planTime: seen.planDate, jobNumber: worker.workCode, queryType: 1 })
  const other = offered.find(({ planStartTimeX }) => planStartTimeX !== (seen as { planStartTimeX?: string }).planStartTimeX)!
  await leader.put(at('deleteEmployeeShiftSchedulingData'), [seen])
  await leader.post(at('addEmployeeShiftSchedulingData'), [{ ...other, jobNumber: worker.workCode }])
  // One phone plays both leaders. After the day got another shift, the record read at the start no
  // longer fits and is refused.
  await expect(leader.put(at('deleteEmployeeShiftSchedulingData'), [seen])).rejects.toThrow('已变更')
})

it('a replacement planned for later is about the person who tends the machines by then', async () => {
  const leader = phoneOf(world, 'zlzz')
  const context = { planTime: day, shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }
  const getPosted = () => leader.get(at('queryMachineAllocationSwapResult'), context)
  const [first, second, third] = await getPosted()
  // Planned in reverse, 18:00 before 15:00. At the time of both calls the first person still tends
  // the machines, so each form names them as the leaver.
  for (const [{ jobNumber }, hour] of [[third, 18], [second, 15]]) {
    const [leaver] = await getPosted()
    await leader.post(at('addMachineAllocationSwap'),
      { ...leaver, swapJobNumber: jobNumber, actualStartTime: `${day} ${hour}:00:00.0000000` }, { ...context, shiftCodeName: '早班' })
  }
  const records: Record<string, string>[] = await leader.get(at('queryTemporaryReplacementRecord'),
    { employeeNum: second.jobNumber, planTime: day, shiftGroup: '甲' })
  // At 15:00 the second person takes over from the first, so the change at 18:00 has to be
  // recorded as the third replacing the second, whose duty began at 15:00. Both sides are sorted
  // because the order of the records doesn't matter.
  expect(records.map(record => [record.employeeName, record.replacementEmployeeName, record.onDutyStartTime?.slice(11, 16)]).sort())
    .toEqual([[first.userName, second.userName, '10:00'], [second.userName, third.userName, '15:00']].sort())
})
