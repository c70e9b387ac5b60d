/*
 * Plays two people reading shift calendars on a phone: a worker who pages through the months on
 * the home card, and a leader who compares two groups and then goes on to the management page.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, message, onTop, tap } from '../../../../tests/touch'
import { dayOn } from './staffing'

const month = (phone: Page, name: string) => onTop(phone).locator('.home-card').getByText(name, { exact: true })

test('several taps on the arrow of a calendar move it once, and it tells where it ends', async ({ signIn }) => {
  const phone = await signIn('dqwxg')
  const back = (await homeCard(phone, 'HomeSchedule/DQWXG')).locator('.step').first()
  for (let taps = 0; taps < 3; taps++) await back.tap()
  await expect(month(phone, '2025年5月')).toBeVisible()
  await month(phone, '2025年5月').tap()
  // This is the earliest month allowed, 12 months before June 2025, so the next step back must be
  // refused.
  await answer(phone, '2024年6月')
  await expect(phone.getByRole('dialog')).toHaveCount(0)
  await back.tap({ force: true }) // The button only looks disabled: a tap on it still shows a message. `force` lets the test tap it.
  await expect(message(phone)).toHaveText('最多只能查看过去12个月的排班')
})

test('a leader reads the month of each group, the one on duty first', async ({ world, signIn }) => {
  // Eight hours later group 乙 is on duty with the late shift of the 18th (晚), so its tab is chosen
  // although the heading names group 甲.
  world.clock.advance(8 * 3_600_000)
  const phone = await signIn('yzbz')
  await expect(onTop(phone).getByRole('tab', { name: '乙班' })).toHaveAttribute('aria-selected', 'true')
  await expect(onTop(phone).getByRole('heading', { name: '班组排班 (甲)' })).toBeVisible()
  await expect(dayOn(phone, '18')).toHaveText('18晚')
  await onTop(phone).getByRole('tab', { name: '甲班' }).tap()
  await expect(dayOn(phone, '18')).toHaveText('18早')
  await tap(phone, '调班管理')
  await expect(onTop(phone).getByRole('tab', { name: '机台绑定/换人' })).toBeVisible()
})
