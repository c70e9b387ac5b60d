/*
 * Checks that the quality figures of the mill agree between the endpoints that serve them: machine
 * totals with their details, spindle lists with earlier shifts, daily trends with shifts,
 * laboratory tests with machine pages, and warnings with their sources. The tests start at 14:20
 * on 18 June and mostly ask about the night shift that ended that morning, whose figures no longer
 * move. Some tests read one world through several users, others build a second world with the same
 * start and rely on getting equal figures from it.
 */
import { expect, it } from 'vitest'
import { HOUR } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

const start = '2025-06-18 14:20:00'
/**
 * Newest first, and the tests depend on that order: the first is the last finished shift, the
 * other two are the ones before it.
 */
const shifts = ['2025-06-17 22:00:00', '2025-06-17 10:00:00', '2025-06-16 22:00:00'] as const
const [last] = shifts
/**
 * Rounds to two decimals so that sums can be compared with `toBe`.
 */
const total = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) =>
  Math.round(rows.reduce((sum, row) => sum + valueOf(row), 0) * 100) / 100

const ids = { card: '86552701-3851-2E25-8345-3A0C0386872D', endDraw: 'C3CD81B6-C3B6-EE15-0563-3A0C0386D8DB' }
const at = (name: string) => `mesmultidata/quality/ZLCOACH/${name}`

/**
 * The first test shows where the numbers come from: `yf` adds up the values of the cuts, `yaAbs`
 * and `ya` add up `abs` and `value` of the alarms, and `exceptionDing` is the number of faulty
 * spindles.
 */
interface Winder {
  machineName: string
  yf: number
  yaAbs: number
  ya: number
  exceptionDing: number
}
interface Item {
  abs: number
  value: number
}
/**
 * Machine, spindle and exception type together identify an entry. The three counts belong to
 * consecutive shifts, from the asked one backwards.
 */
interface Spindle {
  machineNo: string
  spindleNo: number
  exceptionType: string
  currentCount: number
  prevCount: number
  prevPrevCount: number
}
/**
 * One series of the trend. A place in `dataList` belongs to the date at the same place in
 * `xaxisData`.
 */
interface Line {
  type: string
  machineNo: string
  dataList: (number | null)[]
}

it('the cuts of a winding machine are the sum of its defects, and its faulty spindles are those of the lists', async () => {
  const { get } = phoneOf(createWorld({ start }), 'zlcoach')
  const winders: Winder[] = await get(at('qualityData'), { workStartTime: last })
  const spindles: Spindle[] = await get('mesmultidata/spindleException/current/list', { workStartTime: last })
  expect(winders).toHaveLength(40)
  for (const { machineName: machineNo, ...winder } of winders) {
    // Type 1 returns the cuts and type 2 the alarms, both for the same machine and shift.
    const items = (type: number): Promise<Item[]> => get(at('qualityMachineNoDetails'), { workStartTime: last, machineNo, type })
    const [cuts, alarms] = [await items(1), await items(2)]
    expect(total(cuts, cut => cut.value)).toBe(winder.yf)
    expect([total(alarms, alarm => alarm.abs), total(alarms, alarm => alarm.value)]).toEqual([winder.yaAbs, winder.ya])

    const own = spindles.filter(spindle => spindle.machineNo === machineNo)
    const listed = await get(at('exceptionDingDetail'), { workStartTime: last, machineNo })
    expect(listed).toHaveLength(winder.exceptionDing)
    // `arrayContaining` ignores the order but would also accept extra entries. The check of the
    // length after it rules those out.
    expect(listed).toEqual(
      expect.arrayContaining(
        own.map(spindle => ({ machineName: machineNo, exceptionDing: spindle.spindleNo, times: spindle.currentCount })),
      ),
    )
    expect(listed).toHaveLength(own.length)
  }
  // If no machine had a faulty spindle, the comparisons of lists above would pass on empty lists.
  expect(winders.some(({ exceptionDing }) => exceptionDing)).toBe(true)

  const kinds: { totalCount: number }[] = await get('mesmultidata/spindleException/summary', { workStartTime: last })
  expect(total(kinds, kind => kind.totalCount)).toBe(total(spindles, spindle => spindle.currentCount))
})

it('the earlier counts of a spindle are those of the shifts before', async () => {
  const { get } = phoneOf(createWorld({ start }), 'zldcg')
  // Skips the asked shift, which leaves the previous one and the one before that, in the order of
  // `prevCount` and `prevPrevCount`.
  const [, ...before] = await Promise.all(
    shifts.map((workStartTime): Promise<Spindle[]> => get('mesmultidata/spindleException/current/list', { workStartTime })),
  )
  const recent: Spindle[] = await get('mesmultidata/spindleException/recent/list', { workStartTime: last })
  // A spindle that is missing from an earlier list had no exception of that type then, so its
  // count must be 0.
  for (const { machineNo, spindleNo, exceptionType, prevCount, prevPrevCount } of recent)
    expect(
      before.map(
        list =>
          list.find(
            other => [other.machineNo, other.spindleNo, other.exceptionType].join() === [machineNo, spindleNo, exceptionType].join(),
          )?.currentCount ?? 0,
      ),
    ).toEqual([prevCount, prevPrevCount])
  // At least one spindle must have an earlier count, or the loop would have compared nothing but
  // zeros.
  expect(recent.some(({ prevCount }) => prevCount)).toBe(true)
})

it('the figures of a day combine its two shifts', async () => {
  const { get } = phoneOf(createWorld({ start }), 'zlcoach')
  const { xaxisData, itemList } = await get(at('qualityTrend'), { startDate: '2025-06-16', endDate: '2025-06-17', machineNos: 7 })
  expect(xaxisData).toEqual(['06月16日', '06月17日'])
  // The work date 17 June consists of the shifts that start at 10:00 and at 22:00 on that day,
  // though the second ends on the 18th.
  const ofDay = await Promise.all([shifts[0], shifts[1]].map(async workStartTime =>
    (await get<Winder[]>(at('qualityData'), { workStartTime })).find(({ machineName }) => machineName === '7')!))
  // Index 1 is 17 June, the second date on the axis.
  const valueOf = (wanted: string) => (itemList as Line[]).find(({ type }) => type === wanted)!.dataList[1]!
  expect(valueOf('ya')).toBe(total(ofDay, shift => shift.yaAbs))
  expect(valueOf('exception')).toBe(total(ofDay, shift => shift.exceptionDing))
  const rates = ofDay.map(({ yf }) => yf)
  // Counts add up over a day, but `yf` is a rate, so the day has to lie between its shifts. With
  // 50 and 60 the range is 49.95 to 60.05; the margin allows for rounding.
  expect(valueOf('yf')).toBeGreaterThanOrEqual(Math.min(...rates) - 0.05)
  expect(valueOf('yf')).toBeLessThanOrEqual(Math.max(...rates) + 0.05)
})

it('the laboratory and the machines give the same evenness, and none for untested machines', async () => {
  const world = createWorld({ start })
  const machines: { machineName: string, labCv?: number, labRawSliver?: number }[] = await phoneOf(world, 'qsljl').get(
    at('procedureQualityData'),
    { workStartTime: last, workProcedureId: ids.card },
  )
  const tests: { beginTime: string, machineNo: string, avgCvm: number, standardCvmDesc: string, isWarning: boolean }[] = await phoneOf(
    world,
    'syy',
  ).get('mesmultidata/quality/report/data', { startTime: '2025-06-17', endTime: '2025-06-18', processCode: 'WP_Card', reportType: 4 })
  // Times are compared as text. The shortened upper bound sorts before '2025-06-18 10:00:00', so a
  // test at 09:59:59 counts and one at 10:00:00 doesn't. If a machine was tested twice, the later
  // entry in the list wins.
  const ofShift = new Map(tests.filter(({ beginTime }) => beginTime >= last && beginTime < '2025-06-18 10').map(test => [test.machineNo, test.avgCvm]))
  expect(ofShift.size).toBeGreaterThan(10)
  // For an untested machine the map returns undefined, which must match a missing `labCv`. The
  // check thus covers both the values and the gaps.
  expect(machines.map(({ labCv }) => labCv)).toEqual(machines.map(({ machineName }) => ofShift.get(machineName)))
  expect(machines.map(({ labRawSliver }) => labRawSliver !== undefined)).toEqual(machines.map(({ labCv }) => labCv !== undefined))
  // The standard is a number behind a single leading character, which `slice` removes. A value
  // equal to the standard gives no warning.
  for (const { avgCvm, standardCvmDesc, isWarning } of tests) expect(isWarning).toBe(avgCvm > Number(standardCvmDesc.slice(1)))
})

// The last column says whether the combination has tests at all. A week is asked for, so that a
// process tested less often than daily still has a chance to appear.
it.each([
  ['WP_Spinning', 1, true], ['WP_Winding', 3, true], ['WP_Roving', 4, true], ['WP_BP', 5, true],
  ['WP_BP', 4, false], ['WP_Card', 1, false], ['WP_Roving', 5, false], ['WP_Spinning', 5, false],
])('machines of %s are tested for report %i: %s', async (processCode, reportType, isTested) => {
  const { get } = phoneOf(createWorld({ start }), 'syy')
  const rows: unknown[] = await get('mesmultidata/quality/report/data', {
    startTime: '2025-06-12',
    endTime: '2025-06-18',
    processCode,
    reportType,
  })
  expect(rows.length > 0).toBe(isTested)
})

it('the laboratory tests of a date lie between two midnights', async () => {
  const { get } = phoneOf(createWorld({ start }), 'syy')
  const tests: { beginTime: string }[] = await get('mesmultidata/quality/report/data',
    { startTime: '2025-06-17', endTime: '2025-06-17', processCode: 'WP_Card', reportType: 4 })
  const times = tests.map(({ beginTime }) => beginTime)
  expect(times.filter(time => !time.startsWith('2025-06-17'))).toEqual([])
  // Tests before 10:00 belong to the shift that began the evening before. Finding some shows that
  // a date here runs from midnight and not from the change of shifts.
  expect(times.filter(time => time < '2025-06-17 10')).not.toEqual([])
})

it('only people who work for a mill can read its quality', async () => {
  const world = createWorld({ start })
  const query = { workStartTime: last, factoryCode: '10020102' }
  // The mill is named in the query, so the refusal must come from a check of the person and can't
  // rely on what the app offers.
  await expect(phoneOf(world, 'zlcoach').get(at('qualityData'), query)).rejects.toThrow('您不能查看该工厂')
  const { get } = phoneOf(world, 'yqz')
  // This person may read both mills. Different replies show that `factoryCode` selects the data
  // and isn't ignored.
  expect(await get(at('qualityData'), query)).not.toEqual(await get(at('qualityData'), { ...query, factoryCode: '10020101' }))
})

it('a spindle with a warning for too many cuts is in the list of the winding machines', async () => {
  const { get } = phoneOf(createWorld({ start }), 'yzbz')
  const alarms: Record<string, string>[] = await get('admin/acAlarmLog/getAlarmList', { planStartTimeX: last, planEndTimeX: start })
  // `realValue` already holds the spindle and its count, joined by a slash, so putting the machine
  // in front gives a key such as 7/12/9.
  const cutting = alarms.filter(({ alarmType }) => alarmType === '4').map(({ machineNo, realValue }) => `${machineNo}/${realValue}`)
  const spindles: Spindle[] = await phoneOf(createWorld({ start }), 'zldcg').get('mesmultidata/spindleException/current/list', {
    workStartTime: last,
  })
  expect(cutting.length).toBeGreaterThan(0)
  // The check goes one way: a warning needs a spindle in the list, but a spindle may be listed
  // without a warning.
  expect(spindles.map(({ machineNo, spindleNo, currentCount }) => `${machineNo}/${spindleNo}/${currentCount}`)).toEqual(
    expect.arrayContaining(cutting),
  )
})

it('warnings of warm and damp air match the alarms of the air conditioning, and those of weak twist the worst spindles', async () => {
  const world = createWorld({ start })
  const [planStartTimeX, planEndTimeX] = ['2025-06-18 10:00:00', '2025-06-18 22:00:00']
  const shift = { planStartTimeX, planEndTimeX }
  const { get } = phoneOf(world, 'ktwxg')
  // A function rather than a result, because the list is read again after the clock has moved.
  const list = (): Promise<{ alarmType: string, machineNo: string, realValue: string, alarmStartTime: string, alarmEndTime: string }[]> =>
    get('admin/acAlarmLog/getAlarmList', shift)
  const own: { machineName: string, alarmName: string, startTime: string, isRestore: number }[] = await get(
    'mesmultidata/MachineAlarm/list',
    shift,
  )
  const air = (await list()).filter(({ alarmType }) => ['1', '5'].includes(alarmType))
  // Both sides are reduced to machine, start and whether the alarm is over, then sorted, since the
  // endpoints may order them differently. An empty end time stands for an alarm that still lasts,
  // which is 0 in `isRestore`. The dot in the pattern matches both temperature and humidity.
  expect(air.map(({ machineNo, alarmStartTime, alarmEndTime }) => [machineNo, alarmStartTime, alarmEndTime ? 1 : 0].join()).sort()).toEqual(
    own
      .filter(({ alarmName }) => /^车间.度超限$/.test(alarmName))
      .map(({ machineName, startTime, isRestore }) => [machineName, startTime, isRestore].join())
      .sort(),
  )
  expect(air.length).toBeGreaterThan(0)

  // Moves to 21:20, shortly before the shift ends, so that warnings of twist have had time to
  // build up.
  world.clock.advance(7 * HOUR)
  // The first warning serves as the sample for the ranking below. The rest are counted to keep
  // such warnings rare, at most 15 in total.
  const [twist, ...others] = (await list()).filter(({ alarmType }) => alarmType === '2')
  expect(others.length).toBeLessThan(15)
  const [{ backwardDingRanks }] = await phoneOf(world, 'xszz').get('mesmultidata/worktable/XSZZ/backward/ding/rank', {
    workStartTime: planStartTimeX,
    machineNum: twist!.machineNo,
    type: 2,
  })
  // The twist is the part of `realValue` after the slash. It must appear in the ranking of that
  // machine with the same start time, whatever its place.
  expect(backwardDingRanks).toContainEqual(
    expect.objectContaining({ startTime: twist!.alarmStartTime, twistNum: Number(twist!.realValue.split('/')[1]) }),
  )
})
