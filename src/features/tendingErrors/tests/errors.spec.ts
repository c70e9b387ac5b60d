/*
 * Checks the report form and the history in a browser, with a clock that the tests can move and
 * requests that they can make fail. The long test is one chain: its steps build on the page and
 * the reports that the steps before them left, so their order matters. The other tests sign in
 * afresh and cover the choice of the shift, a draft at the change of shift, and lists that fail to
 * load.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, onTop, tap } from '../../../../tests/touch'
import { ownMachines, pickMachines } from './pickMachines'

const form = 'mod/report/errorReport'

/** The button for a machine in the worker's report. A tap on it removes the machine. */
const picked = (phone: Page, number: string) => onTop(phone).getByRole('button', { name: number, exact: true })
/**
 * Several reports can be about this shift, so the state has to single one out: a tap fails if more
 * than one entry matches.
 */
const reportOf = (phone: Page, state: string) =>
  onTop(phone).getByRole('listitem').filter({ hasText: '6月18日早班' }).filter({ hasText: state })

/** Decides on the newest report, as the leader. */
async function decide({ get, post }: ReturnType<typeof phoneOf>, agree: boolean, approveDesc: string) {
  // Asks for a single task, so the report to decide on must be the first in the leader's list.
  const { records: [{ taskId }] } = await post('task/process-instance/queryTaskList', { current: 1, size: 1, status: 1, itemCode: 'P008' })
  const { nodeId } = await get('task/task/queryTask', { taskId })
  // The name of the decision variable contains the id of the task's node, which is why the node is
  // queried first.
  await post('task/task/completeTask', { taskId, taskLocalParamMap: { approveDesc }, paramMap: { [`${nodeId}_approve_condition`]: agree } })
}

test('a worker reports other machines, withdraws the report, files it again, and reads the leaders\' decision', async ({
  world,
  signIn,
}) => {
  const worker = await signIn('xsdcg', { at: 'mod/report/errorHistory' })
  await expect(onTop(worker).getByRole('listitem').first()).toBeVisible()
  // The form opens after the history, where the steps look for the report once it is sent.
  await worker.goto(`#/${form}`)

  await test.step('the machines belong to one shift', async () => {
    await tap(worker, '确定')
    await expect(worker.getByText('请选择正确看台机台')).toBeVisible()
    await pickMachines(worker, '7', '9')
    await tap(worker, '6月17日 晚')
    await expect(picked(worker, '9')).toHaveCount(0)
    // The picks must not come back with a further change of shift either.
    await tap(worker, '6月18日 早')
    await expect(picked(worker, '9')).toHaveCount(0)
  })

  await test.step('the form survives a refusal', async () => {
    // With all of the worker's own machines picked, none is given up, so no question comes between
    // the tap and the request.
    await pickMachines(worker, ...ownMachines, '9')
    await onTop(worker).getByRole('button', { name: /^9号细纱机/ }).tap()
    await onTop(worker).getByRole('spinbutton').fill('0.5')
    const mend = world.switches.fail('addErrorReport', '系统繁忙')
    await tap(worker, '确定')
    await expect(worker.getByText('系统繁忙')).toBeVisible()
    mend()
    // Sends again without filling in anything; the share of 0.5 in the next step shows that the
    // input was kept.
    await tap(worker, '确定')
    await expect(worker.getByText('提交成功')).toBeVisible()
  })

  await test.step('the report can be withdrawn while it waits for a decision', async () => {
    await reportOf(worker, '审批中').tap()
    await expect(onTop(worker).getByText('看台系数 0.5')).toBeVisible()
    await tap(worker, '撤销')
    await answer(worker, '确定')
    await reportOf(worker, '已撤销').getByRole('button', { name: '重新申请' }).tap()
  })

  await test.step('the withdrawn report is filed again with all its content', async () => {
    await expect(onTop(worker).getByRole('spinbutton')).toHaveValue('0.5')
    // A tap on a picked machine removes it, so 1–9 becomes 1–6 and 9. Two assigned machines are
    // now given up, which brings up the question.
    await tap(worker, '7')
    await tap(worker, '8')
    await tap(worker, '确定')
    await expect(worker.getByRole('dialog')).toContainText('不再计产量的机台：7、8')
    await answer(worker, '确定')
    await expect(reportOf(worker, '审批中')).toContainText('正确机台：1–6、9')
    // A withdrawn report can be filed again only once, so its button goes when the new report
    // exists.
    await expect(reportOf(worker, '已撤销').getByRole('button', { name: '重新申请' })).toHaveCount(0)
  })

  await test.step('the leader rejects it, with a reason', async () => {
    await decide(phoneOf(world, 'xszz'), false, '与排班不符')
    world.clock.advance(60_000)
    // The worker's list still shows the state before the decision, but the opened report must
    // already tell the reason.
    await reportOf(worker, '审批中').tap()
    await expect(onTop(worker).getByText('与排班不符')).toBeVisible()
    await expect(onTop(worker).getByRole('button', { name: '撤销' })).toHaveCount(0)
    await tap(worker, '返回')
    await expect(reportOf(worker, '已驳回')).toBeVisible()
  })

  await test.step('a withdrawn report can be found by its state, and deleted', async () => {
    await onTop(worker).getByRole('tab', { name: '已撤销' }).tap()
    await expect(reportOf(worker, '已驳回')).toHaveCount(0)
    await reportOf(worker, '已撤销').getByRole('button', { name: '删除' }).tap()
    await answer(worker, '确定')
    await expect(reportOf(worker, '已撤销')).toHaveCount(0)
  })
})

test('a report that is opened for a coming shift begins with the present one', async ({ signIn }) => {
  // This start isn't among the shifts on offer, so the form falls back on the newest one.
  const worker = await signIn('xsdcg', { at: `${form}?selectedShiftValue=2025-06-19 10:00:00` })
  await expect(onTop(worker).getByRole('button', { name: '6月18日 早' })).toBeVisible()
})

test.describe('at the end of a shift', () => {
  test.use({ start: '2025-06-18 21:59:00' })

  test('a begun report stays with its shift', async ({ world, signIn }) => {
    const worker = await signIn('xsdcg', { at: form })
    await pickMachines(worker, '9')
    await tap(worker, '历史记录')
    // Moves the clock by 120 seconds, from 21:59 to 22:01 and so past the change of shift.
    world.clock.advance(120_000)
    // The wait has to begin before going back, or the response could arrive unnoticed.
    const renewed = worker.waitForResponse(/hisToTodaylist/)
    await goBack(worker)
    await renewed
    // The next shift has begun, so the form offers it too.
    await expect(onTop(worker).getByRole('button', { name: '6月18日 晚' })).toBeVisible()
    await expect(picked(worker, '9')).toBeVisible()
  })

  test('a new report begins with the worker\'s last shift, not with that of the next group', async ({ world, signIn }) => {
    // Here the shift changes before the form is first opened, so no draft can hold the old shift.
    world.clock.advance(120_000)
    const worker = await signIn('xsdcg', { at: form })
    await expect(onTop(worker).locator('section').filter({ hasText: '该班次现在看台' }).getByText('8', { exact: true })).toBeVisible()
  })
})

for (const [missing, request, told] of [
  ['shifts', 'ZelShiftSchedule', '请选择排班'],
  ['machines of the shift', 'shift/machines', '加载失败，请重试'],
] as const) {
  test(`a report can't be sent before its ${missing} have loaded`, async ({ world, signIn }) => {
    // The failure is set before signing in, because the form loads its lists on opening.
    world.switches.fail(request)
    const worker = await signIn('xsdcg', { at: form })
    // The form asks for machines first. Without a pick, that message would hide the one expected
    // here.
    await pickMachines(worker, '9')
    await tap(worker, '确定')
    await expect(worker.getByText(told, { exact: true })).toBeVisible()
  })
}
