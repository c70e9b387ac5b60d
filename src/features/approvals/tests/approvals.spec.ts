/*
 * Plays the approval pages in a browser against a simulated mill. `phoneOf` sends requests as a
 * worker without a page, `signIn` opens a page for a user, and `world` holds the shared back end,
 * its clock and the switches that make calls fail. Most of the checks read what the user sees, and
 * some ask the back end for the result.
 */
import type { Page } from '@playwright/test'
import { changeRecords } from '@mill/changes'
import { MINUTE } from '@mill/clock'
import { requestBy } from '@mill/world/workflow/store'
import { phoneOf } from '@mill/phone'
import { colleaguesOf, personBy, type Person } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import { roomTask, taskOf } from '../../../../tests/requests'
import { answer, message, onTop, tap } from '../../../../tests/touch'

/**
 * The result has no leading "#/", as `signIn` takes it. Calls of `goto` add it.
 */
const addressOf = (page: string, query: Record<string, string>) => `mod/approval/${page}?${new URLSearchParams(query)}`
/**
 * The match must be exact, because the name 通过 is also a part of 不通过, the button that rejects.
 */
const yes = (phone: Page, name = '同意') => onTop(phone).getByRole('button', { name, exact: true })

/**
 * Decides and also confirms the question that the app asks first. Tests that check this question
 * tap and answer by themselves.
 */
async function agree(phone: Page, name = '同意') {
  await tap(phone, name)
  await answer(phone, '确定')
}

test('a leader reads that a colleague has just given the reported machine to another worker', async ({ world, signIn }) => {
  const workers = ['xsdcg', colleaguesOf(world, personBy(world, 'username', 'xsdcg')!)[1]!.username].map(name => phoneOf(world, name))
  // Both workers report this one machine for the same shift start, which makes their reports
  // rivals.
  const [frame] = await workers[0]!.get<object[]>('mesmultidata/AppMachines/getMachineListByUserFactoryAndPost')
  const report = ({ post }: { post: typeof workers[0]['post'] }) =>
    post('admin/error/report/addErrorReport', { shiftStartTime: '2025-06-18 10:00:00', detail: [{ ...frame, type: 3 }] })
  for (const worker of workers) await report(worker)
  const open = async (username: string, { person }: { person: Person }) => {
    const leader = await signIn(username, { at: 'mod/approval/approvalList?type=machineError&itemCode=P008' })
    await onTop(leader).getByRole('listitem').filter({ hasText: person.name }).first().tap()
    await expect(yes(leader)).toBeVisible()
    return leader
  }
  // The first leader approves both reports, so that both then wait for the second leader.
  for (const worker of workers) await agree(await open('xszz', worker))
  // Both pages open before either report has its last approval. The warning on the slow page must
  // therefore come from data that is read later.
  const [fast, slow] = [await open('yzbz', workers[0]!), await open('yzbz', workers[1]!)]
  await agree(fast)
  await expect(message(fast)).toHaveText('操作成功')

  await tap(slow, '同意')
  await expect(slow.getByRole('dialog')).toContainText(`机台已批准给其他人：1 (${workers[0]!.person.name})`)
  await answer(slow, '确定')
  await expect(message(slow)).toHaveText('操作成功')

  // By now the finished reports include one of this worker's own about the same machine and shift.
  // The expected text has 确定, the button, right after the first worker's name, so a second name
  // would fail the test.
  await test.step('a worker\'s own earlier report isn\'t another worker\'s', async () => {
    await report(workers[1]!)
    const leader = await open('xszz', workers[1]!)
    await tap(leader, '同意')
    await expect(leader.getByRole('dialog')).toContainText(`机台已批准给其他人：1 (${workers[0]!.person.name}) 确定`)
  })
})

test('both leaders approve the machines that a worker reported, and the worker\'s machines change', async ({ world, signIn }) => {
  const worker = phoneOf(world, 'xsdcg')
  const shift = { shiftStartTime: '2025-06-18 10:00:00', shiftDate: '2025-06-18', shiftName: '早班' }
  const machines = await worker.get<{ machineNum: string }[]>('mesmultidata/AppMachines/getMachineListByUserFactoryAndPost')
  // The index sets the share: machine 7 gets 1 and machine 9 gets 0.6. The same numbers return in
  // the last check.
  const tended = ['7', '9'].map((number, place) => ({
    ...machines.find(({ machineNum }) => machineNum === number),
    type: 3,
    proportion: place ? 0.6 : 1,
  }))
  // The report lists the machines assigned for the shift as type 2 and the tended ones as type 3.
  // The leader is then warned about 1–6 and 8, but not about 7, which the worker keeps.
  const assigned = await worker.get<object[]>('mesmultidata/worktable/shift/machines', { workStartTime: shift.shiftStartTime })
  const detail = [...assigned.map(machine => ({ ...machine, type: 2 })), ...tended]
  await worker.post('admin/error/report/addErrorReport', { ...shift, type: '0', detail })

  // The order counts: the request reaches the second leader after the first has approved it.
  for (const username of ['xszz', 'yzbz']) {
    const { post } = phoneOf(world, username)
    // Asks the back end and not the page, so the count can be compared with the list before the
    // decision and polled after it.
    const waiting = async () =>
      (await post<{ itemCode: string, pendingCount: number }[]>('task/process-instance/statMineTask')).find(
        ({ itemCode }) => itemCode === 'P008',
      )!.pendingCount
    const before = await waiting()
    const leader = await signIn(username, { at: 'mod/approval/approvalList?type=machineError&itemCode=P008' })
    await onTop(leader).getByRole('tab', { name: '待审批' }).tap()
    await expect(onTop(leader).getByRole('listitem')).toHaveCount(before)
    await onTop(leader).getByRole('listitem').first().filter({ hasText: worker.person.name }).tap()
    await expect(onTop(leader).getByText('看台系数 0.6')).toBeVisible()
    world.clock.advance(10_000) // Data also reloads when the user returns to it after some seconds.
    let reloads = 0
    // Counts only requests for the pending group, 1. The warning before an approval calls the same
    // address with the finished group, 3, and would spoil the count.
    leader.on('request', request => { if (request.url().includes('queryTaskList') && request.postDataJSON().status === 1) reloads++ })
    await tap(leader, '同意')
    await expect(leader.getByRole('dialog')).toContainText(/不再计产量的机台：(细纱 )?1–6、8/)
    await answer(leader, '确定')
    // The answer to the dialog returns before the back end has stored the decision, so the count
    // is polled.
    await expect.poll(waiting).toBe(before - 1)
    await expect(leader).toHaveURL(/approvalList/)
    await expect(onTop(leader).getByRole('listitem')).toHaveCount(before - 1)
    expect(reloads, 'the list loads once when the leader returns to it').toBe(1)
  }

  const phone = await signIn('xsdcg')
  for (const number of ['7', '9']) await expect(onTop(phone).getByRole('cell', { name: number, exact: true }).first()).toBeVisible()
  // The back end must now hold just the two reported machines with their shares, and none of those
  // assigned before.
  const [{ machineDetails }] = await worker.get('mesmultidata/worktable/machines', { workStartTime: shift.shiftStartTime })
  expect(machineDetails.map((row: { machineNum: string, machineProportion: number }) => [row.machineNum, row.machineProportion])).toEqual([
    ['7', 1],
    ['9', 0.6],
  ])
})

test('an output error can be decided once', async ({ world, signIn }) => {
  const task = taskOf('yycz', 'P007')(world)
  const leader = await signIn('yycz', { at: addressOf('outputErrorApprovalDetail', task) })
  // The first step is already decided by another leader, whose name the page must show.
  const { decision } = requestBy(world, task.processInstanceId).steps[0]!
  await expect(onTop(leader).getByText(decision!.by.name), 'the page names the leader who has approved the request before').toBeVisible()
  // A rejection without an opinion stops at a message, while the approval after it goes through
  // with the field still empty.
  await tap(leader, '不通过')
  await expect(message(leader)).toHaveText('请输入审批意见')
  await agree(leader, '通过')
  await expect(message(leader)).toHaveText('审批通过成功')
  // The page of a decided request has no buttons, even when it opens again.
  await leader.goto(`#/${addressOf('outputErrorApprovalDetail', task)}`)
  // Wait for the title first: a check for no buttons would also pass on a page that is still
  // empty.
  await expect(onTop(leader).getByText('产量异常详情')).toBeVisible()
  await expect(yes(leader, '通过')).toHaveCount(0)
})

test('an output error can be decided if the back end names its approvers by other numbers', async ({ world, signIn }) => {
  // Puts a U before each `userCode`, so the leader's own number no longer matches any record of
  // the process.
  const renamed = (record: Record<string, unknown>) => 'userCode' in record ? { ...record, userCode: `U${String(record.userCode)}` } : record
  world.switches.change(content => changeRecords(content, renamed), 'process-instance/detail')
  // The status '0' counts as waiting, and no decision is found under the leader's number, so
  // `isAsked` in kinds.ts still allows the decision.
  const leader = await signIn('yycz', { at: addressOf('outputErrorApprovalDetail', { ...taskOf('yycz', 'P007')(world), status: '0' }) })
  world.switches.loseOnce('task/completeTask')
  await agree(leader, '通过')
  await expect(message(leader), 'the app can\'t find the decision, so it doesn\'t say that it is missing').toHaveText('网络中断，暂时不知道是否成功')
})

test('a request and the opinion typed for it stay in view until the back end says that the request is gone', async ({ world, signIn }) => {
  const leader = await signIn('yzbz', { at: addressOf('leaveApprovalDetail', taskOf('yzbz', 'P003')(world)) })
  const opinion = onTop(leader).getByRole('textbox')
  await opinion.fill('已安排顶班')
  // The first two errors may pass, so the form and the typed opinion must survive them. Only the
  // last one says that the request is gone, which removes the field and offers the way back to the
  // list. The clock moves on in each round so that the page loads again and meets the new error.
  for (const message of ['系统繁忙', '接口不存在', '申请不存在']) {
    world.switches.fail('task/', message)
    world.clock.advance(4 * MINUTE)
    await expect(onTop(leader).getByText(message)).toBeVisible()
    if (message === '申请不存在') await expect(onTop(leader).getByRole('button', { name: '返回列表' })).toBeVisible()
    else await expect(opinion).toHaveValue('已安排顶班')
  }
  await expect(opinion).toHaveCount(0)
})

test('an administrator decides on a room request once its record has loaded', async ({ world, signIn }) => {
  const at = addressOf('roomCheckInApprovalDetail', roomTask('P004')(world))
  // This user can read the request but lacks the permission to decide. The visible row proves that
  // the record has loaded before the missing button is checked.
  const reader = await signIn('hqgly_none', { at })
  await expect(onTop(reader).getByText('房间用途')).toBeVisible()
  await expect(yes(reader)).toHaveCount(0)

  // `fail` returns a function that ends the failure. Until then the leader sees the error and no
  // button, although the permission is there.
  const mend = world.switches.fail('mobileDetails', '系统繁忙')
  const leader = await signIn('hqgly_room', { at })
  await expect(onTop(leader).getByText('系统繁忙')).toBeVisible()
  await expect(yes(leader)).toHaveCount(0)
  mend()
  await onTop(leader).getByRole('button', { name: /重试/ }).first().tap()
  await agree(leader)
  await expect(message(leader)).toHaveText('审批通过成功')

  // The page of the other user must show the new state after a reload, as it stands in the record
  // of the request.
  await reader.reload()
  await expect(onTop(reader).getByText('已通过')).toBeVisible()

  await reader.goto(`#/${addressOf('roomRefoundApprovalDetail', roomTask('P006')(world))}`)
  await expect(onTop(reader).getByText(/^(单人间|双人间|四人间|夫妻房)$/)).toBeVisible()
  // Trying again can't bring back a task that doesn't exist, so this error comes without a retry
  // button.
  await reader.goto('#/mod/approval/leaveApprovalDetail?taskId=withdrawn')
  await expect(onTop(reader).getByText('审批任务不存在')).toBeVisible()
  await expect(onTop(reader).getByText('重试')).toHaveCount(0)

  // The task belongs to another leader. The page says that the user isn't an approver and offers
  // the list instead.
  await reader.goto(`#/${addressOf('leaveApprovalDetail', taskOf('yzbz', 'P003')(world))}`)
  await expect(onTop(reader).getByText('您不是审批人')).toBeVisible()
  await expect(onTop(reader).getByRole('button', { name: '返回列表' })).toBeVisible()
})
