/*
 * Follows corrections of punches from the form to the decision. The steps of the first test share
 * one page and one world, and each needs what the one before left: the request that is sent blocks
 * a second one, is withdrawn, filed again and at last approved. The second test files and
 * withdraws its request by direct calls, then moves the clock to see when filing again is no
 * longer offered.
 */
import { requests, requestsOf } from '@mill/world/workflow/store'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, message, onTop, tap } from '../../../../tests/touch'

const form = 'mod/checkin/checkinApplication'

test('a worker corrects a missing punch, changes the witness, and gets the correction approved', async ({ world, signIn }) => {
  const worker = await signIn('xskcg', { at: form })
  // A locator searches anew at each use, so this one also serves after the page has been left and
  // reopened.
  const punch = onTop(worker).getByRole('button', { name: /未打卡/ })
  const number = onTop(worker).getByPlaceholder('请输入工号')
  const witnesses = ['xsdcg', 'xswxg'].map(username => phoneOf(world, username).person)
  // A function, since the last request in the world changes during the test.
  const newest = () => requests(world).at(-1)!.form() as { remark: string }

  await test.step('the written text stays when the kind of reason is chosen', async () => {
    // The punch is selected without a tap.
    await expect(punch).toHaveAttribute('aria-pressed', 'true')
    await onTop(worker).getByPlaceholder('请详细描述补卡原因...').fill('早上着急换筒')
    await tap(worker, '因私')
    await expect(onTop(worker).getByPlaceholder('请详细描述补卡原因...')).toHaveValue('早上着急换筒')
    await tap(worker, '忘记打卡')
  })

  await test.step('the name follows the number', async () => {
    await number.fill(witnesses[0]!.workCode)
    await expect(onTop(worker).getByText(witnesses[0]!.name)).toBeVisible()
    await number.fill('999999')
    // The name of the earlier number must vanish, or the form would show a witness who does not
    // belong to the number.
    await expect(onTop(worker).getByText(witnesses[0]!.name)).toHaveCount(0)
    await expect(onTop(worker).getByText('未找到该员工')).toBeVisible()
    await number.fill(witnesses[0]!.workCode)
    // Sent without waiting for the name to appear. The name follows only after a pause in typing,
    // so the form has to look up the witness itself for the remark below to be complete.
    await tap(worker, '提交')
    await expect(message(worker)).toHaveText('提交成功')
    // A missing punch has no time to record, hence the null.
    expect(newest()).toMatchObject({ remark: `忘记打卡: ${witnesses[0]!.name} , 工号${witnesses[0]!.workCode}`, recordTime: null })
  })

  await test.step('a second request is refused while the first one waits for approval', async () => {
    await worker.goto(`#/${form}`)
    await expect(punch).toContainText('申请中')
    // A dispatched event skips the checks that a tap makes first, such as whether the button is
    // enabled, so the refusal itself is tested.
    await punch.dispatchEvent('click')
    await expect(message(worker)).toHaveText('该班次已发起申请，请等待审批结果')
    await expect(punch).toHaveAttribute('aria-pressed', 'false')
  })

  await test.step('a withdrawn request is filed again with another witness', async () => {
    await tap(worker, '历史记录')
    await onTop(worker).getByRole('listitem').first().tap()
    await tap(worker, '撤销')
    await answer(worker, '确定')
    await onTop(worker).getByRole('listitem').first().getByRole('button', { name: '重新申请' }).tap()
    // The punch and the reason come from the withdrawn request; only the number is filled in
    // again.
    await expect(punch).toHaveAttribute('aria-pressed', 'true')
    await expect(onTop(worker).getByRole('button', { name: '忘记打卡' })).toHaveAttribute('aria-pressed', 'true')
    await number.fill(witnesses[1]!.workCode)
    await tap(worker, '提交')
    await expect(message(worker)).toHaveText('提交成功')
    // The whole text is compared, so a first witness left in the remark would fail here.
    expect(newest().remark).toBe(`忘记打卡: ${witnesses[1]!.name} , 工号${witnesses[1]!.workCode}`)
  })

  await test.step('the leaders approve, and no punch is left to correct', async () => {
    // Both leaders must agree, one after the other, before the punch disappears from the form.
    for (const username of ['xskczz', 'xsgdz']) {
      const leader = await signIn(username, { at: 'mod/approval/approvalList' })
      await onTop(leader).getByRole('listitem').first().tap()
      await expect(onTop(leader).getByText(witnesses[1]!.name)).toBeVisible()
      await tap(leader, '同意')
      await answer(leader, '确定')
      await expect(message(leader)).toHaveText('操作成功')
    }
    await goBack(worker)
    await worker.goto(`#/${form}`)
    // Going to another hash keeps the document and its state; the reload makes the app start
    // afresh.
    await worker.reload()
    await expect(punch).toHaveCount(0)
  })
})

test('a withdrawn correction can be filed again only as long as the punch can be corrected', async ({ world, signIn }) => {
  const { get, post, person } = phoneOf(world, 'xskcg')
  const [punch] = await get('mesmultidata/attendance/recent/abnormal')
  // The punch is sent as a JSON text inside the form, the shape that `readCorrection` unpacks.
  await post('task/process-instance/startProcessInstance', { flowId: 'P002', paramMap: { originData: JSON.stringify(punch), remark: '忘记打卡' } })
  await post('task/task/cancelProcessInstance', { processInstanceId: requestsOf(world, person, 'P002')[0]!.processInstanceId })
  const worker = await signIn('xskcg', { at: 'mod/checkin/checkinApplicationHistory' })
  const newest = onTop(worker).getByRole('listitem').first()
  await expect(newest.getByRole('button', { name: '重新申请' })).toBeVisible()
  // At this time the punch can no longer be corrected.
  world.clock.set('2025-06-20 10:30:00')
  await worker.reload()
  // Waiting for this button first shows that the list has loaded; the absence checked next would
  // also hold on an empty page.
  await expect(newest.getByRole('button', { name: '删除' })).toBeVisible()
  await expect(newest.getByRole('button', { name: '重新申请' })).toHaveCount(0)
})
