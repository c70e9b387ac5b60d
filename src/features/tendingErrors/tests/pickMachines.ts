import { expect, type Page } from '@playwright/test'
import { answer, tap } from '../../../../tests/touch'

export async function pickMachines(phone: Page, ...numbers: string[]) {
  await tap(phone, '选择机台')
  for (const number of numbers) await answer(phone, number)
  await answer(phone, '确定')
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}
