import type { Page } from '@playwright/test'
import { expect } from '../../../../tests/fixture'
import { onTop } from '../../../../tests/touch'

/** The dialog that was opened last, which is on top of the others. */
const sheet = (phone: Page) => phone.getByRole('dialog').last()
export const confirm = (phone: Page) => sheet(phone).getByRole('button', { name: '确定', exact: true }).tap()

/** Selects people in the open picker by their work numbers. */
export async function choosePeople(phone: Page, ...people: string[]) {
  const search = sheet(phone).getByPlaceholder('请搜索人员')
  for (const workCode of people) {
    await search.fill(workCode)
    await sheet(phone).locator('.person').tap()
  }
  await confirm(phone)
}

/** Replaces a person from now on, or from the given hour on. */
export async function fillReplacement(phone: Page, leaver: string, successor: string, hour?: string) {
  await onTop(phone).locator('.person').filter({ hasText: leaver }).getByRole('button', { name: '更换人员' }).tap()
  await sheet(phone).getByRole('button', { name: '请选择', exact: true }).tap()
  if (hour) await sheet(phone).locator('.van-picker-column').first().getByText(hour, { exact: true }).tap()
  await confirm(phone)
  await sheet(phone).getByText('请选择替岗人员').tap()
  await choosePeople(phone, successor)
  await expect(phone.getByRole('dialog')).toHaveCount(1)
}

/** A day in the calendar, by its number. */
export const dayOn = (phone: Page, day: string) => onTop(phone).locator('.day:not(.other)').filter({ hasText: new RegExp(`^${day}\\D*$`) })
