import type { Page } from '@playwright/test'
import { onTop } from '../../../../tests/touch'

/** The card of a sub-team on the page of who leads it. */
export async function openSubTeam(phone: Page, name: string) {
  await onTop(phone).getByRole('tab', { name: '小组调整' }).tap()
  return onTop(phone).locator('section').filter({ hasText: name })
}

/** Those who stand in the sheet, and aren't ticked. */
export const candidates = (phone: Page) => phone.getByRole('dialog').locator('button[aria-pressed=false]')
