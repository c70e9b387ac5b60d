import { expect, type Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { answer, onTop, tap } from '../../../../tests/touch'

export interface Row { id: string, machineNo: string, status: number, planStartDate: string, isTeamLeader: boolean, isJoined: boolean }

export const today = '2025-06-18'

/** The wipings that a user sees on the day of the tests. */
export const wipings = (world: World, username: string) =>
  phoneOf(world, username).get<Row[]>('mesmultidata/wipingTask/X/list', { workDate: today })

export const wipingOf = async (world: World, username: string, test: (row: Row) => boolean) => (await wipings(world, username)).find(test)!

/** The row of a machine in the list. */
export const rowOf = (phone: Page, machineNo: string) =>
  onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell', { name: machineNo, exact: true }) })

export const confirm = (phone: Page) => answer(phone, '确定')

export const choose = (phone: Page, process: string) => onTop(phone).getByRole('tab', { name: process }).tap()

/** Enters the points that a machine loses for one item. */
export async function deduct(phone: Page, item: string, points: string) {
  await onTop(phone).getByRole('row').filter({ hasText: item }).tap()
  const field = phone.getByRole('dialog').getByRole('textbox')
  await expect(field).toBeFocused()
  await field.fill(points)
  await answer(phone, '确定')
}

export const items = ['车头、车尾无积花', '牵伸区罗拉', '锭子、锭带盘', '钢领板', '吸棉笛管', '车底、车弄', '生头后无空锭']

/** Gives no deduction for any item of a spinning frame, except for the first one, which loses `first` points. */
export async function scoreAll(phone: Page, first = '0') {
  for (const [place, item] of items.entries()) await deduct(phone, item, place ? '0' : first)
}

export const submit = (phone: Page) => tap(phone, '提交')
