/*
 * Opens three forms in Uyghur and checks that none of the choices collected contains a Chinese
 * character. Each case pairs a user and a page with the function that reads its choices. The test
 * repeats that function until it returns enough texts, then searches the last result.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { onTop } from './touch'

/** Returns the texts of all tiles, also of those that appear only after a choice. */
async function readTiles(phone: Page) {
  const tiles = onTop(phone).locator('[aria-pressed]')
  await expect(tiles.first()).toBeVisible()
  const texts = new Set<string>()
  // The count is read again before each step, so the loop also reaches tiles that an earlier click
  // added.
  for (let place = 0; place < await tiles.count(); place++) {
    await tiles.nth(place).dispatchEvent('click')
    // The set keeps texts that a later click removes, and holds repeated ones once.
    for (const text of await tiles.allInnerTexts()) texts.add(text)
  }
  return [...texts]
}

/** Returns the texts of the picker in the first row. */
async function readFirstPicker(phone: Page) {
  await onTop(phone).locator('.row').first().getByRole('button').tap()
  const options = phone.getByRole('dialog').locator('[aria-pressed]')
  await expect(options.first()).toBeVisible()
  return options.allInnerTexts()
}

for (const [what, user, at, read] of [
  ['asks for sick leave', 'xsdcg', 'mod/leave/leaveApplication', readFirstPicker],
  ['corrects a missed punch', 'xskcg', 'mod/checkin/checkinApplication', readTiles],
  ['reports a broken lamp', 'xswxg', 'mod/mylife/repair?aliasName=101&roomCode=A', readTiles],
] as const)
  test(`a reader of Uyghur ${what} without a Chinese word to choose from`, async ({ signIn }) => {
    const phone = await signIn(user, { at, locale: 'ug-CN' })
    let choices: string[] = []
    // More than five texts are required because an empty list would pass the check below.
    await expect.poll(async () => (choices = await read(phone)).length, 'some lists load only after a choice').toBeGreaterThan(5)
    expect(choices.filter(text => /\p{Script=Han}/u.test(text))).toEqual([])
  })
