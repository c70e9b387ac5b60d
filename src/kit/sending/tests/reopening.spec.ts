import type { Page } from '@playwright/test'
import { colleaguesOf, personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import { recordChange } from '../../../features/rovingChange/tests/changes'
import { confirm, fillReplacement } from '../../../features/shiftManagement/tests/staffing'
import parts from '../../../features/wearParts/tests/forms'
import { scoreAll } from '../../../features/wiping/tests/wipings'
import { expect, test } from '../../../../tests/fixture'
import { answer, leaveWhileSending, onTop, tap } from '../../../../tests/touch'

interface Sample {
  user: string
  at: string
  prepare?: (world: World) => unknown
  /** The day or shift to choose on the page before the form is filled in. */
  period?: RegExp
  fill: (phone: Page, world: World) => Promise<unknown>
  send: (phone: Page) => Promise<unknown>
  path: string
  /** Checks that the filled form is shown. */
  shows: (phone: Page) => Promise<unknown>
}

const total = (phone: Page) => onTop(phone).getByText('总扣分', { exact: true }).locator('+ *')

const forms: Record<string, Sample> = {
  'a score': {
    user: 'xscoach',
    at: 'mod/YZBZ/wiping/wipingCheckEvaluation',
    period: /06-16/,
    fill: phone => scoreAll(phone, '3'),
    send: phone => tap(phone, '提交'),
    path: 'saveSubmitWipingEvaluation',
    async shows(phone) {
      await expect(total(phone)).toHaveText('3')
      await expect(onTop(phone).getByText('06-16', { exact: true })).toBeVisible()
    },
  },
  'a replacement': {
    user: 'zlzz',
    at: 'mod/YZBZ/shiftManagement/shiftManagement',
    period: /^17$/,
    async fill(phone, world) {
      const [successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!)
      await onTop(phone).getByRole('button', { name: '人员替换' }).tap()
      const leaver = await onTop(phone).locator('.person').getByRole('heading').first().textContent()
      await fillReplacement(phone, leaver!.trim(), successor!.workCode)
    },
    send: confirm,
    path: 'addMachineAllocationSwap',
    shows: phone => expect(phone.getByRole('dialog')).toContainText('06-17'), // The time at which the replacement begins.
  },
  'the correction of a roving change': {
    user: 'xshsg',
    at: 'mod/HSG/rovingChange/rovingChangeHistory',
    async prepare(world) {
      await recordChange(world, 'xshsg')
      world.clock.set('2025-06-18 22:30:00')
    },
    period: /06-18.*早/,
    async fill(phone) {
      await onTop(phone).getByRole('row').filter({ hasText: '13:00' }).getByRole('button', { name: '更改' }).tap()
      await answer(phone, '8')
    },
    send: confirm,
    path: 'mesChangeyarnTask/updateTask',
    shows: phone => expect(phone.getByRole('dialog').getByRole('button', { name: '8', exact: true })).toHaveAttribute('aria-pressed', 'true'),
  },
  'the parts of a frame': {
    ...parts['parts of a frame'],
    async fill(phone) {
      await onTop(phone).locator('.tile').nth(1).tap()
      await parts['parts of a frame'].fill(phone)
    },
    shows: async phone => {
      await expect(onTop(phone).getByRole('textbox').first()).toHaveValue('10')
      await expect(onTop(phone).locator('.tile').nth(1)).toHaveAttribute('aria-pressed', 'true')
    },
  },
}

for (const [name, { user, at, prepare, period, fill, send, path, shows }] of Object.entries(forms)) {
  test(`a tap on 打开 after a failure leads back to ${name}, with its day, shift or machine`, async ({ world, signIn }) => {
    await prepare?.(world)
    const phone = await signIn(user, { at })
    if (period) {
      await onTop(phone).getByRole('button', { name: /^\d\d-\d\d/ }).first().tap()
      await phone.getByRole('dialog').getByRole('button', { name: period }).first().tap()
    }
    await fill(phone, world)
    world.switches.delay(4000, path)
    world.switches.fail(path, '系统繁忙')
    await send(phone)
    await leaveWhileSending(phone)
    if (phone.url().endsWith(at)) { // Only a sheet has closed.
      await phone.waitForTimeout(400)
      await phone.goBack()
    }
    await expect(phone).not.toHaveURL(new RegExp(`${at}$`))
    await expect(phone.getByRole('dialog').last()).toContainText('系统繁忙')
    await answer(phone, '打开')
    await shows(phone)
  })
}
