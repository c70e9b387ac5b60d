/*
 * Compares what leaders, clerks and workers read about the same people and machines, since several
 * endpoints answer the same question in different shapes. Counts are checked against the lists
 * behind them, and bindings, roll calls and handover notes against the shift that is running. Most
 * tests stand at 14:20 within the early shift from 10:00 to 22:00 and move the clock to reach the
 * next group. Day workers and shift workers differ in what they see and when.
 */
import { describe, expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const start = '2025-06-18 14:20:00'
const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
const worktable = 'mesmultidata/worktable/'

interface Staff { workCode: string, machines: string[], output?: number, processCode: string }

// Each leader gets a separate world, shared by the two tests below. Both only read, so their order
// doesn't matter.
describe.each(['yzbz', 'xszz', 'yycz', 'xskczz', 'pkgdz', 'zlgdz'])('%s finds as many people', username => {
  const world = createWorld({ start })
  const { get } = phoneOf(world, username)
  const workStartTime = shift.planStartTimeX

  // Three endpoints list a leader's people, for the team, the process tabs and the repair tasks.
  // All have to be as long as the one count says.
  it('in every list as its count says', async () => {
    const { subCount } = await get('mesmultidata/organization/X/subordinate/count')
    const lists = await Promise.all([
      get('mesmultidata/organization/X/subordinate/list', { workStartTime }),
      get('mesmultidata/organization/X/leaderSubordinate/list', { workStartTime }).then(({ subordinateList }) => subordinateList),
      get('admin/mesMaintenanceTask/getTaskSubUser', shift),
    ])
    // At least three people are required, so that the lists can't agree merely by being empty.
    expect(subCount).toBeGreaterThan(2)
    expect(lists.map(list => list.length)).toEqual(lists.map(() => subCount))
  })

  it('under each process as its tab says', async () => {
    const { subordinateCounts, subordinateList } = await get('mesmultidata/organization/X/leaderSubordinate/list', { workStartTime })
    // processName in a count holds the same code as processCode in a row, which is what joins the
    // two.
    for (const { processName, num } of subordinateCounts)
      expect(subordinateList.filter((row: Staff) => row.processCode === processName)).toHaveLength(num)
    // If the sum were smaller than the list, someone would appear under no tab.
    expect(subordinateCounts.reduce((sum: number, { num }: { num: number }) => sum + num, 0)).toBe(subordinateList.length)
  })
})

it('the roll call lists people once their shift has begun', async () => {
  const world = createWorld({ start })
  const shifts = async () => {
    const { shiftGroupByUserDateEntityList: rows } = await phoneOf(world, 'yycz')
      .get<{ shiftGroupByUserDateEntityList: { shiftCode: string }[] }>('mesmultidata/shiftgroupbyuserdateT8/getCallAttendance')
    // The set reduces the rows to their different shifts. Sorting both sides the same way makes
    // the order of the rows irrelevant.
    return [...new Set(rows.map(({ shiftCode }) => shiftCode))].sort()
  }
  expect(await shifts()).toEqual(['休息', '早班', '白班'].sort())
  // The night shift starts at 22:00 and is listed from that very minute, next to those that began
  // earlier.
  world.clock.set('2025-06-18 22:00:00')
  expect(await shifts()).toEqual(['休息', '早班', '晚班', '白班'].sort())
})

it('the roll call doesn\'t count people as present before they come', async () => {
  const world = createWorld({ start: '2025-06-18 10:01:00' })
  const { get } = phoneOf(world, 'yycz')
  const stateOf = async (username: string) => {
    const { workCode } = phoneOf(world, username).person
    const { shiftGroupByUserDateEntityList: rows } = await get('mesmultidata/shiftgroupbyuserdateT8/getCallAttendance')
    return rows.find((row: { workCode: string }) => row.workCode === workCode).kqStatus
  }
  // One minute after the start, someone who hasn't come yet is shown without a punch. Being late
  // is recorded only once the person has arrived, as the reading at 10:30 shows.
  expect([await stateOf('xsdcg'), await stateOf('xswxg')]).toEqual(['未打卡', '正常'])
  world.clock.set('2025-06-18 10:30:00')
  expect([await stateOf('xsdcg'), await stateOf('xswxg')]).toEqual(['迟到', '正常'])
})

// The count follows the clock and the list the day: at 14:20 the early and day shifts are at work,
// at 03:00 the night shift of the same day. The pattern picks those rows from the full list.
it.each([['2025-06-18 14:20:00', /早|白/], ['2025-06-19 03:00:00', /晚/]])('the clerk reads at %s the number of people on shift', async (start, names) => {
  const { get } = phoneOf(createWorld({ start }), 'tjwy')
  const rows = await get('mesmultidata/organization/X/subordinate/list', { workStartTime: '2025-06-18 00:00:00' })
  const { subCount } = await get('mesmultidata/organization/X/subordinate/count')
  expect(subCount).toBeGreaterThan(50)
  expect(subCount).toBe(rows.filter(({ shiftCode }: { shiftCode: string }) => names.test(shiftCode)).length)
})

it('the worker, the leaders and the clerk read the same binding', async () => {
  const world = createWorld({ start })
  const [worker, leader, clerk] = ['zldcg', 'zlzz', 'tjwy'].map(username => phoneOf(world, username)) as [Phone, Phone, Phone]
  const { workCode } = worker.person
  // The endpoints call the number of a machine either machineNum or machineNo, so both are
  // accepted.
  const numbers = (rows: { machineNum?: string, machineNo?: string }[]) => rows.map(({ machineNum, machineNo }) => machineNum ?? machineNo)

  // The worker's own list is the yardstick for the seven other readings below, which must give the
  // same machines in the same order.
  const own = numbers((await worker.get(`${worktable}machines`, { workStartTime: shift.planStartTimeX }))[0].machineDetails)
  const staff: Staff[] = await leader.get('mesmultidata/organization/X/subordinate/list', { workStartTime: shift.planStartTimeX })
  // The page is large enough to hold the winding workers of the shift, or the worker might be on a
  // later page.
  const { records } = await clerk.get(`${worktable}dailyMachineDetail/page`, {
    workDate: '2025-06-18',
    shiftCode: '早班',
    processCode: 'WP_Winding',
    size: 100,
  })
  const daily = records.find(({ jobNum }: { jobNum: string }) => jobNum === workCode)
  // The detail is addressed by the id of the daily row, so the page has to be read first.
  const detail = await clerk.get(`${worktable}dailyMachineDetail/detail`, { id: daily.id })

  // With a single machine, neither the order nor the splitting of joined numbers would be tested.
  expect(own.length).toBeGreaterThan(1)
  // The last reading uses the keys of an object. JavaScript lists keys that are whole numbers in
  // rising order, so for such machine numbers the other lists have to rise too.
  expect([
    numbers(await worker.get(`${worktable}shift/machines`, { workStartTime: shift.planStartTimeX })),
    numbers(await worker.get(`${worktable}X/myMachineList`, { workTime: shift.planStartTimeX })),
    numbers((await worker.get(`${worktable}X/detail`, { workStartTime: shift.planStartTimeX })).details),
    (await leader.get(`mesmultidata/AppEmployees/X/getProcessNameByJobNum/${workCode}`)).machineCodes,
    staff.find(row => row.workCode === workCode)!.machines,
    daily.machineNums.split(','),
    Object.keys(detail.machineNumsProportion),
  ]).toEqual(Array.from({ length: 7 }, () => own))
})
type Phone = ReturnType<typeof phoneOf>

it('workers can\'t read what others tend', async () => {
  const world = createWorld({ start })
  const [worker, clerk] = [phoneOf(world, 'zldcg'), phoneOf(world, 'tjwy')]
  const query = { workDate: '2025-06-18', shiftCode: '早班', processCode: 'WP_Winding' }
  // The same query that gives the clerk the whole shift gives the worker just one row.
  const { records: [own, ...others] } = await worker.get(`${worktable}dailyMachineDetail/page`, query)
  expect([own.jobNum, others]).toEqual([worker.person.workCode, []])
  const { records } = await clerk.get(`${worktable}dailyMachineDetail/page`, query)
  const colleague = records.find(({ jobNum }: { jobNum: string }) => jobNum !== own.jobNum)
  // Leaving a row out of the list is not enough: its id, known here through the clerk, must be
  // refused as well.
  await expect(worker.get(`${worktable}dailyMachineDetail/detail`, { id: colleague.id })).rejects.toThrow('没有看台记录')
})

it('the task counts of a foreman\'s people match the tasks behind them', async () => {
  // At 20:00 most of the shift has passed, so some tasks are already finished and the check at the
  // end can hold.
  const { get } = phoneOf(createWorld({ start: '2025-06-18 20:00:00' }), 'xswxdz')
  const people = await get('admin/mesMaintenanceTask/getTaskSubUser', shift)
  for (const { jobNumber, grabTotal, finishedTotal } of people) {
    expect(await get('admin/mesMaintenanceTask/getGrapRankNumDetail', { ...shift, jobNumber })).toHaveLength(grabTotal)
    expect(await get('admin/mesMaintenanceTask/getFinishedRankNumDetail', { ...shift, jobNumber })).toHaveLength(finishedTotal)
  }
  // Without a finished task, zeros would be compared with empty lists only.
  expect(people.some(({ finishedTotal }: { finishedTotal: number }) => finishedTotal > 0)).toBe(true)
})

describe('the month of a worker', () => {
  const world = createWorld({ start: '2025-06-28 14:20:00' })
  const at = 'mesmultidata/shiftgroupbyuserdateT8/details'

  it.each(['xsdcg', 'xskcg', 'xswxg', 'new'])('has as many days behind each tile as the tile tells %s', async username => {
    const { get } = phoneOf(world, username)
    const { shiftGroupByUserDateStatisticsVo: counts } = await get(at, { planTime: '2025-06-01' })
    const behind = await Promise.all(
      [1, 2, 3, 4, 5].map(async status => (await get(at, { planTime: '2025-06-01', status })).shiftGroupByUserDateEntityList.length),
    )
    // Object.values follows the order of the fields in the answer. The tiles must therefore come
    // in the order of the statuses 1 to 5, or the right numbers would stand in the wrong places.
    expect(Object.values(counts)).toEqual(behind)
    expect(behind[0]).toBeGreaterThan(10)
  })

  // A month without any shift is answered with an error, not with zeros and an empty list.
  it('is empty before the worker\'s first day', async () => {
    await expect(phoneOf(world, 'new').get(at, { planTime: '2025-05-01' })).rejects.toThrow('无排班')
  })
})

it('notes reach the following group, and day workers as soon as they are written', async () => {
  const world = createWorld({ start })
  const [writer, foreman] = [phoneOf(world, 'zlwxg'), phoneOf(world, 'zlgdz')]
  const next = phoneOf(world, 'yzbz')
  const note = {
    ...shift, machineNo: '7', recordTime: '2025-06-18 21:50:00', problemRecord: '小车异响', urgency: 2,
    attachmentPath: 'photo-1', processNo: 1, processName: 'WP_Winding',
  }
  // Returns just the texts of the notes for a span of time, since the tests ask only whether a
  // note is in it.
  const read = async (phone: Phone, planStartTimeX: string, planEndTimeX: string) =>
    (await phone.get('admin/mesShiftHandoverRecord/getShiftHandover', { planStartTimeX, planEndTimeX, processName: 'WP_Winding' })).map(
      (row: typeof note) => row.problemRecord,
    )
  const night = ['2025-06-18 22:00:00', '2025-06-19 10:00:00'] as const

  await writer.post('admin/mesShiftHandoverRecord', note)
  // The foreman works by day and reads a span over both shifts, so the note is there at once,
  // before the next group has started.
  expect(await read(foreman, '2025-06-18 10:00:00', '2025-06-19 10:00:00')).toContain('小车异响')
  // A note is meant for those who follow, so the writer's own shift doesn't list it.
  expect(await read(writer, '2025-06-18 10:00:00', '2025-06-18 22:00:00')).not.toContain('小车异响')
  world.clock.set('2025-06-18 22:05:00')
  // Five minutes after the end of the shift, a note for it is still accepted. It goes to the night
  // group like the one written in time.
  await writer.post('admin/mesShiftHandoverRecord', { ...note, problemRecord: '又响了' })
  expect(await read(next, ...night)).toEqual(expect.arrayContaining(['小车异响', '又响了']))
  // A note is passed on by one shift only; the group after the night no longer gets it.
  expect(await read(next, '2025-06-19 10:00:00', '2025-06-19 22:00:00')).not.toContain('小车异响')

  // The writer finds the notes sent for a machine in a history of their own, and its id opens the
  // full note for the foreman too.
  const [own] = await writer.get('admin/mesShiftHandoverRecord/getSubmitRecordHis', { ...shift, machineNo: '7' })
  expect(await foreman.get(`admin/mesShiftHandoverRecord/${own.id}`)).toMatchObject({
    createName: writer.person.name,
    attachmentPath: 'photo-1',
  })
  // Only the start is moved to the next day while the end stays, so the two no longer describe a
  // shift.
  await expect(writer.post('admin/mesShiftHandoverRecord', { ...note, planStartTimeX: '2025-06-19 10:00:00' })).rejects.toThrow(
    '请选择班次',
  )
  await expect(writer.post('admin/mesShiftHandoverRecord', { ...note, planStartTimeX: '' })).rejects.toThrow()
})
