/*
 * Plays forms that are saved at the mill before they are submitted, for the case that the save's
 * response is lost. A sample joins a form's fixtures with the request that saves it and those that
 * look it up; sendInVain uses both to bring the phone into an unknown state and out of it again.
 * The tests then submit, restart or change the form, and compare what the mill holds.
 */
import type { Page } from '@playwright/test'
import type { World } from '@mill/world'
import inspections from '../../../features/machineInspection/tests/forms'
import wearParts from '../../../features/wearParts/tests/forms'
import wipings from '../../../features/wiping/tests/forms'
import { deduct, items } from '../../../features/wiping/tests/wipings'
import { expect, test } from '../../../../tests/fixture'
import type { FormSample } from '../../../../tests/forms'
import type { PhoneOptions } from '../../../../tests/phone'
import { message, onTop, tap } from '../../../../tests/touch'

/** A form that the user can save at the mill before submitting it. */
interface Sample extends FormSample {
  /** The request that saves the form, and those that tell whether it has arrived. */
  save: string
  lookup: RegExp
}
const inspection: Sample = { ...inspections['end of an inspection'], save: 'machineInspection/XSWXG/save', lookup: /XSWXG\/detail/ }
const parts: Sample = { ...wearParts['parts of a frame'], save: 'consumption/save', lookup: /consumption\/(detail|monthList)/ }
const score: Sample = { ...wipings['score after a failed one'], save: 'saveSubmitWipingEvaluation', lookup: /wipingEvaluation(Form|Result)/ }

async function open({ user, at, fill }: Sample, world: World, signIn: (user: string, options: PhoneOptions) => Promise<Page>) {
  const phone = await signIn(user, { at: typeof at === 'string' ? at : await at(world) })
  await fill!(phone)
  return phone
}

/** Sends a form whose response is lost, while the app can't look up whether the form has arrived. */
async function sendInVain(phone: Page, { switches }: World, { save, lookup }: Sample, button: string) {
  switches.lose(save)
  switches.delay(1000, save)
  // The wait starts before the tap, as a request that is sent right away would otherwise be
  // missed.
  const sent = phone.waitForRequest(request => request.url().includes(save))
  await tap(phone, button)
  await sent
  // Lookups get through until the save has left the phone; from here on they fail, so the app
  // can't learn the outcome.
  switches.drop(lookup)
  const unknown = phone.getByText('网络中断，暂时不知道是否成功')
  await expect(unknown).toBeVisible({ timeout: 9000 })
  // With the switches cleared a lookup can succeed, and the notice has to go before the test
  // continues.
  switches.clear()
  await expect(unknown).toHaveCount(0)
}

for (const [name, form] of Object.entries({ 'an inspection': inspection, 'a frame\'s parts': parts, 'a wiping\'s score': score })) {
  test(`${name} can be submitted after a save whose response was lost`, async ({ world, signIn }) => {
    const phone = await open(form, world, signIn)
    const before = await form.held(world)
    await sendInVain(phone, world, form, '暂存')
    await form.send(phone)
    await expect(onTop(phone).getByRole('button', { name: '暂存' })).toHaveCount(0)
    // The save and the submission are two requests for one form, so the count grows by one, not by
    // two.
    expect(await form.held(world)).toBe(before + 1)
  })
}

test('a save whose response was lost before a restart leaves its form open', async ({ world, signIn }) => {
  const phone = await open(inspection, world, signIn)
  await sendInVain(phone, world, inspection, '暂存')
  await phone.reload()
  await expect(message(phone)).toHaveText('操作成功')
  await expect(message(phone)).toHaveCount(0)
  await inspection.send(phone)
  await expect(onTop(phone).getByRole('button', { name: '暂存' })).toHaveCount(0)
  expect(await inspection.held(world)).toBe(1)
})

test('a submitted score counts whatever is tapped next, and own saved values aren\'t told as a colleague\'s', async ({ world, signIn }) => {
  const phone = await open(score, world, signIn)
  const before = await score.held(world)
  await sendInVain(phone, world, score, '暂存')
  // The deduction makes the submitted score differ from the one that was saved before.
  await deduct(phone, items[0]!, '3')
  await sendInVain(phone, world, score, '提交')
  expect(await score.held(world)).toBe(before + 1)
  // The submission has reached the mill by now, so a tap on the save button has to bring the news
  // of it and leave the count as it is.
  await tap(phone, '暂存')
  await expect(message(phone)).toHaveText('评分提交成功')
  expect(await score.held(world)).toBe(before + 1)
})
