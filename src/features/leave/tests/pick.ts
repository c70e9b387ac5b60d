import type { Page } from '@playwright/test'
import { onTop } from '../../../../tests/touch'

/** Picks a day in the calendar of a field. The day has to be in the month that the calendar shows first. */
export async function pickDay(phone: Page, label: string, day: string) {
  await onTop(phone).locator('.row').filter({ hasText: label }).getByRole('button').first().tap()
  await phone.getByRole('dialog').getByRole('button', { name: day, exact: true }).tap()
}

export async function pickType(phone: Page, type: string) {
  await onTop(phone).locator('.row').filter({ hasText: '请假类型' }).getByRole('button').tap()
  await phone.getByRole('dialog').getByRole('button', { name: type, exact: true }).tap()
}
