/*
 * Checks the care orders of machines through the phones of several users. The first test compares
 * every count it reads with the rows of the matching list, so a list and its statistics can't
 * drift apart. The other two follow single orders: one is joined and left by a user and then
 * finished by the simulation, the other goes from the start of wiping through joining and leaving
 * to its completion. Rows are read again after each step, because the state shown depends on both
 * the time and the user who asks.
 */
import { expect, it } from 'vitest'
import { HOUR } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

interface Row {
  taskId: string
  itemType: number
  status: number
  displayStatus: number
  started: boolean
  joinCount: number
  workProcedureId: string
  machineNo: string
  wipingStartTime?: string
}
interface Ranked {
  jobNumber: string
  count: number
}

const start = '2025-06-18 14:20:00'
const workDate = '2025-06-18'
const care = 'mesmultidata/maintainTask'
/**
 * One page must hold all rows, since the tests take the length of the page as the total. A list of
 * more than 10000 rows would be cut off and no longer match its counts.
 */
const all = { size: 10000, current: 1 }

it.each(['xsgdz', 'xswxg', 'zlwxg', 'bcwxg', 'qslwxg', 'ktwxg', 'yycz'])(
  'all counts of care orders for %s match the rows of the lists',
  async username => {
    const { get, person } = phoneOf(createWorld({ start }), username)
    // The caller picks the period: a workDate asks for one day, a yearMonth for a whole month.
    const rows = async (list: string, of: Record<string, string>) =>
      (await get<{ records: Row[] }>(`${care}/X/${list}/page`, { ...all, ...of })).records
    const stat = (list: string, of: Record<string, string>) => get<Record<string, number>>(`${care}/X/${list}/stat`, of)
    const ofType = (some: readonly Row[], type: number) => some.filter(({ itemType }) => itemType === type).length
    const done = (some: readonly Row[]) => some.filter(({ status }) => status === 1).length

    const [pool, taken] = [await rows('accept', { workDate }), await rows('acceptCompleted/day', { workDate })]
    expect(pool.length).toBeGreaterThan(0)
    // The number of rows equals the number of orders only if no order is listed twice.
    expect(new Set(pool.map(({ taskId }) => taskId)).size).toBe(pool.length)
    expect(await rows('plan', { workDate })).toEqual(pool)
    // An exact comparison, so the three types must be the only ones counted separately here; the
    // replies below are matched only on the named fields and may hold more.
    expect(await stat('accept', { workDate })).toEqual({
      planCount: pool.length,
      buBaoPlanCount: ofType(pool, 1),
      componentReplacementPlanCount: ofType(pool, 2),
      equipmentLubricationPlanCount: ofType(pool, 3),
    })
    expect(await stat('acceptCompleted/day', { workDate })).toMatchObject({
      acceptCount: taken.length,
      completeCount: done(taken),
      buBaoAcceptCount: ofType(taken, 1),
    })

    const month = { yearMonth: '2025-06' }
    const [planned, takenInMonth] = [await rows('plan', month), await rows('acceptCompleted/month', month)]
    const home = await get<Record<string, number> & { workProcedureStatistics: Record<string, number>[] }>(`${care}/X/home/stat`, {
      workDate,
    })
    expect(home).toMatchObject({
      dayPlanCount: pool.length,
      dayAcceptCount: taken.length,
      dayCompleteCount: done(taken),
      monthPlanCount: planned.length,
      monthAcceptCount: takenInMonth.length,
      monthCompleteCount: done(takenInMonth),
    })
    // The day's plan split by work procedure must add up to the whole pool again, so no order is
    // left out or counted under two procedures.
    expect(home.workProcedureStatistics.reduce((sum, { dayPlanCount }) => sum + dayPlanCount!, 0)).toBe(pool.length)

    const mill = { workDate, factoryCode: person.factory.factoryCode }
    for (const [by, some] of [
      ['accept', taken],
      ['complete', taken.filter(({ status }) => status)],
    ] as const) {
      const ranking = await get<Ranked[]>(`${care}/${by}/rank/list`, mill)
      // The details of at most three workers are compared with their rank; a shorter or empty
      // ranking simply gives fewer checks.
      for (const { jobNumber, count } of ranking.slice(0, 3))
        expect(await get(`${care}/${by}/rank/detail`, { ...mill, jobNumber })).toHaveLength(count)
      // The ranking is asked for by factory, not by the user's own list, so its sum may exceed the
      // rows of this user and only a lower bound is checked. For yycz the bound is just 1.
      expect(ranking.reduce((sum, { count }) => sum + count, 0)).toBeGreaterThanOrEqual(username === 'yycz' ? 1 : some.length)
    }
  },
)

it('a simulated worker finishes a care order that the user has left', async () => {
  const world = createWorld({ start })
  const { get, post } = phoneOf(world, 'xswxg')
  const { records }: { records: Row[] } = await get(`${care}/X/accept/page`, { ...all, workDate })
  // The order must be unfinished, already joined by somebody, and not yet by this user, for whom
  // displayStatus would then be 2. The simulated worker who is there can finish it later.
  const { taskId } = records.find(({ status, joinCount, displayStatus }) => !status && joinCount && displayStatus === 1)!
  await post(`${care}/X/join/${taskId}`)
  world.clock.advance(3 * HOUR)
  // As long as the user has joined, the simulation leaves the order open, even after three hours.
  expect(await get(`${care}/detail/${taskId}`)).toMatchObject({ actualCompleteTime: undefined })
  await post(`${care}/cancel/${taskId}`)
  world.clock.advance(3 * HOUR)
  // Once the user has left, the same span is enough for completion, and the one remaining entry in
  // joinList is the simulated worker.
  expect(await get(`${care}/detail/${taskId}`)).toMatchObject({ actualCompleteTime: expect.any(String), joinList: [{ jobNumber: expect.any(String) }] })
})

it('a care order opens with the wiping of its machine, can be joined by several workers and is done once', async () => {
  const world = createWorld({ start })
  const [leader, repairer, carer, spinner] = ['xskczz', 'xswxg', 'xsupkeep', 'xsdcg'].map(name => phoneOf(world, name)) as [
    ReturnType<typeof phoneOf>,
    ReturnType<typeof phoneOf>,
    ReturnType<typeof phoneOf>,
    ReturnType<typeof phoneOf>,
  ]
  const rows = async (phone = repairer) => (await phone.get<{ records: Row[] }>(`${care}/X/accept/page`, { ...all, workDate })).records
  // Neither started nor done, so the test itself can start the wiping that opens the order.
  const waiting = (await rows()).find(({ started, status }) => !started && !status)!
  // Looks the order up anew on each call, as seen by the given phone or else by the repairer:
  // displayStatus differs between users, while joinCount is shared.
  const row = async (phone?: typeof repairer) => (await rows(phone)).find(({ taskId }) => taskId === waiting.taskId)
  // Cancelling has a path of its own without the X segment; the other actions share one pattern.
  const act = (phone: typeof repairer, name: string) =>
    phone.post(name === 'cancel' ? `${care}/cancel/${waiting.taskId}` : `${care}/X/${name}/${waiting.taskId}`)

  await expect(act(repairer, 'join')).rejects.toThrow('还没有开始揩车')
  const wipings = await leader.get<{ id: string, machineNo: string, status: number }[]>('mesmultidata/wipingTask/X/list', { workDate })
  // The order has no start of its own: starting the unfinished wiping task of the same machine is
  // what makes it joinable.
  await leader.post(
    `mesmultidata/wipingTask/X/start/${wipings.find(({ machineNo, status }) => machineNo === waiting.machineNo && !status)!.id}`,
  )
  expect(await row()).toMatchObject({ started: true, displayStatus: 1 })

  await expect(act(spinner, 'join')).rejects.toThrow('没有保养权限')
  await act(repairer, 'join')
  await expect(act(repairer, 'join')).rejects.toThrow('已经加入')
  // For the carer the order still has displayStatus 1 although one worker has joined, because that
  // status is about the one who asks.
  expect(await row(carer)).toMatchObject({ displayStatus: 1, joinCount: 1 })
  // It isn't enough that somebody else has joined; whoever completes an order must take part in
  // it.
  await expect(act(carer, 'complete')).rejects.toThrow('还没有加入')
  await act(carer, 'join')
  // An order that the user has joined moves to the top of their list, and its displayStatus
  // becomes 2.
  expect((await rows())[0]).toMatchObject({ taskId: waiting.taskId, displayStatus: 2, joinCount: 2 })
  // Leaving takes back only the repairer's own part: the count falls from 2 to 1 and the carer
  // stays.
  await act(repairer, 'cancel')
  expect(await row()).toMatchObject({ displayStatus: 1, joinCount: 1 })
  await act(repairer, 'join')
  await act(carer, 'complete')
  // The error names the worker who has completed the order.
  await expect(act(repairer, 'complete')).rejects.toThrow(carer.person.name)
  expect(await row()).toMatchObject({ displayStatus: 3, status: 1 })
  // The completion time equals the start because this test never advances the clock. The repairer
  // left and joined again after the carer, and stands second in the list.
  expect(await repairer.get(`${care}/detail/${waiting.taskId}`)).toMatchObject({
    isWiping: true,
    actualCompleteTime: start,
    joinList: [{ userName: carer.person.name }, { userName: repairer.person.name }],
  })
})
