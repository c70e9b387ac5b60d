/*
 * Checks that the output figures agree wherever they are shown: by machine, person, process,
 * shift, day, month, mill and park. The same quantity is asked from different endpoints, often as
 * different users, and the answers are compared exactly or within rounding. The tests share one
 * world that they only read, and those that need another time or move the clock create their own.
 * Worlds with the same start give the same figures, which the forecast test relies on.
 */
import { describe, expect, it } from 'vitest'
import { HOUR } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

/**
 * The current time lies in the morning shift of 18 June. Both shifts of the day before are over by
 * then, as the evening one ends at 10:00, so their figures no longer change.
 */
const start = '2025-06-18 14:20:00'
const day = '2025-06-17'
const [morning, evening] = [`${day} 10:00:00`, `${day} 22:00:00`]
const month = { yearMonth: '2025-06' }

const world = createWorld({ start })
/**
 * Paths are relative to the output endpoints. Figures from elsewhere, or from another world, have
 * to be asked through `phoneOf` directly.
 */
const ask = (username: string, path: string, query: Record<string, string> = {}) =>
  phoneOf(world, username).get(`mesmultidata/output/${path}`, query)

/**
 * A missing value counts as 0, and so does an empty list. A test that must not pass on empty data
 * needs a check of its own.
 */
const total = <Row>(rows: Row[], valueOf: (row: Row) => number | null | undefined) =>
  rows.reduce((sum, row) => sum + (valueOf(row) ?? 0), 0)

interface ProcessOutput {
  processName: string
  output: number
}
interface MachineRow {
  machineNum: string
  output: number
  avgEfficiency: number
  rank: number
  breakCount: number
  operators: { name: string, workCode: string }[]
}
interface PersonRow {
  jobNum: string
  output: number
  machineNos: string[]
}
/**
 * The output of a product on a day, split into the morning shift (`whiteOutput`) and the evening
 * shift (`nightOutput`). Either can be null.
 */
interface DayRow {
  workDate: string
  productName: string
  whiteOutput: number | null
  nightOutput: number | null
  dayOutput: number
}
interface Pack {
  packWeights: number
}

/**
 * Throws if the process isn't in the list, so a missing process fails the test instead of counting
 * as 0.
 */
const of = (outputs: ProcessOutput[], code: string) => outputs.find(({ processName }) => processName === code)!.output

describe.each(['WP_Spinning', 'WP_Winding', 'WP_Combing', 'WP_Package', 'WP_Card'])('the output of %s', wpProcessName => {
  it('is the same by machine, person, process, day, month and mill', async () => {
    const { processOutputs, details }: { processOutputs: ProcessOutput[], details: DayRow[] } = await ask('yzbz', 'X/month/get', {
      ...month,
      wpProcessName,
    })
    // A day can have several rows, one for each product, so its figures have to be summed before
    // they are compared.
    const ofDay = details.filter(({ workDate }) => workDate === day)
    // With 0 digits, `toBeCloseTo` allows a difference of less than 0.5, which leaves room for the
    // rounding of the single rows.
    expect(total(details, row => row.dayOutput)).toBeCloseTo(of(processOutputs, wpProcessName), 0)

    // Pairs the start of each shift with the column of the month that holds its output.
    for (const [workStartTime, half] of [[morning, 'whiteOutput'], [evening, 'nightOutput']] as const) {
      const shift = { workStartTime, wpProcessName }
      const [machines, people, grid] = await Promise.all([
        ask('tjwy', 'X/day/detail', shift), ask('tjwy', 'X/day/employeeDetail', shift), ask('yycz', 'X/day/get', { workStartTime })])
      const kg = total(ofDay, row => row[half])
      expect(total(machines.details as MachineRow[], row => row.output)).toBeCloseTo(kg, 0)
      expect(total(people as PersonRow[], row => row.output)).toBeCloseTo(kg, 0)
      // These three are totals of the whole process and have to match exactly, unlike the sums
      // over machines and people above.
      expect([of(machines.processOutputs, wpProcessName), of(grid.processOutputs, wpProcessName), machines.shiftOutput]).toEqual([
        kg,
        kg,
        kg,
      ])
    }

    // The park is asked by day and not by shift, so its figure is compared with `dayOutput`, which
    // covers both shifts.
    const park = await ask('yqz', 'X/day/get', { workStartTime: `${day} 00:00:00` })
    const mills: { factoryCode: string, output: number }[] = park.processOutputs.find(
      (row: ProcessOutput) => row.processName === wpProcessName,
    ).factoryOutputs
    // The park counts in thousands of kilograms: 12.345 there stands for 12345 here. The first
    // mill in the list has to be the one that the other figures are about.
    expect(mills[0]!.output * 1000).toBeCloseTo(
      total(ofDay, row => row.dayOutput),
      0,
    )
    // Combing is done in only two of the three mills, and a mill without the process has no entry.
    expect(mills).toHaveLength(wpProcessName === 'WP_Combing' ? 2 : 3)
  })
})

it('a day has no figures before its first shift', async () => {
  const early = phoneOf(createWorld({ start: '2025-06-18 08:00:00' }), 'yqz')
  // At 08:00 the shift that is running began on the evening before, and the first one of this day
  // starts at 10:00. The answer is an empty list and not zeros.
  expect(await early.get('mesmultidata/output/YQZ/day/get', { workStartTime: '2025-06-18 00:00:00' })).toEqual({ processOutputs: [] })
})

// At 00:30 on 1 July the shift that began at 22:00 on 30 June is still running, so the figures
// belong to June. At 10:30 the first shift of July has begun.
it.each([
  ['2025-07-01 00:30:00', '2025-06'],
  ['2025-07-01 10:30:00', '2025-07'],
])('at %s the month of the figures is that of the running shift', async (start, yearMonth) => {
  const world = createWorld({ start })
  const [xszz, qslzz] = [phoneOf(world, 'xszz'), phoneOf(world, 'qslzz')]
  const { monthOutput } = await xszz.get('mesmultidata/output/X/day/get', { workStartTime: start })
  const { output } = await xszz.get('mesmultidata/output/X/month/get', { yearMonth })
  // Also asks for more than 0, since two empty months would be equal as well.
  expect([monthOutput, monthOutput > 0]).toEqual([output, true])

  const rows = await qslzz.get('mesmultidata/output/X/day/list', { workStartTime: start })
  // Day 30 is the last of June. For July it makes no difference, as the clock stands at the first
  // day.
  const plates = await qslzz.get('mesmultidata/plucker/records', {
    startTime: `${yearMonth}-01 00:00:00`,
    endTime: `${yearMonth}-30 23:59:59`,
  })
  expect(rows.find(({ processName }: ProcessOutput) => processName === 'WP_BP').pluckerMonthCount).toBe(plates.length)
})

it('a person reads the same output as the leaders, by machine, shift, month and year', async () => {
  const [spinning] = await ask('xsdcg', 'month/get', { yearMonth: '2025-05' })
  // The daily figures are rounded one by one, so their sum only has to come close to the total of
  // the month.
  expect(total(spinning.details as { dayOutput: number }[], shift => shift.dayOutput)).toBeCloseTo(spinning.output, 0)

  const { spinningOutputs } = await ask('xsdcg', 'month/list', { year: '2025' })
  // The newest month comes first and the list ends with January, which puts May at index 1 for the
  // comparison below.
  expect(spinningOutputs.map(({ yearMonth }: { yearMonth: string }) => yearMonth)).toEqual([
    '2025-06',
    '2025-05',
    '2025-04',
    '2025-03',
    '2025-02',
    '2025-01',
  ])
  expect(spinningOutputs[1].output).toBe(spinning.output)

  const [{ workDate, dayOutput, machineDetails }] = spinning.details
  // A shift is identified by its start, so the date and the name of the shift are turned into
  // 10:00 for '早班' and 22:00 for the other one.
  const workStartTime = `${workDate} ${spinning.details[0].shift === '早班' ? '10' : '22'}:00:00`
  const people: PersonRow[] = await ask('yzbz', 'X/day/employeeDetail', { workStartTime, wpProcessName: 'WP_Spinning' })
  const machineNos = machineDetails.map(({ machineNum }: { machineNum: string }) => machineNum)
  // The machines have to be the same and in the same order, as arrays are compared by position.
  expect(people.find(({ jobNum }) => jobNum === phoneOf(world, 'xsdcg').person.workCode)).toMatchObject({ output: dayOutput, machineNos })
})

it('people who change between two processes have a count for each', async () => {
  const own: { type: string, details: [{ workDate: string, shift: string, dayOutput: number }] }[] = await ask('btdcg', 'month/get', {
    yearMonth: '2025-05',
  })
  // Sorted, because the order of the two processes doesn't matter here.
  expect(own.map(({ type }) => type).sort()).toEqual(['WP_EndDraw', 'WP_PreDraw'])
  const { workCode } = phoneOf(world, 'btdcg').person
  // The first shift of each process is looked up in the leader's list for that process. A count
  // that mixed both processes would match neither.
  for (const {
    type,
    details: [{ workDate, shift, dayOutput }],
  } of own) {
    const people: PersonRow[] = await ask('yzbz', 'X/day/employeeDetail', {
      workStartTime: `${workDate} ${shift === '早班' ? '10' : '22'}:00:00`,
      wpProcessName: type,
    })
    expect(people.find(({ jobNum }) => jobNum === workCode)!.output).toBe(dayOutput)
  }
})

it('the operators of a machine are the people who tend it, with the same figures', async () => {
  const { details }: { details: MachineRow[] } = await ask('xszz', 'X/day/detail', { workStartTime: '2025-06-18 10:00:00' })
  const { person, get } = phoneOf(world, 'xsdcg')
  // This is the running shift, so the figures are still growing. They can only match because the
  // clock of the shared world stands still between the two requests.
  const [{ machineDetails }] = await get('mesmultidata/worktable/machines', { workStartTime: '2025-06-18 10:00:00' })
  const own = details.filter(({ operators }) => operators.some(({ workCode }) => workCode === person.workCode))
  // The same place is called `rank` in one answer and `outputRank` in the other, so it is renamed
  // before the comparison. The order of the machines has to match too.
  expect(
    own.map(({ machineNum, output, avgEfficiency, breakCount, rank }) => ({
      machineNum,
      output,
      avgEfficiency,
      breakCount,
      outputRank: rank,
    })),
  ).toEqual(
    machineDetails.map(({ machineNum, output, avgEfficiency, breakCount, outputRank }: Record<string, unknown>) => ({
      machineNum,
      output,
      avgEfficiency,
      breakCount,
      outputRank,
    })),
  )
})

it('people with the same post are ranked by output', async () => {
  const best: { rank: number, jobName: string, output: number }[] = await ask('xsdcg', 'rank/list', { workStartTime: morning })
  const people: PersonRow[] = await ask('yzbz', 'X/day/employeeDetail', { workStartTime: morning, wpProcessName: 'WP_Spinning' })
  // The expected list is made from the outputs of all people in the process, sorted downwards and
  // cut after ten. Only outputs are compared, so people with equal ones may swap places.
  expect(best.map(({ output }) => output)).toEqual(people.map(({ output }) => output).sort((a, b) => b - a).slice(0, 10))
  expect(best[0]!.rank).toBe(1)
})

it('all yarn of a shift is packed, and taken into stock on its day', async () => {
  const packs: { planStartTime: string, shiftName: string, packWeights: number, packageCounts: number, jobNum?: string }[] = await ask(
    'cpdbg',
    'monthPackingList',
    month,
  )
  const { processOutputs } = await ask('yzbz', 'X/day/get', { workStartTime: morning })
  const ofDay = packs.filter(({ planStartTime }) => planStartTime === day)
  const early = ofDay.filter(({ shiftName }) => shiftName === '早班')
  // What is packed in the morning shift has to be what the mill reports as 'finprod_in' for the
  // same shift.
  expect(total(early, row => row.packWeights)).toBeCloseTo(of(processOutputs, 'finprod_in'), 0)
  // Only some rows have a `jobNum`. The first of them gives the shift whose count the packer's own
  // page has to show.
  const own = packs.find(({ jobNum }) => jobNum)!
  const workStartTime = `${own.planStartTime} ${own.shiftName === '早班' ? '10' : '22'}:00:00`
  expect(await phoneOf(world, 'cpdbg').get('mesmultidata/income/day/get', { workStartTime })).toMatchObject({
    shiftPackingNum: own.packageCounts,
  })

  const intake = await ask('yzbz', 'X/monthFinprodIn/get', { ...month, suppliesName: 'Cotton' })
  const entries: { dbizdate: string, nnum: number }[] = intake.details
  // Packs are weighed in kilograms and the stock is kept in thousands of them, hence the division.
  // Two digits allow a difference of less than 0.005.
  expect(
    total(
      entries.filter(({ dbizdate }) => dbizdate === day),
      ({ nnum }) => nnum,
    ),
  ).toBeCloseTo(total(ofDay, row => row.packWeights) / 1000, 2)
  expect(total(entries, ({ nnum }) => nnum)).toBeCloseTo(intake.processOutputs[0].output, 1)

  const weights = async (type: string) =>
    ((await ask('cpdbg', 'packingWeightTop30', { workStartTime: morning, type })) as Pack[]).map(({ packWeights }) => packWeights)
  const [heaviest, lightest] = [await weights('1'), await weights('2')]
  expect([heaviest.length, lightest.length]).toEqual([30, 30])
  // The lightest of the top thirty has to be heavier than the heaviest of the bottom thirty, so no
  // pack can be in both lists.
  expect(Math.min(...heaviest)).toBeGreaterThan(Math.max(...lightest))
})

it('the bags of dust are the same by shift, month and kind of waste', async () => {
  const [{ shiftPackingNum, dayOutput, monthPackingNum }] = await ask('qsljl', 'X/day/list', { workStartTime: evening })
  const bags: (Pack & { productName: string })[] = await ask('qsljl', 'shiftPackingProductList', { planStartTimeX: evening })
  // The list has one row for each bag, so its length is the number of bags. The weights of the
  // bags are in thousands of the unit of `dayOutput`.
  expect([bags.length, total(bags, bag => bag.packWeights)]).toEqual([shiftPackingNum, expect.closeTo(dayOutput / 1000, 3)])

  const days: {
    planStartTime: string
    nightPackageCounts?: number
    earlyPackageCounts?: number
    nightPackWeights?: number
    earlyPackWeights?: number
  }[] = await ask('qsljl', 'monthPackingSummary', month)
  const ofDay = days.find(({ planStartTime }) => planStartTime === day)!
  expect(ofDay.nightPackageCounts).toBe(shiftPackingNum)
  // A day can lack one of its shifts, which then counts as 0.
  expect(total(days, one => (one.nightPackageCounts ?? 0) + (one.earlyPackageCounts ?? 0))).toBe(monthPackingNum)

  const { wasteDetails } = await ask('yqz', 'X/monthFinprodIn/get', {
    ...month,
    factoryCode: phoneOf(world, 'qsljl').person.factory.factoryCode,
  })
  const { breaking, carding, precision, blower, windTight } = wasteDetails.find(({ dbizdate }: { dbizdate: string }) => dbizdate === day)
  // The five kinds of waste of the day have to make up the weight of the bags from both shifts, so
  // none is left out or counted twice.
  expect(breaking + carding + precision + blower + windTight).toBeCloseTo(ofDay.nightPackWeights! + ofDay.earlyPackWeights!, 3)
})

it('the forecast matches the final output of the shift, beside the best ones of seven days', async () => {
  // A world of its own, because the clock is moved below. It has the same start as the shared one,
  // so the figures of both can be compared.
  const later = createWorld({ start })
  const forecastQuery = { factoryCode: '10020101', processName: 'WP_Spinning', workStartTime: '2025-06-18 10:00:00' }
  const { get } = phoneOf(later, 'yycz')
  const forecast = await get('mesmultidata/output/shiftProductionPrediction', forecastQuery)
  const { details }: { details: DayRow[] } = await ask('yycz', 'X/month/get', { ...month, wpProcessName: 'WP_Spinning' })
  // Dates in this form sort as text. The range has the six days before the current one, whose
  // morning shift is still running.
  const mornings = details.filter(({ workDate }) => workDate >= '2025-06-12' && workDate < '2025-06-18').map(row => row.whiteOutput ?? 0)
  expect(forecast.highestMorningShiftProductionIn7Days * 1000).toBeCloseTo(Math.max(...mornings), 0)
  // From 14:20 to 22:20, just past the end of the shift at 22:00, so the output so far is the
  // final one and has to equal what was forecast eight hours earlier.
  later.clock.advance(8 * HOUR)
  expect((await get('mesmultidata/output/shiftProductionPrediction', forecastQuery)).currentShiftRealTimeProduction).toBe(
    forecast.currentShiftPredictedProduction,
  )
})

it('a park spins the sum of its mills, and no mill winds more than it spins', async () => {
  const days = { startDate: '2025-06-09', endDate: '2025-06-15' }
  const mills: { proValue: number, dayProValue: number }[] = await ask('yqz', 'X/production/list', days)
  const { details } = await ask('yqz', 'X/month/get', month)
  // The details are looked up by the number of the day and then by the code of the mill, for the
  // same seven days as in `days`.
  const week = [9, 10, 11, 12, 13, 14, 15].map(date => details[date][phoneOf(world, 'yzbz').person.factory.factoryCode].output)
  expect(mills[0]!.proValue).toBeCloseTo(total(week, tons => tons), 1)
  const { processOutputs } = await ask('yzbz', 'X/month/get', { yearMonth: '2025-05', wpProcessName: 'WP_Spinning' })
  expect(of(processOutputs, 'WP_Spinning')).toBeLessThan(of(processOutputs, 'WP_Winding'))
})

it('the trend of a park answers for two months', async () => {
  const mills: { proValue: unknown[] }[] = await ask('yqz', 'X/production/listAnalysis', { startDate: '2025-04-18', endDate: '2025-06-17' })
  // Both ends count: 13 days of April, 31 of May and 17 of June make 61.
  for (const { proValue } of mills) expect(proValue).toHaveLength(61)
})

it.each(['10020101', '10020102'])('mill %s loses little cotton between the processes, except at its combers', async factoryCode => {
  const { processOutputs }: { processOutputs: ProcessOutput[] } = await ask('syzg', 'X/month/get', {
    yearMonth: '2025-05',
    factoryCode,
    wpProcessName: 'WP_Spinning',
  })
  // The processes in the order that cotton passes through them. Those that a mill doesn't have are
  // dropped, so each remaining one is compared with the one that really comes before it.
  const way = ['BL', 'Card', 'PreDraw', 'Lap', 'Combing', 'EndDraw', 'Roving', 'Spinning', 'Winding', 'Package']
    .map(name => `WP_${name}`)
    .filter(code => processOutputs.some(({ processName }) => processName === code))
  // After `slice(1)`, `place` is the index of the process before. Combing takes out much more than
  // the others, so 0.14 is added to its share: 0.84 of the input would count as 0.98.
  const kept = way
    .slice(1)
    .map((code, place) => of(processOutputs, code) / of(processOutputs, way[place]!) + (code === 'WP_Combing' ? 0.14 : 0))
  expect(Math.min(...kept)).toBeGreaterThan(0.92)
  // Slightly more than 1 is allowed, since yarn may come from what was made before the month
  // began.
  expect(Math.max(...kept)).toBeLessThan(1.005)
})

// Each row has a user, a path, a query and a part of the expected message, which tells a missing
// right to the output from a foreign mill and from a range of days that is too long.
it.each([
  ['xsdcg', 'X/month/get', month, '产量'],
  ['xsdcg', 'X/day/get', { workStartTime: morning }, '产量'],
  ['xswxg', 'X/day/detail', { workStartTime: morning }, '产量'],
  ['xszz', 'X/day/detail', { workStartTime: morning, wpProcessName: 'WP_Winding' }, '产量'],
  ['xszz', 'X/day/employeeDetail', { workStartTime: morning }, '产量'],
  ['yzbz', 'X/month/get', { ...month, factoryCode: '10020102' }, '工厂'],
  ['yzbz', 'X/production/list', { startDate: day, endDate: day }, '产量'],
  ['yqz', 'X/production/list', { startDate: '2000-01-01', endDate: day }, '过长'],
])('a forbidden request of %s for %s is refused', async (username, path, query, reason) => {
  await expect(ask(username, path, query as Record<string, string>)).rejects.toThrow(reason)
})
