/*
 * Checks wiping orders through the phones of several users, in a new simulated world for each run.
 * Some tests ask for the same figures by different paths and compare them, so they need no fixed
 * totals. The others take one order through start, completion, scoring, cancelling or moving, and
 * read the lists after each step. Time matters in these: the tests set or advance the world's
 * clock to cross a shift boundary or to give the simulated people a chance to act.
 */
import { expect, it } from 'vitest'
import { HOUR, MINUTE } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

/**
 * `status` is 0 while an order waits, 1 while the wiping runs and 2 once it is completed.
 */
interface Row { id: string, machineNo: string, status: number, isTeamLeader: boolean }
/**
 * A result stays undefined until a score is submitted. `handoverCount` grows with each score that
 * the coach submits.
 */
interface HandOver { wipingTaskId: string, selfResult?: string, handoverResult?: string, handoverCount: number }

const day = { workDate: '2025-06-18' }
const start = '2025-06-18 14:20:00'
const spinning = '21A9371F-2678-D569-7541-3A0C03874DD7'
const orders = 'mesmultidata/wipingTask'
const table = 'mesmultidata/worktable/X'
const handOver = 'mesmultidata/wipingHandOver/X'
const count = (rows: readonly Row[], status: number) => rows.filter(row => row.status === status).length

it.each(['xskczz', 'xsgdz', 'zlwxg', 'bcwxg', 'qslwxg', 'ktwxg', 'yycz', 'dqwxg'])(
  'all counts of wipings for %s match the list',
  async username => {
    const { get } = phoneOf(createWorld({ start }), username)
    const rows: Row[] = await get(`${orders}/X/list`, day)
    const begun = rows.filter(({ status }) => status)
    const electric: { taskList: Row[] } = await get(`${orders}/day/list`, { ...day, iseElectricJoin: 1 })
    expect(rows.length).toBeGreaterThan(0)
    // `toEqual` allows no further fields, and the three figures by status or plan come from the
    // same rows as the list, so a filter used in only one of the endpoints shows up here.
    expect(await get(`${orders}/day/stat`, day)).toEqual({
      planCount: rows.length,
      inProgressCount: count(rows, 1),
      completedCount: count(rows, 2),
      electricCount: electric.taskList.length,
    })
    expect(await get(`${orders}/day/list`, day)).toMatchObject({ taskList: rows })
    const planned: { planType: number }[] = await get(`${orders}/X/accuracy/detail`, day)
    expect(planned).toHaveLength(begun.length)
    const { dayAccuracy } = await get<{ dayAccuracy: number }>(`${table}/wipingTaskList`, day)
    // `Math.max(1, …)` avoids 0 / 0: a user with no begun wiping must get 0, not NaN. With 2 of 3
    // begun wipings on plan, the expected figure is 67.
    expect(dayAccuracy).toBe(Math.round((planned.filter(({ planType }) => planType).length / Math.max(1, planned.length)) * 100))
    const figures = await get<Record<string, number>>(`${handOver}/wipingHandoverStatics`, day)
    // A completed wiping is either handed over or not, so the two parts must add up to the
    // completed count.
    expect([figures.allWipeCarCount, figures.handOverCount! + figures.unHandOverCount!]).toEqual([count(rows, 2), count(rows, 2)])
  },
)

it('the lists of today keep late machines between midnight and 10:00, and a wiping that goes on after 10:00', async () => {
  const world = createWorld({ start: '2025-06-19 00:20:00' })
  const { get, post } = phoneOf(world, 'xskczz')
  const list = (workDate: string): Promise<Row[]> => get(`${orders}/X/list`, { workDate })
  const late = (await list('2025-06-19')).find(({ status }) => status === 0)!.id
  await phoneOf(world, 'xsgdz').post(`${orders}/X/change/${late}`, undefined, { planStartDate: '2025-06-17' })
  // At 00:20 the shift of the 18th still runs while the calendar shows the 19th. Both dates count
  // as today, so an order that is late since the 17th must be in both lists.
  for (const day of ['2025-06-18', '2025-06-19'])
    expect(await list(day)).toContainEqual(expect.objectContaining({ id: late, planStartDate: '2025-06-17' }))

  world.clock.set('2025-06-19 09:20:00')
  const { id } = (await list('2025-06-19')).find(({ status, isTeamLeader }) => status === 0 && isTeamLeader)!
  await post(`${orders}/X/start/${id}`)
  // The wiping began at 09:20, which still belongs to the 18th, and is now 45 minutes older. It
  // must not drop out of the list of the 19th when the working day changes at 10:00, neither while
  // it runs nor after its completion.
  world.clock.set('2025-06-19 10:05:00')
  expect(await list('2025-06-19')).toContainEqual(expect.objectContaining({ id, status: 1 }))
  await post(`${orders}/X/complete/${id}`)
  expect(await list('2025-06-19')).toContainEqual(expect.objectContaining({ id, status: 2 }))
})

it('the averages, accuracy and hand-overs of a month match its days', async () => {
  const { get } = phoneOf(createWorld({ start }), 'xskczz')
  // The days 2025-06-01 to 2025-06-18. The world starts on the 18th, so the days up to then must
  // already make up the whole month's total.
  const days = Array.from({ length: 18 }, (_, place) => ({ workDate: `2025-06-${String(place + 1).padStart(2, '0')}` }))
  const sum = async (ask: (day: { workDate: string }) => Promise<unknown[]>) =>
    (await Promise.all(days.map(ask))).reduce((total, rows) => total + rows.length, 0)
  const month = { yearMonth: '2025-06' }
  expect(await get(`${orders}/X/accuracy/detail`, month)).toHaveLength(await sum(day => get(`${orders}/X/accuracy/detail`, day)))
  const { detailList } = await get<{ detailList: HandOver[] }>(`${handOver}/wipingHandoverDetail`, month)
  expect(detailList).toHaveLength(await sum(day => get(`${handOver}/wipingHandoverList`, day)))
  // Makes sure that the month includes wipings without a leader's score. Otherwise the equal
  // lengths above would not show that these are counted too.
  expect(detailList.filter(({ selfResult }) => !selfResult).length).toBeGreaterThan(0)
  const averages: { date: string, wipeCarCount: number, averageTime: string }[] = await get(
    'mesmultidata/wipe/X/monthAverageWipeTime',
    month,
  )
  expect(averages.reduce((total, { wipeCarCount }) => total + wipeCarCount, 0)).toBe(detailList.length)
  // The fourth entry of the month serves as a sample: asking for its date alone must give the same
  // average.
  expect(await get('mesmultidata/wipe/X/shiftAverageWipeTime', { workDate: averages[3]!.date })).toBe(averages[3]!.averageTime)
})

it('a wiping is started, joined and completed once, scored by its leader and a coach, and then resets the days since the last wiping', async () => {
  const world = createWorld({ start })
  const [leader, foreman, electrician, coach] = [
    phoneOf(world, 'xskczz'),
    phoneOf(world, 'xsgdz'),
    phoneOf(world, 'dqwxg'),
    phoneOf(world, 'xscoach'),
  ]
  const list = (): Promise<Row[]> => leader.get(`${orders}/X/list`, day)
  const { id, machineNo } = (await list()).find(({ status }) => status === 0)!
  const act = (phone: typeof leader, act: string) => phone.post(`${orders}/X/${act}/${id}`)
  const electricCount = async () => (await foreman.get<{ electricCount: number }>(`${orders}/day/stat`, day)).electricCount
  // Has to be read before the electrician joins, since the later check expects exactly one more.
  // His refused start and second attempt to join must not add to it.
  const before = await electricCount()

  await expect(act(electrician, 'start')).rejects.toThrow('组长')
  await act(leader, 'start')
  const stopped = async () => (await leader.get<{ systemStartTime?: string }>(`mesmultidata/wipingTask/X/detail/${id}`)).systemStartTime
  expect(await stopped(), 'the machine hasn\'t stopped yet').toBeUndefined()
  // The machine's own stop time appears only some time after the leader's start, so the same
  // request is made before and after these four minutes.
  world.clock.advance(4 * MINUTE)
  expect(await stopped()).toMatch(/^2025-06-18 /)
  await expect(act(foreman, 'start')).rejects.toThrow(leader.person.name)
  await act(electrician, 'join')
  await expect(act(electrician, 'join')).rejects.toThrow('已经加入')
  expect(await electricCount()).toBe(before + 1)
  // `joinCount` is 1 for the electrician alone: the leader who started the wiping isn't counted.
  expect((await list()).find(row => row.id === id)).toMatchObject({ status: 1, isTeamLeader: true, joinCount: 1 })
  await expect(foreman.post(`${orders}/X/change/${id}`, {}, { planStartDate: '2025-06-20' })).rejects.toThrow(leader.person.name)

  await expect(act(foreman, 'complete')).rejects.toThrow(leader.person.name)
  await act(leader, 'complete')
  // In two hours the simulated people could have scored the wiping. They must leave it to the user who started it.
  world.clock.advance(2 * HOUR)
  const row = async () =>
    (await coach.get<HandOver[]>(`${handOver}/wipingHandoverList`, day)).find(({ wipingTaskId }) => wipingTaskId === id)!
  expect((await row()).selfResult).toBeUndefined()

  // Fetches the form and sends it back with all deducted points on the item with index 1. `type`
  // is 0 for the leader's own score and 1 for the coach's, `status` is 0 for a draft and 1 for a
  // submission. `result` is the same in each call, so a different result in the list must come
  // from the points.
  const score = async (phone: typeof leader, type: number, points: number, status = 1) => {
    const form = await phone.get<{ evaluationContent: { index: number }[] }>(`${handOver}/wipingEvaluationForm`, { taskId: id })
    await phone.post(`${handOver}/saveSubmitWipingEvaluation`, {
      ...form,
      taskId: id,
      type,
      status,
      result: '合格',
      files: `photo-${type}`,
      remark: type === 0 ? '按时完成' : '',
      evaluationContent: form.evaluationContent.map(item => ({ ...item, pointsDeducted: item.index === 1 ? points : 0 })),
    })
  }
  await expect(score(coach, 1, 0)).rejects.toThrow('还未评分')
  // A draft must leave the result undefined, and must not block the submission that follows. Only
  // a second submission by the leader is refused.
  await score(leader, 0, 3, 0)
  expect((await row()).selfResult).toBeUndefined()
  await score(leader, 0, 3)
  await expect(score(leader, 0, 0)).rejects.toThrow('已由')
  await score(coach, 1, 10.5)
  expect(await row()).toMatchObject({ selfResult: '合格', handoverResult: '不合格', handoverCount: 1 })
  // The coach, unlike the leader, may score again. A deduction of 10 still passes while 10.5
  // fails, and the new score replaces the old result and raises the count to 2.
  await score(coach, 1, 10)
  expect(await row()).toMatchObject({ handoverResult: '合格', handoverCount: 2 })
  // The total is the coach's last 10 points, not 13 with the leader's 3. The photos of both are
  // joined, but the coach's empty remark adds nothing.
  expect(await leader.get(`${handOver}/wipingEvaluationResult`, { taskId: id }))
    .toMatchObject({ pointsDeducted: 10, files: 'photo-0,photo-1', remark: `${leader.person.name}：按时完成` })

  const { backwardStatDetails } = await leader.get<{ backwardStatDetails: { machineNum: string, lastWipDay: number }[] }>(
    `${table}/break/stat`,
    { workStartTime: '2025-06-18 10:00:00' },
  )
  expect(backwardStatDetails.find(({ machineNum }) => machineNum === machineNo)!.lastWipDay).toBe(0)
})

it('a cancelled or moved wiping waits again, and a later planned day is kept', async () => {
  const world = createWorld({ start })
  const foreman = phoneOf(world, 'xsgdz')
  const list = (workDate: string): Promise<Row[]> => foreman.get(`${orders}/X/list`, { workDate })
  const running = (await list(day.workDate)).find(({ status }) => status === 1)!
  await foreman.post(`${orders}/X/cancel/${running.id}`)
  const parts = { workDate: day.workDate, machineNum: running.machineNo, status: 0, materials: [] }
  // The cancelled order blocks even an empty draft of replaced parts for this machine, and the
  // message names the foreman who cancelled it.
  await expect(phoneOf(world, 'xskczz').post(`${table}/material/consumption/save`, parts)).rejects.toThrow(foreman.person.name)
  // Gives the simulated people time to catch up. They must not take the order over so soon after
  // the cancellation.
  world.clock.advance(2 * HOUR)
  expect((await list(day.workDate)).find(({ id }) => id === running.id)).toMatchObject({ status: 0, joinCount: 0 })
  await foreman.post(`${orders}/X/change/${running.id}`, {}, { planStartDate: '2025-06-25' })
  expect((await list(day.workDate)).some(({ id }) => id === running.id)).toBe(false)
  const plan: { date: string, machines: { taskId: string, status: number }[] }[] = await foreman.get(`${table}/wiping/plan`, {
    yearMonth: '2025-06',
    workProcedureId: spinning,
  })
  // The order may appear on its new day only. A copy left on the old day would add a second date.
  expect(plan.filter(({ machines }) => machines.some(({ taskId }) => taskId === running.id)).map(({ date }) => date)).toEqual([
    '2025-06-25',
  ])
  expect(plan.flatMap(({ machines }) => machines)).toHaveLength(240)
})

it('a machine started at night stays in the list of that date until the morning shift, and counts once in its month', async () => {
  const start = '2025-07-01 02:00:00'
  const world = createWorld({ start })
  const worker = phoneOf(world, 'zlwxg')
  const list = (workDate: string): Promise<Row[]> => worker.get(`${orders}/X/list`, { workDate })
  const { id } = (await list('2025-07-01')).find(({ status, isTeamLeader }) => status === 0 && isTeamLeader)!
  await worker.post(`${orders}/X/start/${id}`)
  expect((await list('2025-07-01'))[0]!.id).toBe(id)
  // 02:00 on 1 July belongs to the night shift of 30 June, so the wiping counts in June although
  // its start time is in July. The clock isn't moved, so `start` is also the leader's start time
  // and identifies the row.
  const months = ['2025-06', '2025-07'].map(
    async yearMonth => (await worker.get<{ teamLeaderStartTime: string }[]>(`${orders}/X/accuracy/detail`, { yearMonth }))
      .filter(row => row.teamLeaderStartTime === start).length,
  )
  expect(await Promise.all(months)).toEqual([1, 0])
})
