/*
 * Checks that counts shown on the phone agree with the lists they sum up, and that shifts,
 * notices, repair signals and folded sections follow the clock and the actions of users. Requests
 * go through phones, and phones made from the same world share its clock and its data, so what one
 * user posts can change what another reads. The tests that advance the clock or report repairs
 * create a world of their own. At the end, some requests that go beyond an operator's rights must
 * be refused.
 */
import { describe, expect, it } from 'vitest'
import { HOUR, readTime } from '../clock'
import { machines } from '../world/machines/machines'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

interface ShiftRow { planStartTime: string, planStartTimeX: string, planEndTimeX: string, shiftGroupCode: string }

describe('the shifts', () => {
  // A shift begins exactly at 10:00 or 22:00, so 09:59:59 still belongs to the night before, and
  // five past midnight on 1 March to 28 February. For xsgdz the latest shift at 09:00 began at
  // 10:00 the day before, as no new one begins for this user at 22:00.
  it.each([
    ['2025-06-18 09:59:59', 'xswxg', '2025-06-17 22:00:00'],
    ['2025-06-18 10:00:00', 'xswxg', '2025-06-18 10:00:00'],
    ['2025-06-18 21:59:59', 'xswxg', '2025-06-18 10:00:00'],
    ['2025-06-18 22:00:00', 'xswxg', '2025-06-18 22:00:00'],
    ['2025-03-01 00:05:00', 'xswxg', '2025-02-28 22:00:00'],
    ['2025-01-01 09:00:00', 'xsgdz', '2024-12-31 10:00:00'],
  ])('follow each other without gaps, and the latest one at %s begins for %s at %s', async (start, username, first) => {
    const world = createWorld({ start })
    const list = await phoneOf(world, username).get<ShiftRow[]>('mesmultidata/ZelShiftSchedule/hisToTodaylist')
    // The list runs from the newest shift to the oldest.
    expect(list[0]!.planStartTimeX).toBe(first)
    // After slice(1) the index lags by one, so list[place] is the shift that directly follows the
    // older one.
    list.slice(1).forEach((older, place) => expect(older.planEndTimeX).toBe(list[place]!.planStartTimeX))
  })

  it('take turns among the groups, and the group of the demo accounts begins', async () => {
    const world = createWorld({ start: '2025-06-18 14:00:00' })
    const phone = phoneOf(world, 'xsdcg')
    const machines = () => phone.get<unknown[]>('mesmultidata/worktable/shift/machines')
    expect(await machines()).not.toHaveLength(0)
    // From 14:00 this leads to 02:00, into the shift that began at 22:00. The operator's group is
    // off duty then and has no machines.
    world.clock.advance(12 * HOUR)
    expect(await machines()).toHaveLength(0)
    const list = await phone.get<ShiftRow[]>('mesmultidata/ZelShiftSchedule/hisToTodaylist')
    // Newest first, 乙 works now and 甲 worked the day shift before it. With three groups and two
    // shifts a day, a group returns after three shifts.
    expect(list.slice(0, 4).map(shift => shift.shiftGroupCode)).toEqual(['乙', '甲', '丙', '乙'])
  })
})

describe('each count matches the list behind it', () => {
  // The tests of this block share this world. At 23:30 the day shift has ended, and the night
  // shift has been running for an hour and a half.
  const world = createWorld({ start: '2025-06-18 23:30:00' })

  it.each(['xszz', 'yzbz', 'yycz', 'yqz'])('for the attendance of the people of %s', async username => {
    const { get } = phoneOf(world, username)
    const day = { planTime: '2025-06-18' }
    const counts = await get('mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceCount', day)
    // The details are asked for by their Chinese status, while the counts have English keys; the
    // comparison below pairs the two.
    const rows = async (attendanceStatus: string) => (await get('mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceDetails',
      { ...day, attendanceStatus })).shiftGroupByUserDateEntityList.length
    expect(counts).toEqual({
      lateCount: await rows('迟到'), earlyLeaveCount: await rows('早退'), personLeaveCount: await rows('请假'), absentCount: await rows('旷工'),
    })

    const { count } = await get('mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount', day)
    const call = (await get('mesmultidata/shiftgroupbyuserdateT8/getCallAttendance', day)).shiftGroupByUserDateEntityList
    // People without a shift that day (未排班) are in the list but don't count as a deviation, just
    // like those who are present as planned.
    expect(count).toBe(call.filter((row: { kqStatus: string }) => !['正常', '未排班'].includes(row.kqStatus)).length)

    // The path is the same for all four users, so the person behind the phone is the only
    // difference between the requests.
    const { subCount, subList } = await get('mesmultidata/organization/X/subordinate/count')
    expect(subCount).toBe(call.length)
    // A user of a single mill gets one entry that holds the whole count. The park's user has
    // several, which the next test compares with the tree.
    if (username !== 'yqz') expect(subList.map((factory: { subCount: number }) => factory.subCount)).toEqual([subCount])
  })

  it('for the people in the departments of the park', async () => {
    interface Node { factoryCode?: string, directCount: number, totalCount: number, employees: unknown[], children: Node[] }
    // Adds up the people from the leaves to the root and returns its own sum instead of relying on
    // totalCount. A node with 3 employees and children of 4 and 5 must show 3 as its direct and 12
    // as its total count.
    const check = (node: Node): number => {
      const total = node.employees.length + node.children.reduce((sum, child) => sum + check(child), 0)
      expect([node.directCount, node.totalCount]).toEqual([node.employees.length, total])
      return total
    }
    const { get } = phoneOf(world, 'yqz')
    const [root] = await get<Node[]>('mesmultidata/organization/YQZ/parkLeaderSubordinate/list')
    const { subCount, subList } = await get('mesmultidata/organization/YQZ/subordinate/count')
    // Children of the root without a factory code aren't mills and are left out here, although
    // their people are part of subCount.
    expect(subList).toEqual(
      root!.children.filter(({ factoryCode }) => factoryCode).map(({ factoryCode, totalCount }) => ({ factoryCode, subCount: totalCount })),
    )
    expect([check(root!), subCount > 600]).toEqual([subCount, true])
  })

  it('for the repairs of a shift in every mill, by state', async () => {
    const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
    const ofPark = phoneOf(world, 'yqz')
    // The lists give rows with a count each, so the number of tasks is the sum of the counts and
    // not the number of rows.
    const counted = async (list: string, factoryCode: string) =>
      (await ofPark.get<{ count: number }[]>(`admin/mesMaintenanceTask/${list}`, { ...shift, factoryCode, groupType: 0 }))
        .reduce((sum, row) => sum + row.count, 0)

    const mills = await ofPark.get('admin/mesMaintenanceTask/getFactoryRepairStat', shift)
    for (const { factoryCode, totalNum, manualNum, abnormalNum, pendingGrabNum, repairingNum, completedNum } of mills) {
      // The same total is split in two ways, by origin (reported by people or raised by alarms)
      // and by state, and both splits must be complete.
      expect([manualNum, abnormalNum]).toEqual([
        await counted('getRepairTaskStat', factoryCode),
        await counted('getAlarmTaskStat', factoryCode),
      ])
      expect([manualNum + abnormalNum, pendingGrabNum + repairingNum + completedNum]).toEqual([totalNum, totalNum])
    }

    const ofMill = phoneOf(world, 'yzbz')
    const own = mills.find(({ factoryCode }: { factoryCode: string }) => factoryCode === ofMill.person.factory.factoryCode)
    // The park's row may hold more fields than the mill's own answer, but whatever the mill reads
    // must be equal in it.
    expect(own).toMatchObject(await ofMill.get('admin/mesMaintenanceTask/getRepairStat', shift))
  })

  it('for false repairs, by the names that the leader\'s list offers', async () => {
    const { get } = phoneOf(world, 'yzbz')
    const month = { yearMonth: '2025-06' }
    // The work procedures come from their own list; the last three choices are fixed and aren't
    // read from it.
    const offered = [
      ...(await get<{ id: string }[]>('mesmultidata/AppWorkProcedures/list')).map(({ id }) => id),
      'A98A4838-B09E-4428-B41A-6E385160708E',
      'air_compressor',
      'other',
    ]
    const rows = await Promise.all(
      offered.map(
        async workProcedureId =>
          (await get<unknown[]>('admin/mesMaintenanceTask/getFalseCompletionList', { ...month, workProcedureId })).length,
      ),
    )
    // A false repair found under two choices would raise the sum, and one found under none would
    // lower it.
    expect(rows.reduce((sum, one) => sum + one)).toBe(
      (await get('admin/mesMaintenanceTask/getFalseCompletionNum', month)).falseCompletionNum,
    )
  })

  it('for notices of the group and the park, one less after each that is read', async () => {
    const { get } = phoneOf(world, 'xswxg')
    const before = await get('hostel/hostelNotice/latest')
    // The unread notices are counted on a single page, so a scope with more than 50 notices would
    // need a larger size to match.
    const unreadIn = async (scope: string) =>
      (await get<{ records: { isRead: 0 | 1 }[] }>('hostel/hostelNotice/page', { scope, size: 50 })).records.filter(({ isRead }) => !isRead)
        .length
    expect((await unreadIn('group')) + (await unreadIn('park'))).toBe(before.unreadNum)
    // Reading is remembered by user: the notice stays the latest one and becomes read for this
    // user, while the other user's count stays as it was.
    await get(`hostel/hostelNotice/read/${before.id}`)
    expect(await get('hostel/hostelNotice/latest')).toMatchObject({ isRead: 1, unreadNum: before.unreadNum - 1 })
    expect(await phoneOf(world, 'dqwxg').get('hostel/hostelNotice/latest')).toMatchObject({ isRead: 0, unreadNum: before.unreadNum })
  })
})

it('a repair worker\'s phone is told once of each task that begins to wait for the worker\'s trade', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const [mechanic, electrician] = [phoneOf(world, 'xswxg'), phoneOf(world, 'dqwxg')]
  // Asking has an effect: a true answer is given once and the next one is false. The order and
  // number of these calls are therefore part of the test.
  const needRefresh = async () => [await mechanic.get('admin/pushApp/isRefresh'), await electrician.get('admin/pushApp/isRefresh')]
  const at = (name: string) => `admin/mesMaintenanceTask/${name}`
  expect(await needRefresh()).toEqual([false, false])

  world.clock.advance(1000)
  const { machineId } = machines(world)[11]!
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '断头多' })
  world.clock.advance(1000)
  // The report concerns the mechanic at first, so the electrician's answer stays false both times.
  expect([await needRefresh(), await needRefresh()]).toEqual([[true, false], [false, false]])

  // The new report is expected as the first record of the page of the person who made it.
  const { records: [{ taskId }] } = await phoneOf(world, 'xsdcg').get(at('page'))
  await mechanic.post(at('grab'), undefined, { taskId })
  // The transfer makes the task wait for the other trade, so now the electrician is told, and the
  // mechanic who passed it on is not.
  await mechanic.post(at('transferToElectric'), { taskId, transferStatus: 1 })
  world.clock.advance(1000)
  expect(await needRefresh()).toEqual([false, true])

  world.clock.advance(4 * HOUR) // Four hours later, machines have raised alarms as well.
  expect([await needRefresh(), await needRefresh()]).toEqual([[true, true], [false, false]])
})

it('the last folded sections are remembered', async () => {
  const { get, post } = phoneOf(createWorld(), 'xswxg')
  // A batch names all three sections with a flag of 0 or 1, so it can also unfold: the second call
  // shows A_1 again and leaves A_2 and A_3 hidden.
  const fold = (codes: string[]) => post('admin/app/module/hide/batch',
    { moduleList: ['A_1', 'A_2', 'A_3'].map(moduleCode => ({ moduleCode, hideFlag: codes.includes(moduleCode) ? 1 : 0 })) })
  await fold(['A_1', 'A_2'])
  await fold(['A_2', 'A_3'])
  expect(await get('admin/app/module/hide')).toEqual({ hiddenModuleCodes: ['A_2', 'A_3'] })
})

it('two worlds with the same start are equal', async () => {
  const start = readTime('2025-06-18 14:00:00')
  // Two separate worlds get the same request, so any value that depended on something other than
  // the start would make the answers differ.
  const [one, other] = await Promise.all([createWorld({ start }), createWorld({ start })]
    .map(world => phoneOf(world, 'yycz').get('mesmultidata/shiftgroupbyuserdateT8/getCallAttendance')))
  expect(one).toEqual(other)
})

// The last column is a part of the expected message, so a request that fails for another reason
// doesn't pass.
it.each([
  ['the machines of another park', 'mesmultidata/AppMachines/getFactoryAndWprocedureMachineList/10030101/WP_TailYarn', {}, '不能查看该工厂'],
  ['the people of the park', 'mesmultidata/organization/XSDCG/parkLeaderSubordinate/list', {}, '不能查看'],
  [
    'the punches of a colleague',
    'mesmultidata/shiftgroupbyuserdateT8/getDetailByUser',
    { workCode: '100001', planTime: '2025-06-18' },
    '不能查看',
  ],
])('an operator can\'t read %s', async (_, path, query, reason) => {
  await expect(phoneOf(createWorld(), 'xsdcg').get(path, query)).rejects.toThrow(reason)
})
