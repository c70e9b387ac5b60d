/*
 * Fills in forms of several features, sends them and leaves their pages before the response, then
 * checks that the app's dialog leads back to the same form with its input. A sample in the table
 * describes how to reach, fill, send and recognise a form; openFilled and sendAndLeave carry out
 * the steps. The tests made from the table let the request fail. Two further tests cover a record
 * that was changed in the meantime and a response that was lost.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { colleaguesOf, personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import { firstLeft } from '../../../features/roomInspections/tests/samples'
import { ownChanges, recordChange } from '../../../features/rovingChange/tests/changes'
import roving from '../../../features/rovingChange/tests/forms'
import { confirm, fillReplacement } from '../../../features/shiftManagement/tests/staffing'
import parts from '../../../features/wearParts/tests/forms'
import { scoreAll } from '../../../features/wiping/tests/wipings'
import { expect, test } from '../../../../tests/fixture'
import type { PhoneOptions } from '../../../../tests/phone'
import { answer, leaveWhileSending, onTop, tap } from '../../../../tests/touch'

interface Sample {
  user: string
  at: string | ((world: World) => string)
  prepare?: (world: World) => unknown
  /** The day or shift to choose on the page before the form is filled in. */
  period?: RegExp
  fill: (phone: Page, world: World) => Promise<unknown>
  send: (phone: Page) => Promise<unknown>
  path: string | RegExp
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
      // The successor is looked up among the colleagues in the world, while the one who leaves is
      // whoever the page names first; fillReplacement needs both.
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
      // The clock is set after the change is recorded and before the sign-in, so the app starts
      // late in the evening of 06-18, the day that the period picks.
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
      // Tapping the second tile lets the check below tell whether the choice came back: index 1
      // must be pressed again, beside the value 10.
      await onTop(phone).locator('.tile').nth(1).tap()
      await parts['parts of a frame'].fill(phone)
    },
    shows: async phone => {
      await expect(onTop(phone).getByRole('textbox').first()).toHaveValue('10')
      await expect(onTop(phone).locator('.tile').nth(1)).toHaveAttribute('aria-pressed', 'true')
    },
  },
  'the new day of a wiping': {
    user: 'xsgdz',
    at: 'mod/wiping/wipingPlan',
    async fill(phone) {
      // The month is switched away from June so that its return can be checked: the button must
      // read July again, not the month with which the page opened.
      await onTop(phone).getByRole('button', { name: '2025年6月' }).tap()
      await answer(phone, '2025年7月')
      await onTop(phone).locator('.day').getByRole('button', { name: '20', exact: true }).first().tap()
      await phone.getByText('请选择', { exact: true }).tap()
      await answer(phone, '25')
    },
    send: confirm,
    path: '/change/',
    async shows(phone) {
      await expect(phone.getByRole('dialog')).toContainText('06-25')
      await expect(onTop(phone).getByRole('button', { name: '2025年7月' })).toBeVisible()
    },
  },
  'the sheet of a machine far down in the list': {
    user: 'tjwy',
    at: 'mod/productionCorrection/mainPage',
    async fill(phone) {
      const outputs = onTop(phone).getByPlaceholder('kg')
      // The list grows as its end is scrolled into view. The block repeats until more than 24
      // fields exist, because nth(24) counts from 0 and means the 25th.
      await expect(async () => {
        await outputs.last().scrollIntoViewIfNeeded()
        expect(await outputs.count()).toBeGreaterThan(24)
      }).toPass()
      await outputs.nth(24).fill('118.5')
    },
    send: phone => onTop(phone).getByRole('button', { name: '同步更新' }).nth(24).tap(),
    path: /productionIssue\/\d/,
    async shows(phone) {
      // The field was the 25th when it was filled in; after the return it is expected first and
      // within view, without any scrolling by the test.
      await expect(onTop(phone).getByPlaceholder('kg').first()).toHaveValue('118.5')
      await expect(onTop(phone).getByPlaceholder('kg').first()).toBeInViewport()
    },
  },
  'the second room of a plan': {
    user: 'hqgly_inspect',
    at: world => `mod/HQGLY/inspection/inspectionCreate?${new URLSearchParams(firstLeft(world))}`,
    async fill(phone) {
      for (const room of ['510', '511']) {
        await expect(onTop(phone).getByText(`1号楼${room}`)).toBeInViewport()
        await onTop(phone).getByPlaceholder('请输入').last().fill('卫生整洁')
        await onTop(phone).getByPlaceholder('0-100').fill('75')
        // Confirming room 510 moves on to 511. The second room is filled in but not confirmed, so
        // the form that has to come back after the sending is that of 511.
        if (room === '510') await tap(phone, '确定并检查下一个')
      }
    },
    send: phone => tap(phone, '提交'),
    path: /hostelInspectApp$/,
    async shows(phone) {
      await expect(onTop(phone).getByText('1号楼511')).toBeVisible()
      await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('75')
    },
  },
}

type SignIn = (user: string, options: PhoneOptions) => Promise<Page>

async function openFilled({ user, at, prepare, period, fill }: Sample, world: World, signIn: SignIn) {
  // The world is prepared before the sign-in, so the app already finds the recorded data when it
  // opens the page.
  await prepare?.(world)
  const phone = await signIn(user, { at: typeof at === 'string' ? at : at(world) })
  if (period) {
    await onTop(phone).getByRole('button', { name: /^\d\d-\d\d/ }).first().tap()
    await phone.getByRole('dialog').getByRole('button', { name: period }).first().tap()
  }
  await fill(phone, world)
  return phone
}

/** Sends the form and leaves its page while the request with this path is delayed. */
async function sendAndLeave({ send }: Sample, world: World, phone: Page, path: string | RegExp) {
  const address = phone.url()
  // The delay has to be set before the form is sent, or the response could come before the page is
  // left.
  world.switches.delay(4000, path)
  await send(phone)
  await leaveWhileSending(phone)
  if (phone.url() === address) { // Only a sheet has closed.
    await phone.waitForTimeout(400)
    await phone.goBack()
  }
  await expect(phone).not.toHaveURL(address)
}

for (const [name, form] of Object.entries(forms)) {
  test(`a tap on 打开 after a failure leads back to ${name}, with its day, shift, machine or room`, async ({ world, signIn }) => {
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
  // The same change is updated over a second connection, with track 5, after the phone has filled
  // in its form. The dialog then has to show that value, while the form still holds the 8.
  await phoneOf(world, 'xshsg').post(`admin/${form.path}`, { taskId, machineNo, trackNo: '5', joinStartTime })
  // The request that updates the change isn't delayed here: the pattern wants digits after the
  // slash, and 'updateTask' has none.
  await sendAndLeave(form, world, phone, /mesChangeyarnTask\/\d+/)
  await expect(phone.getByRole('dialog')).toContainText('轨道号：5')
  await answer(phone, '先看看')
  await form.shows(phone)
})

test('the late result of a form in a sheet of the home names the form, not the home', async ({ world, signIn }) => {
  const { user, at, fill, send, path } = roving['record of a change']
  const phone = await signIn(user, { at })
  await fill(phone)
  world.switches.delay(1000, path)
  world.switches.lose(path)
  world.switches.drop('rank/detail')
  await send(phone)
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toHaveText(/^录入换纱\s*网络中断/)
  // The switches are cleared while the phone is offline, so a lookup after the reconnection gets
  // an answer.
  await phone.context().setOffline(true)
  world.switches.clear()
  await phone.context().setOffline(false)
  // The earlier notice contains 成功 too, so the pattern forbids 网 before that word; otherwise the
  // text about the broken network would already match.
  await expect(phone.getByRole('dialog')).toHaveText(/^录入换纱\s*[^网]*成功/)
})
