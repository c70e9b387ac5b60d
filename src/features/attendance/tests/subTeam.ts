import type { Page } from '@playwright/test'
import { answer, onTop } from '../../../../tests/touch'

/** The card of a sub-team on the page of who leads it. */
export async function openSubTeam(phone: Page, name: string) {
  await onTop(phone).getByRole('tab', { name: '小组调整' }).tap()
  return onTop(phone).locator('section').filter({ hasText: name })
}

/** Those who stand in the sheet, and aren't ticked. */
export const candidates = (phone: Page) => phone.getByRole('dialog').locator('button[aria-pressed=false]')

/** Adds the people who are ticked. They leave another sub-team, which the phone asks about. */
export async function addTicked(phone: Page) {
  await answer(phone, '确定')
  await phone.getByRole('dialog').filter({ hasText: '离开原来的小组' }).getByRole('button', { name: '确定' }).tap()
}
