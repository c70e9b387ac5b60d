/*
 * Describes four forms as samples: who fills them in, where, with which taps, and the request that
 * each one sends. `held` counts matching records in the world, so that the counts before and after
 * sending tell whether the entry has arrived.
 */
import type { Page } from '@playwright/test'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'
import { nextChange, ownChanges, recordChange, startChange } from './changes'

const list = 'mod/HSG/rovingChange/rovingChangeList'
const section = (phone: Page) => phone.locator('[data-section=HomeRovingChangePrediction]')
const confirm = (phone: Page) => answer(phone, '确定')

/**
 * Carries the frame's number from `at` to `send` in the joining sample, so `at` must have run
 * first.
 */
let begun: string

export default {
  'start of a change': {
    user: 'xshsg',
    at: 'mod/main/home',
    async fill(phone) {
      await section(phone).getByRole('button', { name: '点开始' }).first().tap()
      await answer(phone, '5')
    },
    send: confirm,
    path: 'mesChangeyarnTask/join',
    held: async world => (await ownChanges(world)).length,
  },
  'joining a change': {
    user: 'xszz',
    async at(world) {
      const { taskId, machineNo } = await nextChange(world)
      // A change can only be joined once it has a start time, so another user starts it first.
      await startChange(world, 'xshsg', taskId)
      begun = machineNo!
      return list
    },
    async send(phone) {
      const box = onTop(phone).getByRole('searchbox')
      if (!await box.isVisible()) await tap(phone, '搜索')
      await box.fill(begun)
      // `stateBadges` shows a head count, with 人, once people have joined, which singles out a row
      // that is under way.
      await onTop(phone).getByRole('row').filter({ hasText: '人' }).getByRole('button', { name: '加入' }).tap()
      await confirm(phone)
    },
    path: 'mesChangeyarnTask/join',
    held: async world => (await ownChanges(world, 'xszz')).length,
  },
  'record of a change': {
    user: 'xshsg',
    at: 'mod/main/home',
    async fill(phone) {
      await section(phone).getByRole('button', { name: '录入换纱' }).tap()
      const dialog = phone.getByRole('dialog')
      await dialog.getByRole('searchbox').fill('17')
      await dialog.getByRole('button', { name: '17', exact: true }).tap()
      await dialog.getByRole('button', { name: '4', exact: true }).tap()
    },
    send: confirm,
    path: 'mesChangeyarnTask/saveData',
    listed: { in: 'rank/detail', fields: ['machineNo', 'joinStartTime'] },
    held: async world => (await ownChanges(world)).length,
  },
  'correction of a change': {
    user: 'xshsg',
    async at(world) {
      await recordChange(world, 'xshsg')
      return 'mod/HSG/rovingChange/rovingChangeHistory'
    },
    async fill(phone) {
      await onTop(phone).getByRole('row').filter({ hasText: '13:00' }).getByRole('button', { name: '更改' }).tap()
      await answer(phone, '8')
    },
    send: confirm,
    path: 'mesChangeyarnTask/updateTask',
    // A correction adds no record, so the count is narrowed to its result: frame 7 moves from
    // track 3 to 8, and only then matches.
    held: async world => (await ownChanges(world)).filter(({ machineNo, trackNo }) => machineNo === '7' && Number(trackNo) === 8).length,
  },
} satisfies FormSamples
