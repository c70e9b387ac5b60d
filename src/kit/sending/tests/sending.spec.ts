/*
 * Follows a fault report from the filled form to its outcome: when the response is lost, late or a
 * refusal, when the app restarts or goes offline, and when the writer leaves the form, signs out
 * or returns. The world's switches act on the report's request and on the query that looks for it,
 * and the number of reports at the mill shows whether one arrived, and just once. Some tests look
 * at neighbouring matters: scroll places, a link opened over the form, a wiping score and stored
 * drafts.
 */
import type { Page } from '@playwright/test'
import { HOUR } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import forms from '../../../features/faultReport/tests/forms'
import { openLogin } from '../../../features/account/tests/loginForm'
import { scoreAll } from '../../../features/wiping/tests/wipings'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, leaveWhileSending, message, onTop, setVisibility, tap } from '../../../../tests/touch'

const { fill, send, path, held } = forms['fault report']
const description = (phone: Page) => onTop(phone).getByPlaceholder('请详细描述故障情况...')
const photos = (phone: Page) => onTop(phone).getByRole('button', { name: 'screen.png' })
const bringBack = (phone: Page) => onTop(phone).getByRole('button', { name: '找回上次没提交的内容' })

async function openForm(phone: Page) {
  await tap(phone, '维修上报')
  await expect(onTop(phone).getByRole('button', { name: '3', exact: true })).toBeVisible()
}

/** Sends a report whose response is lost, while the app can't look up whether the report has arrived. */
async function sendInVain(phone: Page, { switches }: World) {
  await openForm(phone)
  await fill(phone)
  // The report does reach the mill, and its response alone is lost; the dropped page query keeps
  // the app from finding that out. Callers clear the switches once the lookup may succeed.
  switches.lose(path)
  switches.drop('mesMaintenanceTask/page')
  await send(phone)
  await expect(message(phone)).toHaveText('网络中断，暂时不知道是否成功', { timeout: 7000 })
}

/** Restarts the app, as after the phone has ended it. */
async function startAnew(phone: Page) {
  // replaceState fires no hashchange event, so the running app isn't led home by it. The reload
  // then starts at the home, not in the form.
  await phone.evaluate(() => history.replaceState(null, '', '#/'))
  await phone.reload()
}

for (const isChanged of [false, true]) {
  test(`a report whose response was lost before a restart is found at the mill${isChanged ? ', also once it was changed' : ''}`, async ({
    world,
    signIn,
  }) => {
    const phone = await signIn('xsdcg')
    await sendInVain(phone, world)
    await expect(onTop(phone).getByText('还不知道是否提交成功，联网后自动确认')).toBeVisible()
    // The change comes after the sending, so the mill holds the text from before it. The user then
    // has to be told that the later change wasn't submitted.
    if (isChanged) await description(phone).fill('车头冒烟！')

    await startAnew(phone)
    world.switches.clear()
    await answer(phone, '打开')
    if (isChanged) {
      await expect(phone.getByRole('dialog')).toContainText('后来的修改没有提交')
      await answer(phone, '确定')
    } else await expect(message(phone)).toHaveText('提交成功')
    await expect(description(phone)).toHaveCount(0)
    expect(await held(world)).toBe(1)
  })
}

test('a report that may have arrived is looked up as soon as the phone is back online', async ({
  world,
  signIn,
}) => {
  const phone = await signIn('xsdcg')
  await sendInVain(phone, world)
  await phone.context().setOffline(true)
  // The switches are cleared while the phone is offline, so that the return of the network is the
  // occasion for a lookup that can succeed.
  world.switches.clear()
  await phone.context().setOffline(false)
  await expect(message(phone)).toHaveText('提交成功')
  expect(await held(world)).toBe(1)
})

test('a question about a report that may have arrived gives way to the outcome', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  // The delay leaves time to go away from the form before the loss is noticed, so the app has to
  // ask in a dialog rather than in the form.
  world.switches.delay(1000, path)
  world.switches.lose(path)
  world.switches.drop('mesMaintenanceTask/page')
  await send(phone)
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText('暂时不知道是否成功')
  await phone.context().setOffline(true)
  world.switches.clear()
  await phone.context().setOffline(false)
  await expect(phone.getByRole('dialog')).toHaveText(/^维修上报\s*提交成功/)
  await answer(phone, '确定')
  await expect(phone.getByRole('dialog')).toHaveCount(0)
})

test('a report that is found after a return to its form is told only once', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(1000, path)
  world.switches.lose(path)
  world.switches.drop('mesMaintenanceTask/page')
  await send(phone)
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText('暂时不知道是否成功')
  world.switches.clear()
  await answer(phone, '打开')
  await expect(message(phone)).toHaveText('提交成功')
  await expect(description(phone)).toHaveCount(0)

  // Going offline and online again gives the app another occasion for a lookup. The wait lets a
  // second notice turn up before its absence is checked, since a count of 0 would otherwise hold
  // at once.
  await phone.context().setOffline(true)
  await phone.context().setOffline(false)
  await phone.waitForTimeout(1500)
  await expect(phone.getByRole('dialog')).toHaveCount(0)
})

test('a writer who hasn\'t answered before the session ended is told again after the next login', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(2000, path)
  world.switches.fail(path, '系统繁忙')
  await send(phone)
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText('系统繁忙')
  world.switches.expire()
  // The app notices the expired session when it comes back to the foreground, so the phone is
  // hidden and shown again.
  for (const state of ['hidden', 'visible'] as const) await setVisibility(phone, state)
  await expect(phone).toHaveURL(/login$/)
  // The dialog must not outlast the session; after the next login the failure is told anew, and
  // the text is still in the form.
  await expect(phone.getByRole('dialog')).toHaveCount(0)
  await (await openLogin(phone))('xsdcg', 'mill1234')
  await expect(phone.getByRole('dialog')).toContainText('没有提交成功')
  await answer(phone, '打开')
  await expect(description(phone)).toHaveValue('车头冒烟')
})

test('the next user reads nothing that another one has sent, and the phone doesn\'t look it up', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await sendInVain(phone, world)
  await goBack(phone)
  await phone.getByText('我的', { exact: true }).tap()
  await tap(phone, '退出登录')
  await answer(phone, '确定')
  await (await openLogin(phone))('xswxg', 'mill1234')
  await expect(onTop(phone).getByRole('button', { name: '维修上报' })).toBeVisible()
  world.switches.clear()
  // Moving the clock and waiting give a notice time to appear; with the switches cleared, a lookup
  // of the report could succeed.
  world.clock.advance(20_000)
  await phone.waitForTimeout(4000)
  await expect(phone.getByRole('dialog')).toHaveCount(0)
})

test('a slow response is accepted, and the user doesn\'t have to wait in the form', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(6000, path)
  await send(phone)
  await leaveWhileSending(phone)
  await openForm(phone)
  await expect(description(phone)).toHaveValue('车头冒烟')
  await expect(onTop(phone).locator('button[aria-busy=true]')).toBeVisible()
  // The clock jumps by 34_000 while the request is still under way, and the response has to count
  // nevertheless.
  world.clock.advance(34_000)
  await expect(message(phone)).toHaveText('提交成功', { timeout: 9000 })
  await expect(description(phone)).toHaveCount(0)
  expect(await held(world)).toBe(1)
})

test('a form that arrives after its writer has left neither moves the user nor stays mounted', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(3000, path)
  await send(phone)
  await leaveWhileSending(phone)
  await phone.getByText('我的', { exact: true }).tap()
  // The form's page stays mounted beside the other one until its response has come, hence two
  // pages first and one afterwards.
  await expect(phone.locator('.page')).toHaveCount(2)
  await expect(message(phone)).toHaveText('提交成功')
  await expect(phone.locator('.page')).toHaveCount(1)
  await expect(phone).toHaveURL(/main\/me$/)
})

test('a form that is opened again while it is sent moves no page to another place', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  // The locator is resolved anew at each use, so getPlace reads the place of whichever page is on
  // top, the form or the home.
  const scroller = onTop(phone).locator('main')
  const getPlace = () => scroller.evaluate(({ scrollTop }) => scrollTop)
  await openForm(phone)
  await fill(phone)
  const place = await getPlace()
  // With a place of 0, the later comparison would also pass for a form that was reset to its top.
  expect(place).toBeGreaterThan(0)
  world.switches.delay(6000, path)
  await send(phone)
  await leaveWhileSending(phone)
  // The home gets a place of its own, 60, which is expected again once the form has arrived and
  // closed.
  await scroller.evaluate(home => { home.scrollTop = 60 })
  await openForm(phone)
  expect(await getPlace()).toBe(place)
  await expect.poll(() => held(world)).toBe(1)
  await expect(description(phone)).toHaveCount(0)
  expect(await getPlace()).toBe(60)
})

test('a page that a link opens over a form can be used while the form is sent', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(30_000, path)
  await send(phone)
  await expect(onTop(phone).locator('button[aria-busy=true]')).toBeVisible()
  await phone.evaluate(() => { location.hash = '#/mod/leave/leaveHistory' })
  await expect(phone).toHaveURL(/leaveHistory$/)
  await goBack(phone)
  await expect(description(phone)).toHaveValue('车头冒烟')
})

test('a question about a form that its writer has left names the form, and leads back to it', async ({ world, signIn }) => {
  const coach = phoneOf(world, 'xscoach')
  const scoring = 'mesmultidata/wipingHandOver/X/'
  const { detailList } = await coach.get<{ detailList: { wipingTaskId: string, selfResult?: string, handoverResult?: string }[] }>(
    `${scoring}wipingHandoverDetail`, { yearMonth: '2025-06' })
  // Picks a wiping that has a self result but no handover result yet, read from the mill, so the
  // test doesn't rely on a fixed id.
  const taskId = detailList.find(row => row.selfResult && !row.handoverResult)!.wipingTaskId
  const phone = await signIn('xscoach', { at: `mod/YZBZ/wiping/wipingCheckEvaluation?taskId=${taskId}&yearMonth=2025-06-18` })
  await scoreAll(phone, '3')
  const { evaluationContent } = await coach.get<{ evaluationContent: object[] }>(`${scoring}wipingEvaluationForm`, { taskId })
  // A second connection saves 1 point for each item after the phone has been filled in. What the
  // phone started from is outdated now, so its submission meets the question, and its own total of
  // 3 must survive that.
  await coach.post(`${scoring}saveSubmitWipingEvaluation`,
    { taskId, type: 1, status: 0, evaluationContent: evaluationContent.map(item => ({ ...item, pointsDeducted: 1 })) })

  world.switches.delay(1000)
  await tap(phone, '提交')
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText(/^.+：同事刚刚改过/)
  await answer(phone, '先看看')
  await expect(onTop(phone).getByText('总扣分', { exact: true }).locator('+ *')).toHaveText('3')
  await expect(onTop(phone).getByRole('button', { name: '提交' })).toBeEnabled()
})

test('a user who has left the form is told of a refusal, and finds all content there', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  await openForm(phone)
  await fill(phone)
  world.switches.delay(3000, path)
  world.switches.fail(path, '系统繁忙')
  await send(phone)
  await leaveWhileSending(phone)
  await expect(phone.getByRole('dialog')).toContainText('系统繁忙')
  await answer(phone, '打开')
  await expect(description(phone)).toHaveValue('车头冒烟')
  await expect(photos(phone)).toBeVisible()
})

test('a left draft belongs to its user, is restored with one tap, and expires after a day', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg')
  const signInAs = async (user: string) => {
    // Removing the session entry doesn't touch IndexedDB, so the next user signs in on a phone
    // that still has the earlier drafts.
    await phone.evaluate(() => localStorage.removeItem('zel-session-state'))
    await phone.reload()
    await (await openLogin(phone))(user, 'mill1234')
  }
  // Counts the keys that start with 'draft' in the app's IndexedDB store, so the test sees the
  // deletion itself and not just a missing button.
  const kept = () => phone.evaluate(() => new Promise<number>(resolve => {
    indexedDB.open('mill-app').onsuccess = ({ target }) => {
      const keys = (target as IDBOpenDBRequest).result.transaction('records').objectStore('records').getAllKeys()
      keys.onsuccess = () => resolve(keys.result.filter(key => String(key).startsWith('draft')).length)
    }
  }))

  await openForm(phone)
  await fill(phone)
  await goBack(phone)
  await openForm(phone)
  await expect(description(phone)).toHaveValue('')
  await expect(bringBack(phone)).toBeVisible()
  await goBack(phone)

  await signInAs('xswxg')
  await openForm(phone)
  await expect(bringBack(phone)).toHaveCount(0)
  await goBack(phone)

  await signInAs('xsdcg')
  await openForm(phone)
  await bringBack(phone).tap()
  await expect(description(phone)).toHaveValue('车头冒烟')
  await expect(photos(phone)).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '3', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await goBack(phone)
  await expect.poll(kept).toBeGreaterThan(0)
  // 25 hours are past the limit of a day. The count is polled, as the deletion needn't be finished
  // when the clock has moved.
  world.clock.advance(25 * HOUR)
  await expect.poll(kept).toBe(0)
})
