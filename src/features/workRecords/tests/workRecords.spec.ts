/*
 * Tests the work record form and the home card that lists its records. The tests fill in and send
 * the form through the shared steps in `forms`, so the text and the machines expected here must
 * match what `fill` enters.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, message, onTop, tap } from '../../../../tests/touch'
import forms from './forms'

test('a refused work record keeps its text, and is shown to its writer and the leader once it is sent', async ({
  signIn,
  world,
}) => {
  const phone = await signIn('scwng')
  const card = await homeCard(phone, 'HomeDailyWorkRecord')
  await card.getByRole('button', { name: '提交今日记录' }).tap()

  const form = forms['work record']
  await form.fill(phone)
  // Saving fails until `mend` is called, so the first send is refused and the second one sends the
  // same form without filling it in again.
  const mend = world.switches.fail(form.path, '系统繁忙')
  await form.send(phone)
  await expect(phone.getByText('系统繁忙')).toBeVisible()
  await expect(onTop(phone).getByRole('textbox')).toHaveValue('协助换筒，清洁胶辊')
  mend()
  await form.send(phone)

  // `nth` counts from 0, so this skips the first row of the table.
  const newest = card.getByRole('row').nth(1)
  await expect(newest).toContainText('协助换筒，清洁胶辊')
  await expect(newest).toContainText('3、5')
  const leader = await signIn('yzbz')
  const leadersCard = await homeCard(leader, 'HomeDailyWorkRecord')
  await expect(leadersCard.getByRole('row').nth(1)).toContainText('协助换筒，清洁胶辊')
  // The row above has already appeared, so the card is drawn and the missing button isn't just
  // late.
  await expect(leadersCard.getByRole('button', { name: '提交今日记录' })).toHaveCount(0)
})

test('the machines have to be chosen again for another process', async ({ signIn }) => {
  const phone = await signIn('scwng', { at: 'mod/scwng/submitDailyWorkRecord' })
  await forms['work record'].fill(phone)
  await onTop(phone).getByRole('button', { name: '末并' }).tap()
  await answer(phone, '粗纱')
  // This needs a machine number that both processes have: the button must be there, but no longer
  // pressed.
  await expect(onTop(phone).getByRole('button', { name: '3', exact: true })).toHaveAttribute('aria-pressed', 'false')
  await tap(phone, '提交')
  await expect(phone.getByText('请选择机台')).toBeVisible()
})

test('a typed machine can be tapped away once the search is cleared', async ({ signIn }) => {
  const phone = await signIn('scwng', { at: 'mod/scwng/submitDailyWorkRecord' })
  await onTop(phone).getByRole('button', { name: '请选择' }).tap()
  await answer(phone, '细纱')
  const search = onTop(phone).getByRole('searchbox')
  const machine = onTop(phone).getByRole('button', { name: '113', exact: true })
  await search.fill('113')
  await machine.tap() // Confirms the typed machine.
  await expect(machine).toHaveAttribute('aria-pressed', 'true')
  // Clearing, typing and clearing again must not lose the confirmed machine. Its button stays
  // while the search is empty.
  await search.fill('')
  await search.fill('113')
  await search.fill('')
  await machine.tap()
  await expect(machine).toHaveCount(0)
})

test('a record written just after the work belongs to the shift of its writer, not to the next one', async ({ signIn, world }) => {
  // The clock is set before the form opens, because the form shows the shift as soon as it is
  // there.
  world.clock.set('2025-06-18 22:04:00')
  const phone = await signIn('scwng', { at: 'mod/scwng/submitDailyWorkRecord' })
  const form = forms['work record']
  const period = onTop(phone).locator('.row').filter({ hasText: '工作周期' })
  await expect(period).toContainText('06-18 早')
  await form.fill(phone)
  await form.send(phone)
  // Waits until the record is saved, since the list is requested only once below.
  await expect(message(phone)).toContainText('成功')
  const [newest] = await phoneOf(world, 'scwng').get('mesmultidata/dailyWorkRecord/SCWNG/list', { yearMonth: '2025-06' })
  // The two values differ on purpose: the record is written at 22:04, but counts for the early
  // shift.
  expect(newest).toMatchObject({ recordTimeDisplay: '06-18 22:04', shiftPeriod: '06-18 早' })
})
