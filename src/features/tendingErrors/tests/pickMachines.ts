import { expect, type Page } from '@playwright/test'
import { answer, tap } from '../../../../tests/touch'

/** The machines that are assigned to the worker `xsdcg`. */
export const ownMachines = ['1', '2', '3', '4', '5', '6', '7', '8']

export async function pickMachines(phone: Page, ...numbers: string[]) {
  await tap(phone, '选择机台')
  for (const number of numbers) await answer(phone, number)
  await answer(phone, '确定')
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}
