import type { Page } from '@playwright/test'
import { answer, onTop } from '../../../../tests/touch'

/** Opens the tab of sub-teams and returns the card of the sub-team `name`. */
export async function openSubTeam(phone: Page, name: string) {
  await onTop(phone).getByRole('tab', { name: '小组调整' }).tap()
  return onTop(phone).locator('section').filter({ hasText: name })
}

/** The people in the sheet who aren't selected. */
export const candidates = (phone: Page) => phone.getByRole('dialog').locator('button[aria-pressed=false]')

/** Confirms that the selected people are added, and that they leave another sub-team. */
export async function addTicked(phone: Page) {
  await answer(phone, '确定')
  await phone.getByRole('dialog').filter({ hasText: '离开原来的小组' }).getByRole('button', { name: '确定' }).tap()
}
