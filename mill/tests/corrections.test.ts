/*
 * Checks that a clerk's correction of a production sheet reaches every figure derived from it. The
 * tests take a sheet from the list, post another output or yarn for it, and compare what was read
 * before and after: totals by machine, person and yarn, the stored work itself, or the defects
 * found by winding. They expect that each sheet offers at least one yarn besides its own. The
 * order matters, since a sheet can be handled only once and the old figures must be read first.
 */
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import { machines } from '../world/machines/machines'
import { correctWork, workOf } from '../world/output/work'
import { yarnAt } from '../world/output/yarns'
import { shiftNamed } from '../world/shifts/shifts'
import './stillClock'

interface Day { workDate: string, productName: string, nightOutput: number | null }

it('a corrected output is the same by machine, process, person and yarn', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const clerk = phoneOf(world, 'tjwy')
  // The night shift that starts at 22:00 on 17 June belongs to that work date, which is why the
  // monthly rows are filtered by 2025-06-17 and read from nightOutput.
  const shift = { workStartTime: '2025-06-17 22:00:00', wpProcessName: 'WP_Spinning' }
  const read = async () => {
    const [machines, people, month] = await Promise.all([
      clerk.get('mesmultidata/output/X/day/detail', shift),
      clerk.get<{ output: number }[]>('mesmultidata/output/X/day/employeeDetail', shift),
      clerk.get<{ details: Day[] }>('mesmultidata/output/X/month/get', { yearMonth: '2025-06', wpProcessName: 'WP_Spinning' }),
    ])
    // Each field is the same output seen another way, so a correction must move all of them by the
    // same amount.
    return {
      machine: (number: string) => machines.details.find(({ machineNum }: { machineNum: string }) => machineNum === number).output,
      kg: machines.shiftOutput,
      byPeople: people.reduce((sum, { output }) => sum + output, 0),
      yarns: month.details
        .filter(({ workDate }) => workDate === '2025-06-17')
        .map(({ productName, nightOutput }) => [productName, nightOutput] as const),
    }
  }
  const before = await read()
  // The first sheet must be about a spinning machine in the shift above, or the figures read here
  // wouldn't show its correction.
  const { records: [sheet] } = await clerk.get('mesmultidata/productionIssue/page')
  const yarn = sheet.productNames.find((name: string) => name !== sheet.productName)
  const correct = () => clerk.post(`mesmultidata/productionIssue/${sheet.id}`, { outputAdjust: 118.5, productAdjust: yarn, skipReentry: 0 })
  await correct()
  await expect(correct()).rejects.toThrow('已处理')

  const after = await read()
  const more = 118.5 - sheet.output
  expect(after.machine(sheet.machineNo)).toBe(118.5)
  // The shift may be off by less than 0.05, but the sum over people by up to 0.5, which leaves
  // room for rounding each person's share.
  expect(after.kg - before.kg).toBeCloseTo(more, 1)
  expect(after.byPeople - before.byPeople).toBeCloseTo(more, 0)
  // The yarn's whole night output is exactly the corrected amount, so no other machine may have
  // made that yarn in the shift.
  expect(new Map(after.yarns).get(yarn)).toBe(118.5)
  expect(after.yarns.reduce((sum, [, kg]) => sum + (kg ?? 0), 0)).toBeCloseTo(after.kg, 0)
})

it('an approved output stays when the clerk corrects only the yarn', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const clerk = phoneOf(world, 'tjwy')
  const { records: [sheet] } = await clerk.get('mesmultidata/productionIssue/page')
  // A machine number alone isn't enough: factory and process must match too.
  const machine = machines(world).find(({ factory, process, machineNo }) =>
    factory === clerk.person.factory && process.code === sheet.processName && machineNo === sheet.machineNo)!
  const shift = shiftNamed(world, sheet.workDate, sheet.shiftName)
  // Sets the output directly in the world, without handling the sheet, so the clerk's request
  // below is still accepted.
  correctWork(world, machine, shift, { kg: 321 })
  const productAdjust = sheet.productNames.find((name: string) => name !== sheet.productName)
  await clerk.post(`mesmultidata/productionIssue/${sheet.id}`, { productAdjust, skipReentry: 0 })
  // The request names no outputAdjust, so the 321 kg must survive while the yarn changes.
  expect([workOf(world, machine, shift).kg, yarnAt(world, machine, shift).name]).toEqual([321, productAdjust])
})

it('a winding machine with a correction to finer yarn has wound more metres and found more defects', async () => {
  const clerk = phoneOf(createWorld({ start: '2025-06-18 14:20:00' }), 'tjwy')
  const { records } = await clerk.get('mesmultidata/productionIssue/page', { size: 500 })
  const { id, workDate, shiftName, machineNo, productName, productNames } = records.find(
    ({ processName }: { processName: string }) => processName === 'WP_Winding',
  )
  const countDefects = async () => {
    // The early shift starts at 10:00, the other one at 22:00 of the same work date.
    const items: { abs: number }[] = await clerk.get('mesmultidata/quality/TJWY/qualityMachineNoDetails',
      { workStartTime: `${workDate} ${shiftName === '早班' ? '10' : '22'}:00:00`, machineNo, type: 1 })
    return items.reduce((sum, { abs }) => sum + abs, 0)
  }
  const before = await countDefects()
  const yarn = productNames.find((name: string) => name !== productName)
  await clerk.post(`mesmultidata/productionIssue/${id}`, { productAdjust: yarn, skipReentry: 0 })
  // Skips three characters and reads the digits that follow: if the rest is '40S', the count is
  // 40.
  const countOf = (name: string) => parseInt(name.slice(3))
  // For the same weight, length grows with the count, and defects grow with length: going from 40
  // to 60 must give 1.5 times as many. The ratio may be off by less than 0.005.
  expect(await countDefects() / before).toBeCloseTo(countOf(yarn) / countOf(productName), 2)
})
