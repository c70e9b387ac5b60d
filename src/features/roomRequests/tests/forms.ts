/*
 * Describes how to fill and send each of the three room request forms, and how to count what the
 * back end then holds. The forms share `fillReason` and `send`, and differ in their users,
 * addresses and first steps.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { answer, choosePicture, onTop, tap } from '../../../../tests/touch'
import { pickDay } from '../../leave/tests/pick'

/**
 * Asks as the user's own phone and reads `total`, not the number of rows on the page.
 */
const countRequests = (user: string, kind: string) => async (world: World) =>
  (await phoneOf(world, user).get(`hostel/${kind}/history`, { current: '1', size: '100' })).total
const send = (phone: Page) => tap(phone, '提交')
const listed = { in: '/history', fields: ['id', 'createTime'] }

/**
 * Fills the part that the forms have in common. `day` is the label of the date field, which
 * differs for each form, and the checkbox accepts the notices, without which sending is refused.
 */
async function fillReason(phone: Page, day: string) {
  await choosePicture(phone)
  await answer(phone, '完成')
  await pickDay(phone, day, '24')
  await onTop(phone).getByPlaceholder('请详细描述原因...').fill('想与同班组同事同住')
  await onTop(phone).getByRole('checkbox').tap()
}

export default {
  'check-in': {
    user: 'new',
    at: 'mod/mylife/checkIn',
    // Moving in takes one more picture than the other forms, chosen before the shared steps.
    async fill(phone) {
      await choosePicture(phone, 1)
      await answer(phone, '完成')
      await fillReason(phone, '预计入住开始日期')
    },
    send,
    path: 'hostelCheckInApplication/mobileApply',
    listed,
    held: countRequests('new', 'hostelCheckInApplication'),
  },
  'check-out': {
    user: 'xswxg',
    at: 'mod/mylife/checkOut',
    fill: phone => fillReason(phone, '预计退房日期'),
    send,
    path: 'hostelCheckOutApplication/mobileApply',
    listed,
    held: countRequests('xswxg', 'hostelCheckOutApplication'),
  },
  'room change': {
    user: 'xswxg',
    at: 'mod/mylife/changeRoom',
    async fill(phone) {
      await tap(phone, '单人住')
      await fillReason(phone, '预计换房入住日期')
    },
    send,
    path: 'hostelCheckInChange/apply',
    listed,
    held: countRequests('xswxg', 'hostelCheckInChange'),
  },
} satisfies FormSamples
