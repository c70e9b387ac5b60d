/*
 * Files a work record from one phone and reads it in the month's list on another, both in the same
 * simulated world. The list before the request is compared with the lists after it, to show what
 * an accepted record adds and that refused ones add nothing.
 */
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const at = (name: string) => `mesmultidata/dailyWorkRecord/${name}`
const month = { yearMonth: '2025-06' }
const record = {
  workProcedureId: '21A9371F-2678-D569-7541-3A0C03874DD7',
  machineNos: ['3', '4'],
  description: '协助接头',
  planStartTimeX: '2025-06-18 10:00:00',
}

it('an all-round worker files a work record, and the leader of the mill finds it at the top', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const [writer, leader] = [phoneOf(world, 'scwng'), phoneOf(world, 'yzbz')]
  const before: unknown[] = await leader.get(at('YZBZ/list'), month)
  expect(before.length).toBeGreaterThan(4)
  await writer.post(at('save'), record)
  const after = await leader.get(at('YZBZ/list'), month)
  // The new record goes on top, and the older ones keep their order and content.
  expect(after.slice(1)).toEqual(before)
  expect(after[0]).toMatchObject({
    machineNos: '3、4',
    description: '协助接头',
    shiftPeriod: '06-18 早',
    recorderName: writer.person.name,
    recordTimeDisplay: '06-18 14:20',
  })

  await expect(leader.post(at('save'), record)).rejects.toThrow('万能工')
  // Each case replaces one field of the record accepted above. A description of a single space
  // counts as missing.
  for (const missing of [
    { machineNos: ['200'] },
    { machineNos: [] },
    { description: ' ' },
    { workProcedureId: '' },
    { planStartTimeX: '2025-06-19 10:00:00' },
  ])
    await expect(writer.post(at('save'), { ...record, ...missing })).rejects.toThrow()
  expect(await leader.get(at('YZBZ/list'), month)).toHaveLength(after.length)
})
