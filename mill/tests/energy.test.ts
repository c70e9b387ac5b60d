/*
 * Compares figures that several endpoints give for the same power use, frame speeds and stock, so
 * that a change to one of them can't silently contradict the others. The tests share one world
 * that starts at 14:20 and read it through phones, each of which asks as one user. Nothing here
 * writes to that world or moves its clock, so the order of the tests doesn't matter.
 */
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

const world = createWorld({ start: '2025-06-18 14:20:00' })
const { get } = phoneOf(world, 'yzbz')
const park = phoneOf(world, 'yqz')
/**
 * This night shift ended at 10:00 on the 18th, so it is complete when the world starts. Its power
 * belongs to the 17th, the day on which it began.
 */
const evening = '2025-06-17 22:00:00'
const total = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) => rows.reduce((sum, row) => sum + valueOf(row), 0)

interface MachineRow { machineNo: string, shiftPowerConsumption: number, efficiency: number }

// One category goes by different keys: 2 in a query is wpSpinningCount in the month's statistics,
// wpSpinning in those of a shift and 细纱 in the shares.
it.each([
  [2, 'wpSpinningCount', 'wpSpinning', '细纱'],
  [0, 'wpPackage', 'wpPackage', '打包'],
  [8, 'wpTailCount', 'wpTail', '尾纱'],
  [11, 'wpOtherCount', 'wpOther', '其他'],
])('the power of category %i is the same by machine, shift, day, month and mill', async (processType, ofMonth, ofShift, name) => {
  const shifts = await get<{ date: string, shift: string, power: number }[]>('mesmultidata/worktable/YZBZ/shiftPowerDetailList', {
    yearMonth: '2025-06',
    processType,
  })
  const [{ [ofShift]: tile }] = await get('mesmultidata/worktable/YZBZ/powerStatistics', { workStartTime: evening })
  const machines = await get<MachineRow[]>('mesmultidata/power/YZBZ/list', { workDate: evening, processType })
  // With 0 digits toBeCloseTo allows a difference below 0.5, which leaves room for the rounding of
  // the single machines.
  expect(total(machines, row => row.shiftPowerConsumption)).toBeCloseTo(tile, 0)
  // A machine listed twice would be counted twice in the sum above.
  expect(new Set(machines.map(({ machineNo }) => machineNo)).size).toBe(machines.length)
  const ofDay = shifts.filter(({ date }) => date === '2025-06-17')
  expect(ofDay.find(({ shift }) => shift === '晚班')!.power).toBe(tile)

  const share = ({ details }: { details: { name: string, power: number }[] }) => details.find(category => category.name === name)!.power
  const day = total(ofDay, ({ power }) => power)
  expect(share(await get('mesmultidata/worktable/YZBZ/dayPowerRate', { workDate: '2025-06-17' }))).toBeCloseTo(day, 0)
  expect(share(await get('mesmultidata/worktable/YZBZ/monthPowerRate', { yearMonth: '2025-06' }))).toBeCloseTo(
    total(shifts, ({ power }) => power),
    0,
  )
  // The shifts listed for June must add up to the month's figure, so a shift missing from either
  // side shows here.
  expect((await get('mesmultidata/worktable/YZBZ/shiftPowerStatistics', { yearMonth: '2025-06' }))[ofMonth]).toBeCloseTo(
    total(shifts, ({ power }) => power),
    0,
  )

  // The week ends with the 17th, as the 18th is still running. Its values are in units of ten
  // thousand, so 1.2345 stands for 12345; rounding them to three decimals could already move the
  // result by 5.
  const week = await get('mesmultidata/power/YZBZ/sevenDaysTrend', { processType })
  expect([week.dateList.length, week.dateList.at(-1)]).toEqual([7, '2025-06-17'])
  expect(week.values.at(-1) * 10_000).toBeCloseTo(day, 0)

  // The park's answer has one row for each of three mills, and the first must repeat the figure
  // that the mill reads for itself.
  const mills = await park.get('mesmultidata/worktable/YQZ/powerStatistics', { workStartTime: evening })
  expect([mills.length, mills[0][ofShift]]).toEqual([3, tile])
})

it('the daily comparison holds the machines of the requested category', async () => {
  const range = { startTime: '2025-06-11', endTime: '2025-06-17', machineNos: '2' }
  // Machine number 2 exists in both categories, so the number alone doesn't identify a machine.
  // Promise.all keeps the order of the requests: category 1 is the winder and 2 the frame.
  const [winder, frame] = await Promise.all([1, 2].map(processType => get('mesmultidata/power/YZBZ/analysis', { ...range, processType })))
  expect([winder.dates.length, winder.series.length]).toEqual([7, 1])
  expect(winder.series[0].values).not.toEqual(frame.series[0].values)
  // The last day of the range is made of the shifts that begin at 10:00 and at 22:00 on the 17th,
  // so the power of both is added for the same machine.
  const shifts = await Promise.all(
    ['2025-06-17 10:00:00', evening].map(
      async workDate =>
        (await get<MachineRow[]>('mesmultidata/power/YZBZ/list', { workDate, processType: 1 })).find(({ machineNo }) => machineNo === '2')!
          .shiftPowerConsumption,
    ),
  )
  expect(winder.series[0].values.at(-1)).toBeCloseTo(
    total(shifts, kWh => kWh),
    1,
  )
  expect(await get('mesmultidata/AppMachines/powerProcedureMachineList/182FB3E0-97B9-B947-80F5-3A0C03866ABA')).toContainEqual({
    machineNo: '1B',
  })
})

it('the power of each mill has a curve', async () => {
  // Both end dates count: 13 days of April, 31 of May and 17 of June make the 61 values of a
  // curve.
  const curves = await park.get('mesmultidata/worktable/YQZ/powerTrends', {
    startDate: '2025-04-18',
    endDate: '2025-06-17',
    factoryCode: '10020102',
  })
  expect(curves.map(({ name, values }: { name: string, values: number[] }) => [name, values.length])).toEqual(
    ['耗电趋势', '吨纱耗电趋势', '细纱机耗电趋势', '络筒机耗电趋势', '空调耗电趋势', '空压机耗电趋势'].map(name => [name, 61]),
  )
  // The factory code that the park's user may read is refused for a user of a single mill.
  await expect(
    get('mesmultidata/worktable/YZBZ/powerTrends', { startDate: '2025-06-01', endDate: '2025-06-17', factoryCode: '10020102' }),
  ).rejects.toThrow('工厂')
})

// The three shifts are the one still running at 14:20, the one that ended last and one from some
// days before.
it.each(['2025-06-18 10:00:00', evening, '2025-06-14 22:00:00'])(
  'each frame of the shift from %s is in one band of speed and one of efficiency',
  async workStartTime => {
    const shiftQuery = { workStartTime, factoryCode: '10020101' }
    const frames = await park.get<{ machineNo: string, speed: number, efficiency: number }[]>(
      'mesmultidata/output/YQZ/efficiency/detail',
      shiftQuery,
    )
    for (const figure of ['speed', 'efficiency'] as const) {
      // The name of the figure serves as the last part of the path and as the field to read from
      // the frames.
      const { speedStat, topSlowList, topFastList } = await park.get(`mesmultidata/output/YQZ/${figure}`, shiftQuery)
      const bands = Object.values(speedStat) as { count: number, machineList: { machineNo: string }[] }[]
      expect(bands.map(({ machineList }) => machineList.length)).toEqual(bands.map(({ count }) => count))
      expect(Math.min(...bands.map(({ count }) => count))).toBeGreaterThan(0)
      // The set removes repeated machine numbers, so a frame that is missing from the bands makes
      // it smaller than the list.
      expect(new Set(bands.flatMap(({ machineList }) => machineList.map(({ machineNo }) => machineNo))).size).toBe(frames.length)
      // Both top lists begin with their extreme: the slowest frame in one, the fastest in the
      // other.
      expect([topSlowList[0][figure], topFastList[0][figure]]).toEqual([
        Math.min(...frames.map(frame => frame[figure])),
        Math.max(...frames.map(frame => frame[figure])),
      ])
    }
    // toEqual also compares the order, so this user's details must list the frames in the same
    // order as the park's.
    const { details } = await phoneOf(world, 'xszz').get('mesmultidata/output/XSZZ/day/detail', { workStartTime })
    expect(details.map(({ avgSpeed, avgEfficiency }: Record<string, number>) => [avgSpeed, avgEfficiency])).toEqual(
      frames.map(({ speed, efficiency }) => [speed, efficiency]),
    )
  },
)

it('spare parts are found by name, page by page, in the user\'s mill only', async () => {
  const ask = (query: Record<string, string | number>) =>
    phoneOf(world, 'xswxg').post('mesmultidata/materialInAndOut/getInventoryData', undefined, query)
  // An empty name doesn't filter anything. The total counts the matches on all pages, not those of
  // the page: 皮圈 below gives 8 with a page size of 4.
  const { records, total } = await ask({ pageNo: 2, pageSize: 4, materialName: '' })
  expect([records.length, total > 30]).toEqual([4, true])
  expect((await ask({ pageNo: 1, pageSize: 4, materialName: '皮圈' })).total).toBe(8)
  await expect(ask({ pageNo: 1, pageSize: 4, departmentCode: '10020102' })).rejects.toThrow('工厂')
})
