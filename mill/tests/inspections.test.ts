/*
 * Follows the daily machine inspections through their endpoints: a worker starts one, reports
 * faults, saves results and submits them, and lists, statistics and ranking have to agree at any
 * stage. The state of a row is '0' before the start, '1' while it is running and '2' when it is
 * done. Each test builds its own world, because a started inspection changes what the next reader
 * finds.
 */
import { expect, it } from 'vitest'
import { HOUR } from '../clock'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'
import './stillClock'

interface Row { id: string, machineNo: string, status: string, isException: boolean, processName: string, startTime?: string }
interface Item { itemCode: string, checkResult: number | null, repairReportId?: string }

const day = { workDate: '2025-06-18' }
const at = (name: string) => `mesmultidata/machineInspection/X/${name}`
const count = (rows: readonly Row[], status: string) => rows.filter(row => row.status === status).length

/**
 * The list is always read as the same worker, whoever starts the inspection afterwards. Call it
 * again after each start, since the row found before is no longer waiting.
 */
async function firstWaiting(world: World) {
  const rows: Row[] = await phoneOf(world, 'xswxg').get(at('detailList'), day)
  return rows.find(({ status }) => status === '0')!
}

it.each(['xswxg', 'xsgdz', 'bcwxg', 'qslwxg', 'zlwxg', 'ktwxg', 'yycz'])(
  'the round of %s has as many machines in each state as the list',
  async username => {
    const { get } = phoneOf(createWorld({ start: '2025-06-18 14:20:00' }), username)
    const [stats, rows]: [Record<string, number>, Row[]] = await Promise.all([get(at('inspectionStats'), day), get(at('detailList'), day)])
    expect([stats.totalCount, stats.notStartedCount, stats.inspectingCount, stats.inspectedCount]).toEqual([
      rows.length,
      count(rows, '0'),
      count(rows, '1'),
      count(rows, '2'),
    ])
    // Both numbers must be above zero, or the comparisons with filtered lists would hold for empty
    // ones too.
    expect([stats.notStartedCount! > 0, stats.inspectedCount! > 0]).toEqual([true, true])
    expect(await get(at('detailList'), { ...day, statusList: '2' })).toHaveLength(stats.inspectedCount!)
    const best: { workCode: string, completedCount: number }[] = await get(at('rank'), day)
    // The ranking shares out the finished inspections completely, so its counts add up to
    // inspectedCount.
    expect(best.reduce((sum, { completedCount }) => sum + completedCount, 0)).toBe(stats.inspectedCount)
    expect(await get(at('detailList'), { ...day, completeWorkCode: best[0]!.workCode })).toHaveLength(best[0]!.completedCount)
  },
)

it('a day has its inspections as soon as it begins', async () => {
  const { get } = phoneOf(createWorld({ start: '2025-06-18 09:30:00' }), 'xswxg')
  expect(await get(at('inspectionStats'), day)).toMatchObject({ totalCount: 124, notStartedCount: 124 })
})

it('an inspection leads from its start over a repair report to the ranking', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const [worker, mate, foreman] = [phoneOf(world, 'xswxg'), phoneOf(world, 'xswxdz'), phoneOf(world, 'xsgdz')]
  const { id, machineNo } = await firstWaiting(world)
  // Reads the worker's own number from the ranking. The worker must already be in it, having
  // finished at least one, or the lookup fails.
  const mine = async () =>
    (await worker.get<{ workCode: string, completedCount: number }[]>(at('rank'), day)).find(
      ({ workCode }) => workCode === worker.person.workCode,
    )!.completedCount
  const before = await mine()

  await expect(foreman.put(at(`start/${id}`))).rejects.toThrow('权限')
  await worker.put(at(`start/${id}`))
  // The refusal names the worker who holds the inspection, so the mate knows whom to ask.
  await expect(mate.put(at(`start/${id}`))).rejects.toThrow(worker.person.name)
  // Behind the running inspections come the waiting ones. If finished ones came earlier, the first
  // row that isn't running would be '2'.
  expect((await worker.get<Row[]>(at('detailList'), day)).find(({ status }) => status !== '1')!.status).toBe('0')

  const items = async (): Promise<Item[]> => (await worker.get(at(`detail/${id}`))).itemList
  const [belt, ...others] = await items()
  const fault = { planId: id, itemCode: belt!.itemCode, faultType: 3, faultDescription: '锭带断裂', faultFiles: 'photo-2' }
  await worker.post(at('saveRepairReport'), fault)
  // One item can have only one repair report; the second attempt is told that it was already
  // reported.
  await expect(worker.post(at('saveRepairReport'), fault)).rejects.toThrow(/已由.+报修/)
  const reported = (await items())[0]!
  expect(await mate.get(`admin/mesMaintenanceTask/${reported.repairReportId}`)).toMatchObject({
    taskDesc: '锭带断裂',
    machineNo,
    taskClass: 1,
    taskStatus: 0,
  })

  // The reported item already has a result, so the refusal counts only the others as open.
  await expect(worker.put(at('submit'), { id, itemList: await items() })).rejects.toThrow(`${others.length}项`)
  await worker.put(at('save'), { id, itemList: [{ ...belt, checkResult: 1 }, { ...others[0], checkResult: 1 }] })
  // A saved 1 doesn't override a repair report: the belt stays at 0, the second item takes its 1,
  // and the rest are still null.
  expect((await items()).map(({ checkResult }) => checkResult)).toEqual([0, 1, ...others.slice(1).map(() => null)])

  await worker.put(at('submit'), { id, itemList: (await items()).map(item => ({ ...item, checkResult: 1 })) })
  await expect(worker.put(at('submit'), { id, itemList: [] })).rejects.toThrow('完成')
  // Only the submission counts in the ranking, and just once, although a second one was tried.
  expect(await mine()).toBe(before + 1)
  const { itemList } = await foreman.get(at('detailByMachineNoAndDate'), {
    ...day,
    machineNo,
    workProcedureId: '21A9371F-2678-D569-7541-3A0C03874DD7',
  })
  // The submission sent 1 for all items, yet the reported one still reads 0, also for the foreman
  // who looks it up by machine and date.
  expect(itemList[0].checkResult).toBe(0)
})

it('each worker reads the own running inspection first', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  for (const phone of [phoneOf(world, 'xswxg'), phoneOf(world, 'xswxdz')]) {
    // A new row has to be looked up in each turn, as the first phone has taken the one before. The
    // second phone must then see its own inspection above the first one's.
    const { id } = await firstWaiting(world)
    await phone.put(at(`start/${id}`))
    expect((await phone.get<Row[]>(at('detailList'), day))[0]!.id).toBe(id)
  }
})

it('the simulated people continue the round, but leave the user\'s inspections alone', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const worker = phoneOf(world, 'xswxg')
  const { id } = await firstWaiting(world)
  await worker.put(at(`start/${id}`))
  // Twenty hours later it is 10:20 on the next day, and the simulated people have finished the
  // round of 18 June. Only the inspection started by the user is still open.
  world.clock.advance(20 * HOUR)
  const rows: Row[] = await worker.get(at('detailList'), day)
  expect(rows.filter(({ status }) => status !== '2').map(row => row.id)).toEqual([id])
})

it('each machine of a blowing line has a checklist', async () => {
  const { get } = phoneOf(createWorld({ start: '2025-06-18 14:20:00' }), 'qslwxg')
  const query = { ...day, workProcedureId: '182FB3E0-97B9-B947-80F5-3A0C03866ABA' }
  const [left, right] = await Promise.all(['1A', '1B'].map(machineNo => get(at('detailByMachineNoAndDate'), { ...query, machineNo })))
  expect([left.machineNo, right.machineNo]).toEqual(['1A', '1B'])
})
