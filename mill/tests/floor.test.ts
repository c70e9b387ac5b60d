/*
 * Follows the spinning floor through a shift: broken ends, doffings, roving changes, alarms and
 * the stops of frames, as users with different jobs read them. Most tests ask several endpoints
 * about the same shift, which a request names by its start time, and expect figures that add up.
 * Others advance the clock and check that a prediction has become history, or that work has been
 * done by simulated people. The tests of broken ends share a world and one set of figures read in
 * advance, while those that change something build a new world.
 */
import { describe, expect, it } from 'vitest'
import { HOUR, MINUTE } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

/**
 * At 14:20 the shift that began at 10:00 is still running, so its lists hold finished, current and
 * predicted work.
 */
const start = '2025-06-18 14:20:00'
const morning = '2025-06-18 10:00:00'
const total = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) => rows.reduce((sum, row) => sum + valueOf(row), 0)

/**
 * The counts are keyed by name so that a test can pick one of them with a field from its table of
 * cases.
 */
type Frame = Record<'breakCount' | 'startBreakCount' | 'changeYarnBreakCount' | 'emptyDingCount' | 'behindDingCount' | 'weakTwistDingCount' | 'totalBreakCount', number> & { machineNum: string }
/**
 * The tests below show the states: taskStatus is 0 before the change begins, 1 while it runs and 9
 * when it is done. joinStatus depends on who asks: 9 if that person has joined, 0 if not.
 */
interface Task {
  taskId: string
  machineNo: string
  machineCode: string
  taskStatus: number
  joinStatus: number
  joinStartTime?: string
  startUser?: string
  trackNo: number
  joinNum: number
  remainingMinute: number
}

// Vitest waits for an async describe, so the figures are read once, before the tests inside it
// run. At 22:30 the shift has been over for half an hour, and its counts no longer change between
// the requests.
describe('the broken ends of a shift', async () => {
  const world = createWorld({ start: '2025-06-18 22:30:00' })
  const phone = phoneOf(world, 'xszz')
  // The query is spread last, so a test can replace the shift by passing its own workStartTime.
  const ask = (name: string, query = {}) => phone.get(`mesmultidata/worktable/XSZZ/${name}`, { workStartTime: morning, ...query })
  const stat = await ask('break/stat')
  const frames: Frame[] = stat.backwardStatDetails

  it('are the same in every list of frames', async () => {
    // Picks one field from all rows in their order; the lists must therefore agree in the order of
    // frames as well as in the counts.
    const byFrame = (rows: Record<string, unknown>[], field: string) => rows.map(row => row[field])
    const counts = byFrame(frames, 'breakCount')
    expect(byFrame(await ask('day/break/stat'), 'breakCount')).toEqual(counts)
    expect(byFrame(await ask('day/break/thousandBroken'), 'brokenNum')).toEqual(counts)
    expect(total(await ask('day/break/stat') as { jointCount: number }[], row => row.jointCount)).toBe(stat.jointCount)
  })

  it('belong to doffings if they are start breaks, down to the spindle', async () => {
    const doffings: { machineNum: string, startBreakCount: number }[] = await ask('noil/break')
    expect(total(doffings, row => row.startBreakCount)).toBe(stat.startBreakCount)
    // For these frames the details hold one entry for each doffing, and the broken spindles listed
    // in the entries add up to the start breaks of the frame.
    for (const { machineNum, startBreakCount } of frames.slice(0, 12)) {
      const { breakDetail } = await ask('start/break/detail', { machineNum })
      expect(breakDetail).toHaveLength(doffings.filter(row => row.machineNum === machineNum).length)
      expect(total(breakDetail as { breakDingNums: unknown[] }[], row => row.breakDingNums.length)).toBe(startBreakCount)
    }
  })

  it.each([
    [0, 'behindDingCount'],
    [1, 'emptyDingCount'],
    [2, 'weakTwistDingCount'],
  ] as const)('leave as many abnormal spindles of kind %i in the lists as the frames count', async (type, field) => {
    // The answer is a list of groups, and the first one holds the spindles of the requested shift
    // and kind.
    const listed = await Promise.all(
      frames.map(async ({ machineNum }) => (await ask('backward/ding/rank', { machineNum, type }))[0].backwardDingRanks.length),
    )
    expect(listed).toEqual(frames.map(frame => frame[field]))
    expect(stat[field]).toBe(total(listed, count => count))
    // Without this check, lists and counts that are all empty would pass too.
    expect(stat[field]).toBeGreaterThan(0)

    const offered: { machineNum: string }[] = await ask('shift/machines', { type })
    // A frame is offered for a kind only if it has such spindles, and the offer keeps the order of
    // the frames.
    expect(offered.map(({ machineNum }) => machineNum)).toEqual(frames.filter(frame => frame[field]).map(({ machineNum }) => machineNum))

    // sort changes an array in place, so it works on a copy; the other tests rely on the order of
    // the shared frames.
    const { machineNum } = [...frames].sort((one, other) => other[field] - one[field])[0]!
    // Without the mill in the path, the answer has a group for each of the three kinds, whichever
    // kind was asked for.
    const three = await phone.get('mesmultidata/worktable/backward/ding/rank', {
      workStartTime: morning,
      lastStartTime: '',
      machineNum,
      type,
    })
    expect(three.map((group: { type: number }) => group.type)).toEqual([0, 1, 2])
  })

  it('leave spindles empty, without an end time, until they are joined', async () => {
    // This test needs a running shift, in which some spindles are still empty, so it doesn't use
    // the finished shift of the shared world. The numbers of the frames are the same in both.
    const now = createWorld({ start })
    now.clock.advance(500)
    const ranksOf = (machineNum: string) =>
      phoneOf(now, 'xszz').get('mesmultidata/worktable/XSZZ/backward/ding/rank', { workStartTime: morning, machineNum, type: 1 })
    const ends: (string | undefined)[] = (
      await Promise.all(frames.map(async ({ machineNum }) => (await ranksOf(machineNum))[0].backwardDingRanks))
    )
      .flat()
      .map(({ endTime }) => endTime)
    // Times are written from year to second, so comparing them as text compares them as times. A
    // spindle without an end is still empty, and no end may lie in the future.
    expect([ends.includes(undefined), ends.filter(end => end && end >= start)]).toEqual([true, []])
  })

  it('add up by hour and side to those of the day', async () => {
    // The name of frame 7 goes with index 6 in the list of the day's breaks.
    const day = { machineName: '7号细纱机', workDate: '2025-06-17' }
    const { leftBrokenNum, rightBrokenNum } = await ask('machine/break/output/trendByDate', day)
    // The working day runs from 10:00 to 10:00, so the 17th consists of these two shifts, and each
    // side of the frame has 24 hourly points.
    const shifts = await Promise.all(
      ['2025-06-17 10:00:00', '2025-06-17 22:00:00'].map(
        async workStartTime => (await ask('day/break/stat', { workStartTime }))[6].breakCount,
      ),
    )
    expect(total([...leftBrokenNum, ...rightBrokenNum] as { brokenCount: number }[], point => point.brokenCount)).toBe(
      total(shifts, count => count),
    )
    expect(leftBrokenNum).toHaveLength(24)
  })
})

it('a predicted doffing is in the history once its time has come', async () => {
  const world = createWorld({ start })
  const { get } = phoneOf(world, 'xszz')
  const at = (name: string) => `mesmultidata/worktable/XSZZ/${name}`
  const {
    realDetails: [next],
  } = await get(at('noil/predict'), { workStartTime: morning })
  // The prediction names the frame by its number, but the history asks for its code and a span of
  // time. The schedule of the shift supplies both.
  const frame = (
    await get<{ machineCode: string, machineNo: string, planStartTimeX: string, planEndTimeX: string }[]>(at('shiftScheduleList'), {
      workStartTime: morning,
    })
  ).find(({ machineNo }) => machineNo === next.machineName)!
  const history = async () =>
    (
      await get(at('noil/predict/machine'), {
        machineCode: frame.machineCode,
        startTime: frame.planStartTimeX,
        endTime: frame.planEndTimeX,
      })
    ).machines[0].details
  const before = await history()
  // noilTime is in seconds, while the clock counts milliseconds. The six extra minutes give the
  // doffing time to end, since the history shows it with an end.
  world.clock.advance(next.noilTime * 1000 + 6 * MINUTE)
  // The history begins with the newest doffing. Exactly one may be added, and the earlier ones
  // must stay as they were.
  const [newest, ...older] = await history()
  expect(older).toEqual(before)
  expect(newest.efficiencyLoss).toBeGreaterThan(0)
  expect(
    (await get<{ endTime: string }[]>(at('noil/break'), { workStartTime: morning, machineNum: frame.machineNo })).map(
      ({ endTime }) => endTime,
    ),
  ).toContain(newest.endTime)
  // That shift is over, so nothing is left to predict for it.
  expect(await get(at('noil/predict'), { workStartTime: '2025-06-17 22:00:00' })).toEqual({ realDetails: [] })

  const early: { machineNo: string, timeStr: string, currentLenYarn: number }[] = await get(at('noil/exception'), {
    workStartTime: '2025-06-17 22:00:00',
  })
  expect(early.length).toBeGreaterThan(0)
  // map returns a new array, so sorting it leaves the list itself untouched. The exceptions must
  // come with the latest first.
  expect(early.map(({ timeStr }) => timeStr)).toEqual(early.map(({ timeStr }) => timeStr).sort().reverse())
})

it('day workers read the figures of their whole day, also at night', async () => {
  const world = createWorld({ start: '2025-06-18 23:30:00' })
  const at = (name: string) => `mesmultidata/worktable/XSKCZZ/${name}`
  const { get } = phoneOf(world, 'xskczz')
  // A shift of twelve hours would have ended at 22:00, but this user's lasts until 10:00 the next
  // day, so at 23:30 there are still doffings to come.
  expect((await get(at('noil/predict'), { workStartTime: morning })).realDetails).not.toEqual([])
  expect((await get(at('shiftScheduleList'), { workStartTime: morning }))[0]).toMatchObject({
    planStartTimeX: morning,
    planEndTimeX: '2025-06-19 10:00:00',
  })

  // Adds up the ranking of all people for a span of time, so a change made by two people counts
  // twice here.
  const changes = async (planStartTimeX: string, planEndTimeX: string) =>
    total(
      await phoneOf(world, 'xshsg').get<{ count: number }[]>('admin/mesChangeyarnTask/rank', { planStartTimeX, planEndTimeX }),
      ({ count }) => count,
    )
  const evening = '2025-06-18 22:00:00'
  // The two halves meet at 22:00. A change counted on both sides of that moment, or on neither,
  // would make their sum differ from the day.
  const [day, ...halves] = await Promise.all([
    changes(morning, '2025-06-19 10:00:00'),
    changes(morning, evening),
    changes(evening, '2025-06-19 10:00:00'),
  ])
  expect(day).toBe(total(halves, count => count))
  expect(Math.min(...halves)).toBeGreaterThan(0)
})

describe('a roving change', () => {
  const shift = { planStartTimeX: morning, planEndTimeX: '2025-06-18 22:00:00', planStartTime: '2025-06-18' }
  const at = (name: string) => `admin/mesChangeyarnTask/${name}`
  // Gives each test a new world, because joining and recording change its tasks. The phones share
  // that world, so a change joined on one shows on the others.
  const floor = () => {
    const world = createWorld({ start })
    const [changer, leader, onlooker] = ['xshsg', 'xszz', 'cxldd'].map(username => phoneOf(world, username))
    const list = (phone = changer!): Promise<Task[]> => phone.get(at('getList'), shift)
    const counts = async () =>
      new Map(
        (await changer!.get<{ jobNumber: string, count: number }[]>(at('rank'), shift)).map(({ jobNumber, count }) => [jobNumber, count]),
      )
    return { world, changer: changer!, leader: leader!, onlooker: onlooker!, list, counts }
  }

  it('leads from its prediction to the ranking of the people who made it', async () => {
    const { world, changer, leader, onlooker, list, counts } = floor()
    // A task with status 0 is predicted but not begun, so it can still be started here.
    const { taskId, machineNo } = (await list()).find(({ taskStatus }) => taskStatus === 0)!
    const [before, intervals] = [await counts(), await changer.get(at('interval'))]

    // The first person starts the change by naming a track, and joining without one is refused
    // until then. After that, naming a track is refused with the name of the starter, and others
    // join without it, once each.
    await expect(changer.post(at('join'), undefined, { taskId })).rejects.toThrow('还没有开始')
    await changer.post(at('join'), undefined, { taskId, trackNo: 5 })
    await expect(leader.post(at('join'), undefined, { taskId, trackNo: 6 })).rejects.toThrow(changer.person.name)
    await expect(onlooker.post(at('join'), undefined, { taskId })).rejects.toThrow('权限')
    await leader.post(at('join'), undefined, { taskId })
    await expect(leader.post(at('join'), undefined, { taskId })).rejects.toThrow('已经加入')
    expect((await list())[0]).toMatchObject({
      taskId, machineNo, trackNo: 5, startUser: changer.person.name, taskStatus: 1, joinStatus: 9, joinNum: 2,
    })

    world.clock.advance(HOUR)
    // An hour is enough for the change to end. The onlooker sees it as done but not joined, since
    // joinStatus describes the person who asks.
    expect((await list(onlooker)).find(task => task.taskId === taskId)).toMatchObject({ taskStatus: 9, joinStatus: 0 })
    await expect(leader.post(at('join'), undefined, { taskId })).rejects.toThrow('已经换完')
    const { changeyarnTaskJoinList } = await changer.get(at(taskId))
    // People are listed in the order in which they joined.
    expect(changeyarnTaskJoinList.map(({ userName }: { userName: string }) => userName)).toEqual([changer.person.name, leader.person.name])

    const after = await counts()
    for (const { person: { workCode } } of [changer, leader]) {
      const rows: { taskId: string }[] = await changer.get(at('rank/detail'), { ...shift, jobNumber: workCode })
      expect(rows).toHaveLength(after.get(workCode)!)
      expect(rows.map(row => row.taskId)).toContain(taskId)
    }
    // The leader may be missing from the earlier ranking, which counts as 0 here.
    expect(after.get(leader.person.workCode)).toBe((before.get(leader.person.workCode) ?? 0) + 1)
    const hours = (stat: { detailList: { machineNo: string, intervals: unknown[] }[] }) =>
      stat.detailList.find(frame => frame.machineNo === machineNo)!.intervals
    // A frame keeps its last eight intervals with the newest first. The new change adds one in
    // front and pushes out the oldest, so the seven that follow it equal the first seven from
    // before.
    expect(hours(await changer.get(at('interval'))).slice(1)).toEqual(hours(intervals).slice(0, 7))
  })

  it('doesn\'t count people who have yet to join it', async () => {
    const { world, changer, counts } = floor()
    for (const jobNumber of (await counts()).keys()) {
      // The numbers in the ranking also work as user names, so the list can be read as each of
      // these people sees it.
      const { get } = jobNumber === changer.person.workCode ? changer : phoneOf(world, jobNumber)
      const joined = (await get<Task[]>(at('getList'), shift)).filter(({ joinStatus }) => joinStatus === 9)
      expect(joined).toHaveLength((await changer.get(at('rank/detail'), { ...shift, jobNumber })).length)
    }
  })

  it('can be recorded and corrected by the people who made it, but not ahead of time', async () => {
    const { changer, leader, list } = floor()
    // Form values such as the track arrive as text, and the list gives them back as numbers: '3'
    // becomes 3.
    const record = { machineNo: '7', machineCode: 'Spinning-007', trackNo: '3', joinStartTime: '2025-06-18 13:00:00' }
    // The new record is found by comparing the ids before and after, as the test doesn't use the
    // answer to the request.
    const known = new Set((await list()).map(({ taskId }) => taskId))
    await changer.post(at('saveData'), record)
    const added = (await list()).filter(({ taskId }) => !known.has(taskId))
    expect(added).toMatchObject([{ machineNo: '7', trackNo: 3, taskStatus: 9, remainingMinute: 0 }])

    const corrected = { ...record, taskId: added[0]!.taskId, trackNo: '4', joinStartTime: '2025-06-18 12:50:00' }
    // The leader took no part in this change and so can't correct it.
    await expect(leader.post(at('updateTask'), corrected)).rejects.toThrow('自己')
    await changer.post(at('updateTask'), corrected)
    expect((await list()).find(({ taskId }) => taskId === corrected.taskId)).toMatchObject({
      trackNo: 4,
      joinStartTime: corrected.joinStartTime,
    })
    // Each wrong value replaces one field of a correction that was accepted above, so the refusal
    // is due to that value. At 14:20, a start at 15:00 is still ahead.
    for (const wrong of [{ joinStartTime: '2025-06-18 14:00:00' }, { joinStartTime: '2025-06-18 15:00:00' }, { trackNo: '9' }])
      await expect(changer.post(at('updateTask'), { ...corrected, ...wrong })).rejects.toThrow()
    await expect(changer.post(at('saveData'), { ...record, joinStartTime: '2025-06-18 15:00:00' })).rejects.toThrow('现在')
  })

  it('moves the next one of its frame when it is entered by hand', async () => {
    const { world, changer, list } = floor()
    const waiting = (await list()).filter(({ taskStatus }) => taskStatus === 0).at(-1)!
    const { machineNo, machineCode } = waiting
    await changer.post(at('saveData'), { machineNo, machineCode, trackNo: '3', joinStartTime: '2025-06-18 14:10:00' })
    // toMatchObject also compares the length of arrays: the recorded change has to be the frame's
    // only one in this shift, so the waiting prediction must be gone.
    expect((await list()).filter(task => task.machineNo === machineNo)).toMatchObject([{ trackNo: 3, joinStartTime: '2025-06-18 14:10:00' }])

    world.clock.advance(24 * HOUR)
    const { detailList } = await changer.get(at('interval'))
    const { intervals } = detailList.find((frame: { machineNo: string }) => frame.machineNo === machineNo)
    // The interval counts in hours. A day later, the newest one of this frame must again lie
    // between 10 and 14 hours.
    expect(intervals[0].value).toBeGreaterThan(10)
    expect(intervals[0].value).toBeLessThan(14)
  })

  it('is made by the simulated people if no user does it, and breaks ends on that frame only', async () => {
    const { world, leader, list } = floor()
    // Ten hours after 14:20 it is 00:20, well past the end of the shift at 22:00, so changes that
    // began late have also ended.
    world.clock.advance(8 * HOUR + 2 * HOUR)
    const tasks = await list()
    expect(tasks.filter(({ taskStatus }) => taskStatus !== 9)).toEqual([])
    expect(tasks).toHaveLength(120)
    const { backwardStatDetails } = await leader.get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: morning })
    // Some changes that began in this shift were predicted for the shift before or after, so the lists of all three
    // shifts are read.
    const others: Task[][] = await Promise.all(
      ['2025-06-17 22:00:00', '2025-06-18 22:00:00'].map(planStartTimeX => leader.get(at('getList'), { ...shift, planStartTimeX })),
    )
    // A task without a start time gets an empty text, which sorts before any time and drops out.
    // The upper limit ends with the hour, so 21:59:59 is included and 22:00:00 is not.
    const changed = new Set(
      [tasks, ...others]
        .flat()
        .filter(({ joinStartTime = '' }) => joinStartTime >= morning && joinStartTime < '2025-06-18 22')
        .map(({ machineNo }) => machineNo),
    )
    // This holds in one direction: breaks need a change on the same frame, but a change may pass
    // without breaks.
    for (const { machineNum, changeYarnBreakCount } of backwardStatDetails as Frame[])
      if (changeYarnBreakCount) expect(changed).toContain(machineNum)
  })

  it('gives the same intervals in the counts and in the lists', async () => {
    const { changer } = floor()
    const { detailList, ...counts } = await changer.get(at('interval'))
    // A frame is counted once for a mark, however many of its intervals fall into that span, and
    // it can carry several marks.
    const has = (mark: string) => detailList.filter((frame: Record<string, boolean>) => frame[mark]).length
    expect([counts.below3HoursCount, counts.between3And5HoursCount, counts.between5And8HoursCount]).toEqual([
      has('hasBelow3Hours'),
      has('hasBetween3And5Hours'),
      has('hasBetween5And8Hours'),
    ])
    expect(counts.below3HoursCount).toBeGreaterThan(0)
    expect(detailList.filter(({ intervals }: { intervals: unknown[] }) => intervals.length !== 8)).toEqual([])
  })
})

it('an alarm that a machine can\'t clear itself is a repair task until it is repaired', async () => {
  const world = createWorld({ start: '2025-06-18 21:50:00' })
  const { get } = phoneOf(world, 'xswxg')
  const alarms: { alarmName: string, startTime: string, isRestore: number, machineName: string }[] = await get(
    'mesmultidata/MachineAlarm/list',
    { planStartTimeX: morning, descs: 'startTime' },
  )
  const tasks: { taskDesc: string, reporterTime: string, completeTime?: string, workProcedureName: string, taskClass: number }[] =
    await get('admin/mesMaintenanceTask/getAlarmTaskList', { planStartTimeX: morning, planEndTimeX: '2025-06-18 22:00:00' })
  // Other alarms needn't have a task, so the check runs from tasks to alarms and takes those of
  // the spinning procedure. An alarm counts as restored exactly when its task has a completion
  // time.
  for (const task of tasks.filter(({ workProcedureName }) => workProcedureName === '细纱工序'))
    expect(alarms).toContainEqual(
      expect.objectContaining({ alarmName: task.taskDesc, startTime: task.reporterTime, isRestore: task.completeTime ? 1 : 0 }),
    )
  expect(alarms.map(({ startTime }) => startTime)).toEqual(
    alarms
      .map(({ startTime }) => startTime)
      .sort()
      .reverse(),
  )

  const stats: { count: number, alarmName: string }[] = await get('mesmultidata/MachineAlarm/stats', {
    planStartTimeX: morning,
    descs: 'count',
  })
  // The statistics group the same alarms by name, so their counts add up to the length of the
  // list, and the largest group comes first.
  expect(total(stats, ({ count }) => count)).toBe(alarms.length)
  expect(stats[0]!.count).toBe(Math.max(...stats.map(({ count }) => count)))
})

it('the stops of roving frames for broken yarn match the figures of their operators', async () => {
  const world = createWorld({ start })
  const { get } = phoneOf(world, 'csdcg')
  const [{ machineDetails }] = await get('mesmultidata/worktable/machines', { workStartTime: morning })
  const frames: { machineNo: string, brokenYarnStopCount: number }[] = await get('mesmultidata/worktable/CSDCG/roving/break', {
    shiftStartTime: morning,
  })
  // The operator's answer calls the frame machineNum, the other list machineNo. The check covers
  // the frames the operator has.
  for (const { machineNum, stopCount } of machineDetails)
    expect(frames.find(({ machineNo }) => machineNo === machineNum)!.brokenYarnStopCount).toBe(stopCount)
})

it.each(['xswxg', 'xswxdz'])('%s reads as many abnormal spindles of a frame as its lists hold', async username => {
  const { get } = phoneOf(createWorld({ start }), username)
  const { optStartTime, details } = await get('mesmultidata/worktable/X/detail', { workStartTime: morning })
  // The repair worker is responsible for 40 frames, the other user for all 120.
  expect(details).toHaveLength(username === 'xswxg' ? 40 : 120)
  // A frame with more than two abnormal spindles is chosen, so the comparison isn't made with
  // empty lists.
  const { machineNum, abnormalIngotCount } = details.find((frame: { abnormalIngotCount: number }) => frame.abnormalIngotCount > 2)
  const lists = await Promise.all(
    [0, 1, 2].map(type => get('mesmultidata/worktable/backward/ding/rank', { workStartTime: optStartTime, machineNum, type })),
  )
  // The first group of each answer belongs to the requested shift. The abnormal spindles of a
  // frame are the sum of the three kinds.
  expect(total(lists, ([now]) => now.backwardDingRanks.length)).toBe(abnormalIngotCount)

  const few: { todoTaskCount: number }[] = (await get('mesmultidata/worktable/X/detail', { workStartTime: morning, limit: 3 })).details
  // With a limit, the frames with the most open tasks are returned. Comparing the counts and not
  // the frames leaves the order of equal ones open.
  expect(few.map(({ todoTaskCount }) => todoTaskCount)).toEqual(
    details.map((frame: { todoTaskCount: number }) => frame.todoTaskCount).sort((a: number, b: number) => b - a).slice(0, 3))
})

it('yarn pushers serve the winding machines and the spinning frames', async () => {
  const { get } = phoneOf(createWorld({ start }), 'zltsg')
  // Category 1 stands for the winding machines and 2 for the spinning frames, and the results keep
  // this order.
  const [winders, frames] = await Promise.all(
    [1, 2].map(processType => get<unknown[]>('mesmultidata/worktable/ZLTSG/myMachineList', { workTime: morning, processType })),
  )
  expect(frames).toHaveLength(30)
  // The worker has ten machines, and now also tends those of a colleague on leave.
  expect(winders!.length).toBeGreaterThanOrEqual(10)
})
