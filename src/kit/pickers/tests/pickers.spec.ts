/*
 * Taps through the pickers of the gallery's form as a user would. Each test opens the form anew,
 * opens a sheet from a row, searches or taps in it, and closes it by confirming, cancelling or
 * going back. The result is read from the text of the row, which is its name followed directly by
 * the picked values, as in "comparem3,m12".
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/gallery'

// Tests of the pickers on the form of tests/gallery/Pickers.vue.

test.describe.configure({ mode: 'default' })

const field = (phone: Page, name: string) => phone.locator('.row', { hasText: name }).first()
const sheet = (phone: Page) => phone.getByRole('dialog')
/**
 * The name must match exactly, or "100" would also find the button of 1000.
 */
const option = (phone: Page, name: string) => sheet(phone).getByRole('button', { name, exact: true })
/**
 * `fill` replaces the whole text, so a second search doesn't append to the first.
 */
const search = (phone: Page, keyword: string) => sheet(phone).getByRole('searchbox').fill(keyword)

test('machines are selected one by one, up to the limit, and applied on confirmation', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  await field(phone, 'compare').tap()
  await search(phone, '100')
  await option(phone, '1000').tap()
  await option(phone, '100').tap()
  await search(phone, '')
  // 3 and 12 are selected from the start, so 1000 and 100 bring the selection to the limit of
  // four. `force` makes Playwright tap without waiting for the option to be enabled.
  await option(phone, '5').tap({ force: true }) // The option is shown as unavailable.
  await expect(phone.getByText('最多选择4个机台')).toBeVisible()

  await phone.touchscreen.tap(200, 60) // A tap beside the sheet doesn't close it.
  await option(phone, '取消').tap()
  await expect(field(phone, 'compare')).toHaveText('comparem3,m12')

  await field(phone, 'compare').tap()
  // Tapping the two selected machines removes them. Confirming an empty selection only shows a
  // message, and the sheet stays open for the next tap.
  await option(phone, '3').tap()
  await option(phone, '12').tap()
  await option(phone, '确定').tap()
  await expect(phone.getByText('请至少选择一个机台')).toBeVisible()
  await option(phone, '7').tap()
  await option(phone, '确定').tap()
  await expect(field(phone, 'compare')).toHaveText('comparem7')
})

test('a typed number selects its machine, and a mistyped one can be tapped away', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  await field(phone, 'compare').tap()
  await search(phone, '113')
  await search(phone, '114')
  // 113 was selected by typing and goes away with this tap, though the search now says 114. The
  // tap on 114 must not remove what typing has just selected.
  await option(phone, '113').tap()
  await option(phone, '114').tap()
  await expect(option(phone, '114')).toHaveAttribute('aria-pressed', 'true')
  await option(phone, '确定').tap()
  await expect(field(phone, 'compare')).toHaveText('comparem3,m12,m114')
})

test('a typed number counts on confirmation, though it begins others, and keeps a machine that was selected before', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  await field(phone, 'compare').tap()
  await search(phone, '7')
  await option(phone, '确定').tap()
  await expect(field(phone, 'compare')).toHaveText('comparem3,m12,m7')

  await field(phone, 'compare').tap()
  // 12 is selected already, so typing and tapping it must not remove it. The 9 typed afterwards
  // isn't added, because the tap on 90 decides instead.
  await search(phone, '12')
  await option(phone, '12').tap()
  await search(phone, '9')
  await option(phone, '90').tap()
  await option(phone, '确定').tap()
  await expect(field(phone, 'compare')).toHaveText('comparem3,m12,m7,m90')
})

test('one tap selects a machine if only one is wanted', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  await field(phone, 'machine').tap()
  // The search also finds the machine when the number is typed with its suffix.
  await search(phone, '999号')
  await option(phone, '999').tap()
  await expect(sheet(phone)).toBeHidden()
  // Opening the sheet again must bring the selected machine into view. Going back then closes the
  // sheet without changing the value.
  await field(phone, 'machine').tap()
  await expect(option(phone, '999')).toBeInViewport()
  await phone.goBack()
  await expect(field(phone, 'machine')).toHaveText('machinem999')
})

test('people are found by their initials, by letter, or by number', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  await field(phone, 'allocate').tap()
  await option(phone, '确定').tap()
  await expect(phone.getByText('请选择人员')).toBeVisible()

  await search(phone, '100400')
  await sheet(phone).getByRole('button', { name: '100400' }).tap()
  // 解 is read as Xie in family names, hence the x.
  await search(phone, 'xhy')
  await sheet(phone).getByRole('button', { name: '解海燕' }).first().tap()
  await option(phone, '确定').tap()
  // The first name is left open, since that person was picked by number. The pattern does fix the
  // order: 解海燕 was tapped last and comes last.
  await expect(field(phone, 'allocate')).toHaveText(/^allocate.+,解海燕$/)

  await field(phone, 'replace').tap()
  await sheet(phone).getByText('Z', { exact: true }).last().tap()
  await sheet(phone).getByRole('button', { name: '赵建国' }).first().tap()
  await option(phone, '确定').tap()
  await expect(field(phone, 'replace')).toHaveText('replace赵建国')
  await field(phone, 'replace').tap()
  await expect(sheet(phone).getByRole('button', { name: '赵建国', pressed: true })).toBeInViewport()
})

test('options that load after their sheet begin with the selected ones, and closing it reports a cancel', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pickers' })
  // This row collects the events of the sheets one after another, so each expected text contains
  // the earlier ones too. The "people" sheet reports here as well.
  const told = field(phone, 'options')
  await told.tap()
  await expect(option(phone, '● 700')).toBeInViewport()
  await option(phone, '放弃').tap()
  await expect(told).toHaveText('options cancel')
  await told.tap()
  await option(phone, '就这些').tap()
  await expect(told).toHaveText('options cancel confirm')

  await field(phone, 'people').tap()
  // Confirming fails with a message and adds no event. Only the cancel after it adds "close".
  await option(phone, '确定').tap()
  await expect(phone.getByText('未找到所选人员')).toBeVisible()
  await option(phone, '取消').tap()
  await expect(told).toHaveText('options cancel confirm close')
})
