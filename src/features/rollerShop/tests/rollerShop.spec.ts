/*
 * Plays through the work of the roller shop on simulated phones: recording anomalies, regrinds and
 * dust cleanings, and finding them again on cards and lists. The steps for filling in and sending
 * come from `forms`. Some tests look at the requests instead of the screen, to see which mill or
 * date is sent. Where a test changes a reply, it installs the route after signing in and then
 * reloads, so that the app asks again and gets the changed data.
 */
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, message, onTop, tap } from '../../../../tests/touch'
import forms from './forms'

test('the foreman of the roller shop finds an anomaly that a roller worker recorded in a mill', async ({ signIn }) => {
  const form = forms['roller anomaly']
  const repairer = await signIn('pkkxg')
  await (await homeCard(repairer, 'HomeRollerAbnormal')).getByRole('button', { name: '提交今日记录' }).tap()
  await form.fill(repairer)
  await form.send(repairer)
  // Row 0 holds the headings, so the first record is row 1.
  await expect((await homeCard(repairer, 'HomeRollerAbnormal')).getByRole('row').nth(1)).toContainText('前皮辊缠花严重')

  const card = await homeCard(await signIn('pkgdz'), 'HomeRollerAbnormal')
  // The card opens with another mill, so the record appears only after its mill is chosen.
  await expect(card.getByText('前皮辊缠花严重')).toHaveCount(0)
  await card.getByRole('tab', { name: '纺二厂' }).tap()
  await expect(card.getByRole('row').nth(1)).toContainText('前皮辊缠花严重')
})

test('an anomaly is recorded for the mill whose records are shown', async ({ signIn }) => {
  const phone = await signIn('pkzzg')
  const card = await homeCard(phone, 'HomeRollerAbnormal')
  await card.getByRole('tab', { name: '纺二厂' }).tap()
  await card.getByRole('button', { name: '提交今日记录' }).tap()
  await expect(onTop(phone).locator('.row').filter({ hasText: '工厂' })).toContainText('纺二厂')
})

test('a machine is chosen by its whole number, until the mill changes', async ({ signIn }) => {
  const phone = await signIn('pkzzg', { at: 'mod/roller/submitRegrind?type=1&factoryCode=10020101' })
  const search = onTop(phone).getByRole('searchbox')
  await search.fill('114')
  // Typing the whole number is enough to choose the machine, without a tap on its button.
  await expect(onTop(phone).getByRole('button', { name: '114' })).toHaveAttribute('aria-pressed', 'true')
  await onTop(phone).locator('.row').filter({ hasText: '工厂' }).getByRole('button').tap()
  await answer(phone, '纺二厂')
  // Machine numbers belong to a mill, so a new mill has to clear both the search and the choice.
  await expect(search).toHaveValue('')
  await expect(onTop(phone).getByRole('button', { pressed: true })).toHaveCount(0)
})

test('a regrind marks its day on the board, and shows the former diameter of the rollers', async ({ signIn }) => {
  const form = forms.regrind
  const phone = await signIn('pkzzg')
  // Several sections share this name. The text picks that of the drafting rollers, the type that
  // `forms.regrind` records.
  const card = phone.locator('[data-section=HomeRollerRegrind]').filter({ hasText: '牵伸' })
  await card.getByRole('button', { name: '提交上机记录' }).tap()
  await form.fill(phone)
  await form.send(phone)
  const newest = card.getByRole('row').nth(1)
  await expect(newest).toContainText('18日')
  await newest.getByRole('button', { name: '18日' }).tap()
  const record = phone.getByRole('dialog')
  await expect(record).toContainText('3号细纱机')
  await expect(record.getByText('27.4mm', { exact: true })).toBeVisible()
  // The former diameter comes from the simulated data, so only its format is checked: a number
  // with at most one decimal.
  await expect(record).toContainText(/上次皮辊复磨后直径\s*\d+(\.\d)?mm/)
})

// The two regrinds have the same day and diameter and differ only in the machine, 3 and then 6.
// The search for an equal record must therefore compare machines, or the first regrind would pass
// for the second.
test('a regrind whose response was lost isn\'t mistaken for that of the frame before', async ({ world, signIn }) => {
  const { user, at, fill, send, path, held } = forms.regrind
  const before = await signIn(user, { at })
  await fill(before)
  await send(before)
  // The first regrind must be stored before the second is sent, or there would be nothing to
  // confuse it with.
  await expect.poll(() => held(world)).toBe(1)

  const phone = await signIn(user, { at })
  await fill(phone)
  // Replaces machine 3, which `fill` has chosen.
  await tap(phone, '6')
  world.switches.drop(path)
  await send(phone)
  await expect(message(phone)).toContainText('网络')
  // The form keeps its choice after the failure. Without `exact`, the name would also match
  // numbers that contain a 6, such as 16.
  await expect(onTop(phone).getByRole('button', { name: '6', exact: true })).toHaveAttribute('aria-pressed', 'true')
})

test('a dust cleaning is in the list of its month, with its photos', async ({ signIn }) => {
  const form = forms['dust cleaning']
  const phone = await signIn('pkgdz')
  await form.fill(phone)
  await form.send(phone)
  const card = await homeCard(phone, 'HomeDustCleaningRecord')
  await expect(card.getByRole('row').nth(1)).toContainText('18日')
  await card.getByRole('button', { name: '更多' }).tap()
  await onTop(phone).getByRole('row').nth(1).tap()
  await expect(phone.getByRole('dialog').locator('.files .tile')).toHaveCount(1)
})

test('a worker without granted mills sees the regrinds of the own mill', async ({ signIn }) => {
  const phone = await signIn('pkzzg')
  // Empties only the list of granted mills and keeps the rest of the reply. `useBoardMill` then
  // has to fall back on the mill in the session.
  await phone.route('**/currentUserFactories', async request => {
    const reply = await request.fetch()
    await request.fulfill({ response: reply, json: { ...await reply.json() as object, data: [] } })
  })
  // Waiting and reloading start together, so that a request sent early during the reload isn't
  // missed.
  const [request] = await Promise.all([phone.waitForRequest(/rollerRegrindLog\/board.*type=1/), phone.reload()])
  expect(new URL(request.url()).searchParams.get('factoryCode')).toBe('10020101')
  // The lookahead skips requests with a `limit`, so that only one for the unlimited list counts.
  const asked = phone.waitForRequest(/rollerRegrindLog\/board(?!.*limit)/)
  await phone.locator('[data-section=HomeRollerRegrind]').first().getByRole('button', { name: '更多' }).tap()
  expect(new URL((await asked).url()).searchParams.get('factoryCode')).toBe('10020101')
})

test.describe('on the first day of a year', () => {
  // With this clock, the day before lies in a former year, for which `findEqualRegrinds` throws.
  // The record has to be sent all the same, with 2025 as its year.
  test.use({ start: '2026-01-01 14:20:00' })

  test('a regrind of the day before can be recorded', async ({ signIn }) => {
    const { user, at, fill, send } = forms.regrind
    const phone = await signIn(user, { at })
    await fill(phone)
    await onTop(phone).locator('.row').filter({ hasText: '皮辊上机日期' }).getByRole('button').tap()
    await phone.getByRole('dialog').getByRole('button', { name: '12月' }).tap()
    await phone.getByRole('dialog').getByRole('button', { name: '31' }).tap()
    const sent = phone.waitForRequest(/rollerRegrindLog\/save/)
    await send(phone)
    expect((await sent).postDataJSON()).toMatchObject({ onMachineDate: '2025-12-31' })
  })
})

test('a worker without a mill of their own records an anomaly in the chosen mill', async ({ signIn }) => {
  const { user, at, fill, send } = forms['roller anomaly']
  const phone = await signIn(user)
  // The user info keeps everything but the mill, so the user's roles and rights stay as they were.
  await phone.route('**/admin/user/info', async request => {
    const reply = await request.fetch()
    const { data, ...rest } = await reply.json() as { data: object }
    await request.fulfill({ response: reply, json: { ...rest, data: { ...data, factoryCode: null } } })
  })
  await phone.reload()
  await expect(phone.locator('[data-section=HomeRollerAbnormal]')).toBeVisible()
  // Changing the hash opens the form within the running app, without loading the document again.
  await phone.evaluate(address => { location.hash = `#/${address}` }, at)
  await fill(phone)
  const sent = phone.waitForRequest(/rollerLog\/save/)
  await send(phone)
  // This is the code of the mill that `fill` chooses, so it can't stem from the user's own data.
  expect((await sent).postDataJSON()).toMatchObject({ factoryCode: '10020102' })
})
