import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { colleaguesOf, personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import { ownChanges, recordChange } from '../../../features/rovingChange/tests/changes'
import { confirm, fillReplacement } from '../../../features/shiftManagement/tests/staffing'
import parts from '../../../features/wearParts/tests/forms'
import { scoreAll } from '../../../features/wiping/tests/wipings'
import { expect, test } from '../../../../tests/fixture'
import type { PhoneOptions } from '../../../../tests/phone'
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

type SignIn = (user: string, options: PhoneOptions) => Promise<Page>

async function openFilled({ user, at, prepare, period, fill }: Sample, world: World, signIn: SignIn) {
  await prepare?.(world)
  const phone = await signIn(user, { at })
  if (period) {
    await onTop(phone).getByRole('button', { name: /^\d\d-\d\d/ }).first().tap()
    await phone.getByRole('dialog').getByRole('button', { name: period }).first().tap()
  }
  await fill(phone, world)
  return phone
}

/** Sends the form and leaves its page while the request with this path is delayed. */
async function sendAndLeave({ at, send }: Sample, world: World, phone: Page, path: string | RegExp) {
  world.switches.delay(4000, path)
  await send(phone)
  await leaveWhileSending(phone)
  if (phone.url().endsWith(at)) { // Only a sheet has closed.
    await phone.waitForTimeout(400)
    await phone.goBack()
  }
  await expect(phone).not.toHaveURL(new RegExp(`${at}$`))
}

for (const [name, form] of Object.entries(forms)) {
  test(`a tap on 打开 after a failure leads back to ${name}, with its day, shift or machine`, async ({ world, signIn }) => {
    const phone = await openFilled(form, world, signIn)
    world.switches.fail(form.path, '系统繁忙')
    await sendAndLeave(form, world, phone, form.path)
    await expect(phone.getByRole('dialog').last()).toContainText('系统繁忙')
    await answer(phone, '打开')
    await form.shows(phone)
  })
}

test('a tap on 先看看 opens the page of a form again, and its sheet with the input', async ({ world, signIn }) => {
  const form = forms['the correction of a roving change']!
  const phone = await openFilled(form, world, signIn)
  const { taskId, machineNo, joinStartTime } = (await ownChanges(world)).find(({ machineNo }) => machineNo === '7')!
  await phoneOf(world, 'xshsg').post(`admin/${form.path}`, { taskId, machineNo, trackNo: '5', joinStartTime })
  await sendAndLeave(form, world, phone, /mesChangeyarnTask\/\d+/)
  await expect(phone.getByRole('dialog')).toContainText('轨道号：5')
  await answer(phone, '先看看')
  await form.shows(phone)
})
