/*
 * Follows the replaced parts of one machine from draft to submission, through requests of two
 * phones to one simulated world. The leader's phone writes and the wiper's phone reads the month's
 * list, so a submission must show up for another user. The list read before the draft is the
 * yardstick for all later steps.
 */
import './stillClock'
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const at = (name: string, job = 'XSKCZZ') => `mesmultidata/worktable/${job}/material/consumption/${name}`
const month = { yearMonth: '2025-06' }

it('replaced parts count once they are submitted, and never as a draft', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const [leader, wiper] = [phoneOf(world, 'xskczz'), phoneOf(world, 'xskcg')]
  const workDate = '2025-06-18'
  const [machineNum] = await leader.get(at('machineList'), { workDate })
  const query = { workDate, machineNum }
  const brands = await leader.get(at('brandList'))
  const keys = [...new Set<string>(brands.map(({ materialKey }: { materialKey: string }) => materialKey))]
  // Builds one valid part for each distinct material key, from the last brand listed for it and
  // the first specification of that brand. The count follows the position, so four keys give 0,
  // 10, 20 and 30.
  const materials = await Promise.all(
    keys.map(async (materialKey, place) => {
      const brand = brands.findLast((brand: { materialKey: string }) => brand.materialKey === materialKey).brandCode
      const [{ specCode }] = await leader.get(at('specList'), { materialKey, brand })
      return { materialKey, brand, spec: specCode, replaceCount: place * 10 }
    }),
  )
  const listed = async () =>
    (await wiper.get(at('monthList', 'XSKCG'), month)).filter((row: { machineNum: string }) => row.machineNum === machineNum)
  const before = await listed()

  const draft = { ...query, status: 0, materials: [{ ...materials[0], replaceCount: null }] }
  await leader.post(at('save'), draft)
  expect((await leader.get(at('detail'), query))[0]).toMatchObject(draft.materials[0]!)
  expect(await listed()).toEqual(before)

  // `...wrong` is spread last, so each case spoils one field of a submission that is accepted
  // further down.
  for (const wrong of [
    { materials: draft.materials },
    { materials: materials.map(part => ({ ...part, replaceCount: 1.5 })) },
    { machineNum: '999' },
    { workDate: '2025-06-19' },
  ])
    await expect(leader.post(at('save'), { ...query, status: 1, materials, ...wrong })).rejects.toThrow()
  await expect(wiper.post(at('save', 'XSKCG'), { ...query, status: 1, materials })).rejects.toThrow('组长')

  await leader.post(at('save'), { ...query, status: 1, materials })
  const after = await listed()
  // Exactly four more rows than before the draft: neither the draft nor a refused attempt has left
  // one.
  expect(after.length).toBe(before.length + 4)
  expect(after.slice(0, 4).map(({ replaceCount, modified }: Record<string, unknown>) => [replaceCount, modified])).toEqual([
    [0, false],
    [10, false],
    [20, false],
    [30, false],
  ])
  await leader.post(at('save'), { ...query, status: 1, materials })
  // Sending the same parts again sets `modified`, although no count has changed.
  expect((await listed())[0]).toMatchObject({ replaceTimeText: '14:20', modified: true })
})
