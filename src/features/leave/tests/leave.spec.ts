/*
 * Plays leave requests through the pages, with workers and leaders on phones of their own that
 * share one simulated world. The first test follows a request from the form past two leaders and
 * back to the worker; the others cover wrong days, decisions that come too late and the mark for a
 * leave that starts today. Calls through `phoneOf` act beside the open pages, which is how a page
 * comes to show an outdated state. The order of steps matters: a page must have loaded before the
 * world changes behind it.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, choosePicture, goBack, faults, message, onTop, tap } from '../../../../tests/touch'
import { requestLeave } from './requestLeave'
import { pickDay, pickType } from './pick'

const list = 'mod/approval/approvalList?type=leave&itemCode=P003'
const tasks = (phone: Page) => onTop(phone).getByRole('listitem')
/**
 * The placeholder finds the field for the opinion, which exists only while a request can be
 * decided, so `open` also uses it to tell that the details have loaded.
 */
const opinion = (phone: Page) => onTop(phone).getByPlaceholder('不同意时，请输入详细原因...')
const days = (phone: Page) => onTop(phone).locator('.row').filter({ hasText: '时长' })

test('a worker asks for a day off, both leaders approve it, and the worker reads the result', async ({ world, signIn }) => {
  const worker = await signIn('xsdcg', { at: 'mod/leave/leaveApplication' })
  const millOf = phoneOf(world, 'xsdcg')
  // Keeps only the date of each shift, so that days can be compared as texts: "2025-06-20
  // 00:00:00" becomes "2025-06-20".
  const shifts = (await millOf.get<{ planStartTime: string }[]>('mesmultidata/ZelShiftSchedule/month/list', { yearMonth: '2025-06' })).map(
    ({ planStartTime }) => planStartTime.slice(0, 10),
  )
  // Dates written as yyyy-MM-dd sort as texts in the order of time, so this is the first listed
  // shift after 2025-06-18.
  const day = shifts.find(day => day > '2025-06-18')!
  // Tries 2025-06-20 to 2025-06-30, 11 days that all have two digits and need no padding, and
  // takes the first without a shift.
  const off = Array.from({ length: 11 }, (_, place) => `2025-06-${20 + place}`).find(day => !shifts.includes(day))!
  // The calendar names its days without a leading zero and `pickDay` matches names exactly, so
  // "2025-06-09" has to become "9".
  const dayOf = (date: string) => String(Number(date.slice(8)))

  await test.step('the form shows the shifts that the leave costs, and the approvers', async () => {
    // A day off comes first: the leave costs 0 shifts there, and the change to 1 below then proves
    // that the length follows the days.
    for (const label of ['开始时间', '结束时间']) await pickDay(worker, label, dayOf(off))
    await expect(days(worker)).toContainText('0 天')
    await expect(onTop(worker).getByText('当前请假范围无排班')).toBeVisible()
    await pickDay(worker, '开始时间', dayOf(day))
    await pickDay(worker, '结束时间', dayOf(day))
    await expect(days(worker)).toContainText('1 天')
    for (const step of ['组长审批', '运转班长审批']) await onTop(worker).getByRole('button', { name: step }).tap()
    for (const leader of ['xszz', 'yzbz']) await expect(onTop(worker).getByText(phoneOf(world, leader).person.name)).toBeVisible()
  })

  await test.step('the error stays below its field until the value is valid', async () => {
    // The text has four characters with its spaces and two without them, so it is below the
    // minimum of 5 either way.
    await onTop(worker).getByPlaceholder('请详细描述请假事由...').fill(' 有事 ')
    await tap(worker, '提交')
    // The faults are expected in the order of the fields, the type before the reason.
    await expect(faults(worker)).toHaveText(['请选择请假类型', '请假事由至少5个字符'])
    await expect(faults(worker).first()).toBeInViewport()
    await pickType(worker, '事假')
    // Picking a type clears that fault at once, without another attempt to send, and leaves the
    // other one in place.
    await expect(faults(worker)).toHaveText('请假事由至少5个字符')
    await tap(worker, '提交')
    await expect(faults(worker)).toBeInViewport()
    await onTop(worker).getByPlaceholder('请详细描述请假事由...').fill('家中老人住院需要照顾')
    await expect(faults(worker)).toHaveCount(0)
    await choosePicture(worker)
    await tap(worker, '提交')
    await expect(message(worker)).toHaveText('提交成功')
  })

  await test.step('the first leader finds the request at the top, and needs a reason to reject it', async () => {
    const leader = await signIn('xszz', { at: list })
    // Read before the decision, since the list is later expected to hold exactly one request
    // fewer.
    const waiting = (
      await phoneOf(world, 'xszz').post<{ itemCode: string, pendingCount: number }[]>('task/process-instance/statMineTask')
    ).find(({ itemCode }) => itemCode === 'P003')!
    await tasks(leader).first().filter({ hasText: millOf.person.name }).tap()
    await expect(onTop(leader).getByText('家中老人住院需要照顾')).toBeVisible()
    // Without an opinion, a rejection only shows a message and moves the focus to the field. The
    // request stays open, so the same leader can still approve it below.
    await tap(leader, '不同意')
    await expect(message(leader)).toHaveText('请输入不同意原因')
    await expect(opinion(leader)).toBeFocused()
    await opinion(leader).fill('已安排顶班')
    await tap(leader, '同意')
    await answer(leader, '确定')
    await onTop(leader).getByRole('tab', { name: '待审批' }).tap()
    // If this was the only waiting request, the list is empty afterwards and shows a text instead
    // of items.
    if (waiting.pendingCount > 1) await expect(tasks(leader)).toHaveCount(waiting.pendingCount - 1)
    else await expect(onTop(leader).getByText('暂无审批数据')).toBeVisible()
  })

  await test.step('the second leader reads the first one\'s opinion, and approves', async () => {
    const leader = await signIn('yzbz', { at: list })
    await tasks(leader).first().filter({ hasText: millOf.person.name }).tap()
    await expect(onTop(leader).getByText('已安排顶班')).toBeVisible()
    await tap(leader, '同意')
    await answer(leader, '确定')
    await expect(message(leader)).toHaveText('操作成功')
  })

  await test.step('the worker reads the result', async () => {
    await worker.goto('#/mod/leave/leaveHistory')
    await onTop(worker).getByRole('listitem').first().filter({ hasText: '已完成' }).tap()
    await expect(onTop(worker).getByText('已安排顶班')).toBeVisible()
    // A completed request can't be withdrawn any more, so the button has to be gone.
    await expect(onTop(worker).getByRole('button', { name: '撤销' })).toHaveCount(0)
  })
})

test('a leave that ends before it begins is not sent, and one without a shift only after a question', async ({ world, signIn }) => {
  const shifts = await phoneOf(world, 'xsdcg').get<{ planStartTime: string }[]>('mesmultidata/ZelShiftSchedule/month/list', { yearMonth: '2025-06' })
  // `day` runs from 20 to 30, so it fits into the date without padding.
  const isDayOff = (day: number) => shifts.every(({ planStartTime }) => !planStartTime.startsWith(`2025-06-${day}`))
  const days = Array.from({ length: 11 }, (_, place) => 20 + place)
  const worker = await signIn('xsdcg', { at: 'mod/leave/leaveApplication' })
  const pickDays = async (day?: number) => {
    for (const label of ['开始时间', '结束时间']) await pickDay(worker, label, String(day))
  }
  await pickType(worker, '事假')
  await onTop(worker).getByPlaceholder('请详细描述请假事由...').fill('家中老人住院需要照顾')

  await pickDays(days.find(day => !isDayOff(day)))
  // On a single day the first part applies to the whole leave, so this tap sets both ends to the
  // second half. The next one sets only the end back to the first half, which gives a leave from
  // part 2 to part 1, ending before it begins.
  await onTop(worker).getByRole('button', { name: '下半班' }).first().tap()
  await onTop(worker).getByRole('button', { name: '上半班' }).last().tap()
  await tap(worker, '提交')
  await expect(faults(worker)).toHaveText('结束时间不能早于开始时间')
  // Both ends are the second half again, which is valid on a single day.
  await onTop(worker).getByRole('button', { name: '下半班' }).last().tap()
  world.switches.delay(1500, 'getTimeRangeDutySchedule') // The number of days arrives after the tap.
  await pickDays(days.find(isDayOff))
  // The tap comes while the number of shifts is still on its way, so the question about a leave
  // without shifts has to wait for the answer.
  await tap(worker, '提交')
  await expect(worker.getByRole('dialog')).toContainText('当前请假范围无排班')
  await answer(worker, '确定')
  await expect(message(worker)).toHaveText('提交成功')
})

test('of two leaders the faster one decides, and a withdrawn request can\'t be decided', async ({ world, signIn }) => {
  const worker = phoneOf(world, 'csdcg')
  await requestLeave(world, 'csdcg')
  const [fast, slow] = [await signIn('bczz', { at: list }), await signIn('bccoach', { at: list })]
  // Waiting for the opinion field makes sure that the page has read the request before something
  // else changes it.
  const open = async (phone: Page) => {
    await tasks(phone).first().filter({ hasText: worker.person.name }).tap()
    await expect(opinion(phone)).toBeVisible()
  }
  const agree = async (phone: Page) => {
    await tap(phone, '同意')
    await answer(phone, '确定')
  }

  // Both leaders open the request before either decides. The slower one's page therefore still
  // offers a decision that has already been made.
  await open(fast)
  await open(slow)
  await agree(fast)
  await expect(message(fast)).toHaveText('操作成功')
  await opinion(slow).fill('同意休假')
  await agree(slow)
  await expect(message(slow)).toHaveText(`该申请已由${phoneOf(world, 'bczz').person.name}处理`)
  // `exact` is needed because names match by part otherwise, and 不同意 contains 同意.
  await expect(onTop(slow).getByRole('button', { name: '同意', exact: true })).toHaveCount(0)
  await expect(onTop(slow).locator('.step').filter({ hasText: phoneOf(world, 'bczz').person.name })).toContainText('同意')

  await goBack(slow)
  // The second request takes another day than the first, which has the default 2025-06-24. The
  // list is reloaded to show it before the leader opens it.
  const processInstanceId = await requestLeave(world, 'csdcg', '2025-06-26')
  await slow.reload()
  await open(slow)
  // Withdrawn only after the leader has opened it, so that the tap on 同意 meets a request that is
  // no longer waiting.
  await worker.post('task/task/cancelProcessInstance', { processInstanceId })
  await agree(slow)
  await expect(message(slow)).toHaveText('该申请已撤销')
  await expect(onTop(slow).getByText('已撤销').first()).toBeVisible()
  await expect(onTop(slow).getByRole('button', { name: '同意', exact: true })).toHaveCount(0)

  await worker.post('task/task/deleteProcessInstance', { processInstanceId })
  await slow.reload()
  await expect(onTop(slow).getByRole('button', { name: '返回列表' })).toBeVisible()
  // Loading a deleted request again can't help, so the page offers the way back to the list but no
  // retry.
  await expect(onTop(slow).getByRole('button', { name: '重试' })).toHaveCount(0)
  await tap(slow, '返回列表')
  await expect(tasks(slow).first()).toBeVisible()
})

test('a second withdrawal from another phone shows the present state of the request', async ({ world, signIn }) => {
  const { post } = phoneOf(world, 'xsdcg')
  const processInstanceId = await requestLeave(world)
  const phone = await signIn('xsdcg', { at: `mod/leave/leaveApplicationDetail?processInstanceId=${processInstanceId}` })
  // The button has to be there before the other phone withdraws the request; otherwise the page
  // could load the new state and have nothing to tap.
  await expect(onTop(phone).getByRole('button', { name: '撤销' })).toBeVisible()
  await post('task/task/cancelProcessInstance', { processInstanceId })
  await tap(phone, '撤销')
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('审批已结束，不能撤销')
  await expect(onTop(phone).getByRole('button', { name: '撤销' })).toHaveCount(0)
  await expect(onTop(phone).getByText('已撤销').first()).toBeVisible()
})

test('a leave counts as beginning today only until its shift is over', async ({ world, signIn }) => {
  await requestLeave(world, 'xsdcg', '2025-06-18')
  const leader = await signIn('xszz', { at: list })
  const mark = tasks(leader).first().getByText('今天开始')
  // Seeing the mark first gives the later counts of 0 a meaning, since they would also pass on a
  // list that hasn't loaded.
  await expect(mark).toBeVisible()
  // Still the day of the leave, but after the shift, so the date alone can't decide about the
  // mark.
  world.clock.set('2025-06-18 22:01:00')
  await expect(mark).toHaveCount(0)
  world.clock.set('2025-06-19 08:00:00')
  await expect(mark).toHaveCount(0)
  // The request is still listed, so the mark is missing because time has passed and not because
  // the list is empty.
  await expect(tasks(leader).first()).toContainText('2025-06-18')
})
