/*
 * Follows repair tasks through the phones of the people involved and checks what each of them
 * sees. The first group compares a user's figures with the lists behind them, reading only. The
 * second reports a fault in a fresh world before each test and then moves that one task on by
 * grabbing, passing on, completing, rechecking and rating; a step is accepted only from the right
 * person in the right state. The remaining tests let the world's clock run, or place it at a
 * boundary, to check leave, simulated workers, months and machine names.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { HOUR, MINUTE } from '../clock'
import { machines } from '../world/machines/machines'
import { people } from '../world/people/people'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'
import { agreeToLeave } from './agreeToLeave'

interface Row {
  taskId: string
  taskStatus: number
  mechanicStatus?: number
  electricStatus?: number
  mechanicName?: string
  createName?: string
  completeTime?: string
}
interface Ranking {
  taskGrabUserRankVoList: { userName: string, grabTotal: number, rankNo: number }[]
  taskList: Row[]
}

const at = (name: string) => `admin/mesMaintenanceTask/${name}`
const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
const total = <T>(rows: T[], of: (row: T) => number) => rows.reduce((sum, row) => sum + of(row), 0)
/**
 * A percentage with one decimal: 1 of 3 gives 33.3. A whole of 0 gives 0 instead of NaN.
 */
const percent = (part: number, whole: number) => whole && Math.round(1000 * part / whole) / 10

describe.each(['xswxg', 'dqwxg', 'zlgdz', 'eleforeman', 'ktwxg'])('the figures of %s match the lists behind them', username => {
  // Created once per username and shared by both tests below, which can do so because they change
  // nothing.
  const world = createWorld({ start: '2025-06-18 16:40:00' })
  const { get, person } = phoneOf(world, username)
  // The user must appear in the ranking: the ! hides a missing entry from the type check, and
  // reading its fields would then throw.
  const own = (ranking: Ranking) => ranking.taskGrabUserRankVoList.find(({ userName }) => userName === person.name)!

  it('in a shift', async () => {
    const { taskAcceptStatistics: counts, taskList } = await get(at('getTaskAcceptList'), shift)
    // A task carries one status for each trade, so the electrical users must be counted by
    // electricStatus; the other status would give the wrong number of available tasks.
    const status = ['dqwxg', 'eleforeman'].includes(username) ? 'electricStatus' : 'mechanicStatus'
    const [reports, alarms, grabbed] = [
      await get<Row[]>(at('getRepairTaskList'), shift),
      await get<Row[]>(at('getAlarmTaskList'), shift),
      await get<Ranking>(at('getIsGrabList'), shift),
    ]
    // Keeps the comparisons below from passing on an empty shift.
    expect(taskList.length).toBeGreaterThan(0)
    // An isStop of 0 counts as a stopped machine, not as a running one. The last figure builds on
    // isStopTotal, which is itself checked one entry earlier.
    expect(counts).toEqual({
      total: taskList.length,
      availableTotal: taskList.filter((row: Row) => row[status] === 0).length,
      grabTotal: grabbed.taskList.length,
      repairTotal: reports.length,
      alarmTotal: alarms.length,
      isStopTotal: taskList.filter((row: { isStop: number }) => row.isStop === 0).length,
      unStopTotal: taskList.length - counts.isStopTotal,
    })
    // Each task of the shift is either a report or an alarm, so the two lists together must be as
    // long as the whole.
    expect(reports.length + alarms.length).toBe(taskList.length)
    expect(total(grabbed.taskGrabUserRankVoList, worker => worker.grabTotal)).toBe(grabbed.taskList.length)

    for (const [name, rows] of [['getRepairTaskStat', reports], ['getAlarmTaskStat', alarms]] as const)
      for (const groupType of [0, 1])
        expect(total(await get<{ count: number }[]>(at(name), { ...shift, groupType }), row => row.count)).toBe(rows.length)

    // The same ranking shape as for grabbed tasks, but here grabTotal holds the number of finished
    // ones.
    const finished = await get<Ranking>(at('getIsGrabCompleFinishedRank'), shift)
    const { grabStatistics, taskList: mine } = await get(at('getDayMyTaskList'), shift)
    expect(mine).toHaveLength(own(grabbed).grabTotal)
    // The two rates differ in their base: with 3 finished of 4 grabbed in a shift of 20 tasks,
    // grabFinishRate is 75 and totalFinishRate is 15.
    expect(grabStatistics).toMatchObject({
      grabTotal: own(grabbed).grabTotal,
      grabRank: own(grabbed).rankNo,
      grapFinishTotal: own(finished).grabTotal,
      grabFinishRank: own(finished).rankNo,
      grabFinishRate: percent(own(finished).grabTotal, own(grabbed).grabTotal),
      totalFinishRate: percent(own(finished).grabTotal, taskList.length),
    })

    const rate = await get(at('getShiftCompleTaskRate'), shift)
    expect(rate.shiftCompleTaskStatisticsVo).toMatchObject({ total: rate.allTaskList.length, todayFinishTotal: rate.taskList.length })

    expect(await get(at('getMyTaskStatistics'), shift)).toMatchObject({
      toDayMyGrapTotal: own(grabbed).grabTotal,
      toDayTotal: taskList.length,
      toDayFinishRate: rate.shiftCompleTaskStatisticsVo.totalFinishRate,
    })
    expect(await get(at('getGrabMyTaskFinished'), shift)).toBe(own(finished).grabTotal)
    // Durations are in seconds and the result is an average in minutes: 1200 and 2400 make 60
    // minutes, over two tasks 30. With no finished task, the || 1 avoids dividing by zero and the
    // expected value is 0.
    const minutes = total(rate.taskList as { faultDuration: number }[], row => row.faultDuration) / 60 / (rate.taskList.length || 1)
    expect(await get(at('getToDayTaskDuration'), shift)).toBe(Math.round(minutes))
  })

  it('in a month', async () => {
    const month = { yearMonth: '2025-05' }
    const { monthTotal, repairTotal, alarmTotal, todayFinishedVoList: days } = await get(at('getTaskFinishedStat'), month)
    // The month's total is reached in two ways, by kind of task and by day.
    expect([repairTotal + alarmTotal, total(days, (day: { todayTaskTotal: number }) => day.todayTaskTotal)]).toEqual([
      monthTotal,
      monthTotal,
    ])
    // May has 31 days, and the list holds an entry for each, so a day without tasks isn't left
    // out.
    expect(days).toHaveLength(31)

    const { falseCompletionNum, workProcedureList } = await get(at('getFalseCompletionNum'), month)
    const rows = await get<Row[]>(at('getFalseCompletionList'), month)
    expect([total(workProcedureList, (one: { taskCount: number }) => one.taskCount), rows.length]).toEqual([
      falseCompletionNum,
      falseCompletionNum,
    ])
  })
})

describe('a repair task', () => {
  let world: World
  let phones: Record<'operator' | 'mechanic' | 'mate' | 'electrician' | 'foreman', ReturnType<typeof phoneOf>>
  let taskId: string

  // Reads the task afresh through the reporter's phone, so the checks see the stored state and not
  // the answer to the last action.
  const task = () => phones.operator.get<Row>(at(taskId))
  // Finds somebody with the given role in another mill than the reporter's, for the cases where a
  // mill's border must hold.
  const stranger = (role: string) => phoneOf(world, people(world).find(({ post, factory }) =>
    post.roleCode === role && factory !== phones.operator.person.factory)!.username)
  const work = { mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' }
  // A function, because taskId is set anew before each test; a constant object would capture it
  // while still undefined.
  const query = () => ({ taskId })

  // The tests change the task and people's counts, so each one starts from its own world with one
  // new report.
  beforeEach(async () => {
    world = createWorld({ start: '2025-06-18 14:20:00' })
    // The mate has the mechanic's role but another username, as several cases need two different
    // workers of one trade.
    phones = {
      operator: phoneOf(world, 'xsdcg'),
      mechanic: phoneOf(world, 'xswxg'),
      mate: phoneOf(world, people(world).find(person => person.post.roleCode === 'XSWXG_USER' && person.username !== 'xswxg')!.username),
      electrician: phoneOf(world, 'dqwxg'),
      foreman: phoneOf(world, 'xsgdz'),
    }
    const { machineId } = machines(world)[11]!
    await phones.operator.post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '显示屏加载失败', faultFiles: 'photo-2' })
    // Relies on the newest report coming first in the reporter's page.
    taskId = (await phones.operator.get(at('page'))).records[0].taskId
  })

  it('goes from the reporter to the mechanic, the electrician, the foreman and back', async () => {
    const { operator, mechanic, electrician, foreman } = phones
    expect(await task()).toMatchObject({
      taskClass: 1,
      taskStatus: 0,
      mechanicStatus: 0,
      isStop: 0,
      taskDesc: '显示屏加载失败',
      createName: operator.person.name,
    })

    // Grabbing passes the task id as a query with no body, while completing and passing on carry
    // it in the body.
    await mechanic.post(at('grab'), undefined, query())
    expect(await task()).toMatchObject({ taskStatus: 1, mechanicStatus: 1, mechanicName: mechanic.person.name })

    // Transfer status 0 hands over the mechanic's own finished part together with its record; the
    // mechanic is later counted for it.
    await mechanic.post(at('transferToElectric'), { taskId, transferStatus: 0, ...work })
    expect(await task()).toMatchObject({ taskStatus: 2, mechanicStatus: 2, electricStatus: 0, mechanicRecord: '换了轴承' })

    await electrician.post(at('grab'), undefined, query())
    expect(await task()).toMatchObject({ taskStatus: 3, electricStatus: 1 })

    // Complete status 0 finishes the whole task. The mechanic's status stays at 2, since that part
    // ended with the transfer.
    await electrician.post(at('electricComplete'), { taskId, completeStatus: 0, ...work })
    expect(await task()).toMatchObject({ taskStatus: 9, mechanicStatus: 2, electricStatus: 9, recheckStatus: 0 })

    // Recheck status 9 accepts the repair and 1 would reopen it. The reporter can still call it a
    // false repair afterwards, and both verdicts stand side by side.
    await foreman.post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 9 })
    await operator.post(at('evaluate'), { taskId, evaluateStatus: 9, evaluateRemark: '没修', evaluateFiles: 'photo-3' })
    expect(await task()).toMatchObject({ recheckStatus: 9, recheckName: foreman.person.name, evaluateStatus: 9 })
    const { workProcedureList } = await mechanic.get(at('getFalseCompletionNum'), { yearMonth: '2025-06' })
    expect(total(workProcedureList, (one: { taskCount: number }) => one.taskCount)).toBeGreaterThan(0)
  })

  it('returns to the mechanics if the electrician hands it back', async () => {
    const { mechanic, electrician, mate } = phones
    await mechanic.post(at('grab'), undefined, query())
    // With transfer status 1 the mechanic did no repair, so an empty record and no picture are
    // accepted.
    await mechanic.post(at('transferToElectric'), { taskId, transferStatus: 1, mechanicRecord: '', mechanicFiles: '' })
    await electrician.post(at('grab'), undefined, query())
    // Complete status 1 sends the task back: it becomes open for mechanics again, and the
    // electrician's part is closed with status 2.
    await electrician.post(at('electricComplete'), { taskId, completeStatus: 1, ...work })
    expect(await task()).toMatchObject({ taskStatus: 0, mechanicStatus: 0, electricStatus: 2 })
    await mate.post(at('grab'), undefined, query())
    await mate.post(at('complete'), { taskId, ...work })
    expect(await task()).toMatchObject({ taskStatus: 9, mechanicStatus: 9, mechanicName: mate.person.name })
  })

  it('keeps the record and the count of each mechanic when the electrician hands it back', async () => {
    const { mechanic, electrician, mate } = phones
    // Counts are read before and after, because the world already contains finished repairs of
    // these workers.
    const mended = () => Promise.all([mechanic, mate].map(({ get }) => get<number>(at('getGrabMyTaskFinished'), shift)))
    const [first, second] = await mended() as [number, number]
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('transferToElectric'), { taskId, transferStatus: 0, mechanicRecord: '换了锭带', mechanicFiles: 'f1' })
    await electrician.post(at('grab'), undefined, query())
    await electrician.post(at('electricComplete'), { taskId, completeStatus: 1, ...work })
    await mate.post(at('grab'), undefined, query())
    // Once a second mechanic takes over, the earlier record is prefixed with the name of its
    // author, and the completion time is empty again for the new turn.
    expect(await task()).toMatchObject({
      mechanicRecord: `${mechanic.person.name}：换了锭带`, mechanicFiles: 'f1', mechanicName: mate.person.name, mechanicCompleteTime: undefined,
    })
    await mate.post(at('complete'), { taskId, mechanicRecord: '调了张力', mechanicFiles: 'f2' })
    // Records are joined by a line break and pictures by a comma, in the order of the work, so
    // nothing of the first repair is lost.
    expect(await task()).toMatchObject({
      mechanicRecord: `${mechanic.person.name}：换了锭带\n${mate.person.name}：调了张力`, mechanicFiles: 'f1,f2',
    })
    // Both did a part, so the one task raises both counts.
    expect(await mended()).toEqual([first + 1, second + 1])
  })

  it('counts as repaired only for people who did a part of it', async () => {
    const { mechanic, electrician } = phones
    const mended = () => Promise.all([mechanic, electrician].map(({ get }) => get<number>(at('getGrabMyTaskFinished'), shift)))
    const [byMechanic, byElectrician] = await mended() as [number, number]
    await mechanic.post(at('grab'), undefined, query())
    // Passing the task on with status 1 is no repair: the electrician gains one below and the
    // mechanic none.
    await mechanic.post(at('transferToElectric'), { taskId, transferStatus: 1 })
    await electrician.post(at('grab'), undefined, query())
    await electrician.post(at('electricComplete'), { taskId, completeStatus: 0, ...work })
    expect(await mended()).toEqual([byMechanic, byElectrician + 1])
  })

  it('is marked as given back only for the trade that did so', async () => {
    const { mechanic, mate, electrician } = phones
    const tag = async () => (await phones.operator.get<{ taskTag: string }>(at(taskId))).taskTag
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('transferToMechanic'), undefined, query())
    expect(await tag()).toBe('退单')
    await mate.post(at('grab'), undefined, query())
    await mate.post(at('transferToElectric'), { taskId, transferStatus: 1 })
    // The tag belongs to the mechanics' side, so it goes away when the task moves to the
    // electricians, and returns once an electrician gives the task back.
    expect(await tag()).toBe('')
    await electrician.post(at('grab'), undefined, query())
    await electrician.post(at('transferToOtherElectric'), undefined, query())
    expect(await tag()).toBe('退单')
  })

  it('stays in the list of the worker who gives it back until a colleague takes it', async () => {
    const { mechanic, mate } = phones
    const mine = async () => (await mechanic.get(at('getDayMyTaskList'), shift)).taskList.some((row: Row) => row.taskId === taskId)
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('transferToMechanic'), undefined, query())
    // The task is open again, but its cancel log remembers who gave it back, which ties it to the
    // mechanic's list until somebody else grabs it.
    expect(await task()).toMatchObject({ taskStatus: 0, cancelLog: { createName: mechanic.person.name } })
    expect(await mine()).toBe(true)
    await mate.post(at('grab'), undefined, query())
    expect(await mine()).toBe(false)
  })

  // The actions are functions because phones and taskId don't exist yet when this table is built.
  // They run after the mechanic has grabbed the task, so each refusal is tested against a task in
  // progress.
  it.each([
    ['grabs a colleague\'s task', () => phones.mate.post(at('grab'), undefined, query()), '抢走'],
    ['grabs the same task twice', () => phones.mechanic.post(at('grab'), undefined, query()), '已经抢过'],
    ['grabs a mechanic\'s task as an electrician', () => phones.electrician.post(at('grab'), undefined, query()), '工种'],
    ['reads a task of another mill', () => stranger('XSWXG_USER').get(at(taskId)), '不存在'],
    ['grabs a task of another workshop', () => phoneOf(world, 'zlwxg').post(at('grab'), undefined, query()), '不归您'],
    ['grabs a task without being a repair worker', () => phones.operator.post(at('grab'), undefined, query()), '不是维修人员'],
    ['asks for own tasks without being a repair worker', () => phones.operator.get(at('getDayMyTaskList'), shift), '不是维修人员'],
    ['completes it without a record', () => phones.mechanic.post(at('complete'), { ...work, taskId, mechanicRecord: ' ' }), '维修记录'],
    ['completes it without a picture', () => phones.mechanic.post(at('complete'), { ...work, taskId, mechanicFiles: '' }), '图片'],
    ['completes a colleague\'s task', () => phones.mate.post(at('complete'), { taskId, ...work }), '不是您的任务'],
    ['rechecks an unfinished repair', () => phones.foreman.post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 9 }), '还没有修好'],
    ['rechecks a task of another workshop', () => phoneOf(world, 'zlgdz').post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 9 }), '不归您'],
    ['rechecks without being a foreman', () => phones.mate.post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 9 }), '没有复核权限'],
    ['rates it before it is done', () => phones.operator.post(at('evaluate'), { taskId, evaluateStatus: 0 }), '没有完成，'],
    [
      'reports a machine of another mill',
      () => stranger('XSDCG_USER').post('admin/sysRepairReport', { machineId: machines(world)[11]!.machineId }),
      '未找到',
    ],
  ])('refuses a user who %s', async (_, act, reason) => {
    await phones.mechanic.post(at('grab'), undefined, query())
    await expect(act()).rejects.toThrow(reason)
    // A refusal must also leave no trace: the task keeps its state and its worker.
    expect(await task()).toMatchObject({ taskStatus: 1, mechanicName: phones.mechanic.person.name })
  })

  it('can be neither rechecked nor rated without a result', async () => {
    const { operator, mechanic, foreman } = phones
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('complete'), { taskId, ...work })
    // Leaving the result out must be refused, not read as a default verdict.
    await expect(foreman.post(at('batchCheck'), { taskIds: [taskId] })).rejects.toThrow('参数')
    await expect(operator.post(at('evaluate'), { taskId, evaluateRemark: '很好' })).rejects.toThrow('参数')
    expect(await task()).toMatchObject({ recheckStatus: 0, evaluateStatus: undefined })
  })

  // The same pattern as the table above, but for a task that is already completed, where reopening
  // and rating become possible.
  it.each([
    ['reopens a colleague\'s task', () => phones.mate.post(at('undoFinish'), [taskId]), '不是您完成'],
    ['reopens a rated task', async () => {
      // The rating succeeds and closes the task to changes, so it is the reopening that must fail.
      await phones.operator.post(at('evaluate'), { taskId, evaluateStatus: 0 })
      await phones.mechanic.post(at('undoFinish'), [taskId])
    }, '已经评价过'],
    ['rates another person\'s report', () => phones.mate.post(at('evaluate'), { taskId, evaluateStatus: 0 }), '自己报修'],
    ['calls it a false repair without a picture', () => phones.operator.post(at('evaluate'), { taskId, evaluateStatus: 9 }), '图片'],
    ['rates it twice', async () => {
      // The first round is accepted; the second, with another value, must be refused.
      for (const evaluateStatus of [0, 1]) await phones.operator.post(at('evaluate'), { taskId, evaluateStatus })
    }, '已经评价过'],
  ])('refuses, once it is done, a user who %s', async (_, act, reason) => {
    await phones.mechanic.post(at('grab'), undefined, query())
    await phones.mechanic.post(at('complete'), { taskId, ...work })
    await expect(act()).rejects.toThrow(reason)
  })

  it('goes back to its worker if the foreman finds the machine still broken', async () => {
    const { mechanic, foreman } = phones
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('complete'), { taskId, ...work })
    await foreman.post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 1 })
    // The worker and the earlier record stay, so the mechanic can complete it again without a new
    // grab.
    expect(await task()).toMatchObject({ taskStatus: 1, mechanicStatus: 1, recheckStatus: 1, mechanicRecord: work.mechanicRecord })
    await mechanic.post(at('complete'), { taskId, ...work })
    // A new completion resets the recheck, so the foreman has to judge the repair again.
    expect(await task()).toMatchObject({ taskStatus: 9, recheckStatus: 0 })
  })

  it('keeps its rejected repairs in the lists, each with its worker, after a colleague has repaired the machine', async () => {
    const { operator, mechanic, mate, foreman } = phones
    const rejected: object[] = []
    for (const worker of [mechanic, mate]) {
      await worker.post(at('grab'), undefined, query())
      await worker.post(at('complete'), { taskId, ...work })
      await operator.post(at('evaluate'), { taskId, evaluateStatus: 9, evaluateFiles: 'photo-3' })
      // Noted before the recheck, while this completion is still the current one.
      const { mechanicCompleteTime } = await foreman.get(at(taskId))
      // Moves the recheck ten minutes away from the completion, so that mixing up the two times
      // would show.
      world.clock.advance(10 * MINUTE)
      await foreman.post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 1 })
      const { recheckTime } = await foreman.get(at(taskId))
      rejected.push({ taskId, mechanicName: worker.person.name, mechanicCompleteTime, recheckTime })
      // The rejection gives the task back to its worker, who must release it before the colleague
      // can grab it.
      await worker.post(at('transferToMechanic'), undefined, query())
    }
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('complete'), { taskId, ...work })
    await operator.post(at('evaluate'), { taskId, evaluateStatus: 1 })
    expect(await task()).toMatchObject({ mechanicName: mechanic.person.name, evaluateStatus: 1 })

    const find = async (list: string, query = {}) =>
      (await foreman.get<Row[]>(at(list), { yearMonth: '2025-06', ...query })).filter(row => row.taskId === taskId)
    // One task appears twice, once per rejected repair and newest first, although the final repair
    // was rated well. The third repair adds no row.
    expect(await find('getFalseCompletionList')).toMatchObject([...rejected].reverse())
    for (const [place, { person }] of [mechanic, mate].entries())
      expect(await find('getMonthRecheckFailTaskDetail', { jobNumber: person.workCode })).toMatchObject([rejected[place]])
  })

  it.each([[HOUR, true], [HOUR + MINUTE, false]])('can be reopened %i ms after its completion: %s', async (later, may) => {
    const { mechanic } = phones
    await mechanic.post(at('grab'), undefined, query())
    await mechanic.post(at('complete'), { taskId, ...work })
    // Taking off 100 ms puts the first case just inside the hour and the second 59.9 seconds past
    // it.
    world.clock.advance(later - 100)
    // The refusal is swallowed, as the status below tells whether reopening worked: 1 for in
    // progress, 9 for still done.
    await mechanic.post(at('undoFinish'), [taskId]).catch(() => undefined)
    expect((await task()).taskStatus).toBe(may ? 1 : 9)
  })
})

it('a repair worker who goes on leave during the shift grabs no more tasks', async () => {
  const world = createWorld({ start: '2025-06-18 10:01:00' })
  const { person, get } = phoneOf(world, 'xswxg')
  // The leave is agreed one minute into the shift, before the clock jumps ahead, so the simulation
  // of the following hours already knows of it.
  agreeToLeave(world, person, '2025-06-18', 0)
  world.clock.set('2025-06-18 17:30:00')
  const { taskList } = await get<{ taskList: { mechanicGrabTime: string }[] }>(at('getDayMyTaskList'), shift)
  // Times compare as text: '2025-06-18 11:05:00' sorts after the bare hour and '2025-06-18
  // 10:59:00' before it, so grabs before eleven are tolerated.
  expect(taskList.filter(({ mechanicGrabTime }) => mechanicGrabTime >= '2025-06-18 11')).toEqual([])
})

it('the simulated people repair tasks by themselves, but finish them only once an hour', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const { get } = phoneOf(world, 'yzbz')
  const rows = async (): Promise<Row[]> => (await get(at('getTaskAcceptList'), shift)).taskList
  const [finished, open] = [(row: Row) => row.taskStatus === 9, (row: Row) => row.taskStatus === 0]
  const before = await rows()
  // For 59 minutes new tasks may come in, but the number of finished ones must stand still.
  world.clock.advance(HOUR - MINUTE)
  const inPeace = await rows()
  expect(inPeace.length).toBeGreaterThan(before.length)
  expect(inPeace.filter(finished)).toHaveLength(before.filter(finished).length)
  world.clock.advance(4 * HOUR)
  expect((await rows()).filter(finished).length).toBeGreaterThan(before.filter(finished).length)
  // The clock now reads 19:19 on the next day. The queried shift ended at 22:00 the day before, so
  // it gains no new tasks and its last open ones must have been taken.
  world.clock.advance(24 * HOUR)
  expect((await rows()).filter(open)).toHaveLength(0)
})

it('a reporter finds each report on its day in the month, also in a night between two months', async () => {
  // Two hours into July, but still within the night that began in June.
  const world = createWorld({ start: '2025-07-01 02:00:00' })
  const { get, post } = phoneOf(world, 'xsdcg')
  await post('admin/sysRepairReport', {
    machineId: machines(world)[11]!.machineId,
    faultType: 1,
    faultDescription: '车头冒烟',
    faultFiles: 'photo-2',
  })
  const newestOf = async (yearMonth: string) => (await get(at('page'), { yearMonth })).records[0]
  expect(await newestOf('2025-07')).toMatchObject({ taskDesc: '车头冒烟' })
  // The new report must not show up under June, whose newest entry has to carry a June date.
  expect((await newestOf('2025-06')).reporterTime).toMatch(/^2025-06/)
})

it('the statistics of several processes name the process of each machine', async () => {
  const { get } = phoneOf(createWorld({ start: '2025-06-18 21:55:00' }), 'bcwxg')
  const faults: { machineNoStr: string }[] = await get(at('getRepairTaskStat'), { ...shift, groupType: 1 })
  // One row can name several machines, joined by '、', so they are split before each name is
  // checked.
  const plates = faults.flatMap(({ machineNoStr }) => machineNoStr.split('、'))
  // A name needs one of the five process names followed by digits; a bare number would be left
  // over and shown in the failure.
  expect(plates.filter(plate => !/^(粗纱|末并|预并|精梳|条并卷)\d+$/.test(plate))).toEqual([])
})
