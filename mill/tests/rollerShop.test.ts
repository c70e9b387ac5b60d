/*
 * Saves and reads the records of the roller shop, namely anomalies, regrinds and dust cleanings,
 * and checks who may do so. The three workers share one world for all the tests, so a saved record
 * stays there for those that follow. The tests therefore look at the first entries or at the
 * difference from an earlier reading, not at fixed totals. `stillClock` is imported for its effect
 * alone.
 */
import './stillClock'
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const world = createWorld({ start: '2025-06-18 14:20:00' })
const [repairer, maker, foreman] = ['pkkxg', 'pkzzg', 'pkgdz'].map(name => phoneOf(world, name)) as [Phone, Phone, Phone]
type Phone = ReturnType<typeof phoneOf>
const today = { startTime: '2025-06-18 00:00:00', endTime: '2025-06-18 23:59:59' }
const at = (name: string) => `mesmultidata/${name}`

it('the foreman of the roller shop reads all anomalies, other workers only their own', async () => {
  const record = { factoryCode: '10020102', machineId: '10020102-Spinning-007', errorText: '皮辊缠花' }
  await repairer.post(at('rollerLog/save'), record)
  const [own] = await repairer.get(at('rollerLog/list'), { ...today, limit: 4 })
  // This query names no factory, so the machine's number comes with the factory's name; the
  // foreman asks for one factory and gets the bare number.
  expect(own).toMatchObject({ machineNo: '纺二厂 7', errorText: '皮辊缠花', recordUserName: repairer.person.name })
  expect((await foreman.get(at('rollerLog/list'), { ...today, factoryCode: '10020102' }))[0]).toMatchObject({
    machineNo: '7',
    errorText: '皮辊缠花',
  })
  const others: { recordUserName: string }[] = await maker.get(at('rollerLog/list'), { ...today, workCode: repairer.person.workCode })
  // Asking with a colleague's work code must not widen the list.
  expect(others.every(({ recordUserName }) => recordUserName === maker.person.name)).toBe(true)

  await expect(foreman.post(at('rollerLog/save'), record)).rejects.toThrow('不能')
  // Each case spoils one field: a factory that doesn't fit the machine id, a machine of another
  // factory, and a blank text.
  for (const wrong of [{ factoryCode: '10030101' }, { machineId: '10020101-Spinning-007' }, { errorText: ' ' }])
    await expect(repairer.post(at('rollerLog/save'), { ...record, ...wrong })).rejects.toThrow()
})

it('a regrind appears on the board with the former diameter of the rollers', async () => {
  const query = { type: '1', factoryCode: '10020101' }
  const [{ machineNo, monthDaysMap }] = await maker.get(at('rollerRegrindLog/board'), { ...query, limit: 4 })
  // The keys are numbers of months, which `Object.values` gives in ascending order. The last entry
  // of the last month is thus the latest regrind, whose diameter the new record must name as the
  // former one.
  const months: { id: string }[][] = Object.values(monthDaysMap)
  const before = await maker.get(at(`rollerRegrindLog/${months.at(-1)!.at(-1)!.id}`))
  const regrind = {
    ...query, machineId: `10020101-Spinning-${machineNo.padStart(3, '0')}`, diameter: 27.1, onMachineDate: '2025-06-18', rollerCount: 504,
  }
  // A date after today, no diameter, half a roller and a type that isn't accepted. If one of them
  // were stored all the same, `historyCount` would grow by more than 1 below.
  for (const wrong of [{ onMachineDate: '2025-06-19' }, { diameter: 0 }, { rollerCount: 0.5 }, { type: '3' }])
    await expect(maker.post(at('rollerRegrindLog/save'), { ...regrind, ...wrong })).rejects.toThrow()
  await maker.post(at('rollerRegrindLog/save'), regrind)

  const [row] = await foreman.get(at('rollerRegrindLog/board'), { ...query, limit: 4 })
  const mark = row.monthDaysMap[6].at(-1)
  expect([row.machineNo, mark.dayStr]).toEqual([machineNo, '18日'])
  expect(await repairer.get(at(`rollerRegrindLog/${mark.id}`))).toMatchObject({
    machineName: `纺一厂 ${machineNo}号细纱机`,
    lastDiameter: before.diameter,
    diameter: 27.1,
    historyCount: before.historyCount + 1,
  })
  expect(
    (await maker.get(at('rollerRegrindLog/board'), { ...query, type: '2' })).some((other: { monthDaysMap: object }) =>
      JSON.stringify(other).includes(mark.id),
    ),
  ).toBe(false)
})

it('a dust cleaning keeps its photos and films', async () => {
  const list = () => foreman.get(at('dustCleaningRecord/list'), { yearMonth: '2025-06' })
  const before = await list()
  expect(before.length).toBeGreaterThan(2)
  await foreman.post(at('dustCleaningRecord/save'), { recordDate: '2025-06-17', attachIds: 'photo-1' })
  const own = (await list()).find(({ attachIds }: { attachIds: string }) => attachIds === 'photo-1')
  expect(await foreman.get(at(`dustCleaningRecord/${own.id}`))).toEqual(own)
  expect(await list()).toHaveLength(before.length + 1)
  for (const wrong of [{ recordDate: '2025-06-19' }, { attachIds: '' }])
    await expect(
      foreman.post(at('dustCleaningRecord/save'), { recordDate: '2025-06-17', attachIds: 'photo-1', ...wrong }),
    ).rejects.toThrow()
  // The maker may not even read these records.
  await expect(maker.get(at('dustCleaningRecord/list'), { yearMonth: '2025-06' })).rejects.toThrow()
})
