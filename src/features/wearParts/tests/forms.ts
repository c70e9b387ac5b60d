/*
 * Describes two ways of sending the same form, as a draft and as a submission, for tests that need
 * to fill it in, send it and see what the mill holds. Both share the steps for filling it in and
 * differ in the button and in where the result is looked up.
 */
import { expect, type Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'

const at = 'mod/KCDZ/materialConsumption/fillMaterialConsumption'
const consumption = 'mesmultidata/worktable/XSKCZZ/material/consumption'

/** Fills in the parts for the first spinning frame of the day, which is selected when the form opens. */
async function fill(phone: Page) {
  const rows = onTop(phone).locator('.fields')
  // One row for each kind of part. They get the counts 10, 11, 12 and 13, and the 13 of the last
  // row is what the lookups below search for.
  for (let row = 0; row < 4; row++) {
    await rows.nth(row).getByRole('button', { name: '选择品牌' }).tap()
    await answer(phone, '昌河')
    await rows.nth(row).getByRole('button', { name: '选择规格型号' }).tap()
    await phone.getByRole('dialog').locator('.tile').first().tap()
    await rows.nth(row).getByRole('textbox').fill(String(10 + row))
  }
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}

const asked = { workDate: '2025-06-18' }
/**
 * Looks through the details of all frames of the day, where drafts can be found too.
 */
async function countFilledFrames(world: World) {
  const leader = phoneOf(world, 'xskczz')
  const frames: string[] = await leader.get(`${consumption}/machineList`, asked)
  const all = await Promise.all(frames.map(machineNum => leader.get(`${consumption}/detail`, { ...asked, machineNum })))
  return all.filter(parts => parts.some(({ replaceCount }: { replaceCount: number }) => replaceCount === 13)).length
}

export default {
  'draft of parts': { user: 'xskczz', at, fill, send: phone => tap(phone, '暂存'), path: 'consumption/save', held: countFilledFrames },
  'parts of a frame': {
    user: 'xskczz',
    at,
    fill,
    send: phone => tap(phone, '提交'),
    path: 'consumption/save',
    // Uses the list of the month, which holds submitted parts but no drafts. Count and time
    // together single out this submission.
    held: async world => (await phoneOf(world, 'xskczz').get(`${consumption}/monthList`, { yearMonth: '2025-06' }))
      .filter(({ replaceCount, replaceTimeText }: Record<string, unknown>) => replaceCount === 13 && replaceTimeText === '14:20').length,
  },
} satisfies FormSamples
