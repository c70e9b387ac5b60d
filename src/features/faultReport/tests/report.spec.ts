/*
 * Drives the form for fault reports from the first tap to the stored task. Switches of the
 * simulated back end refuse, delay or lose requests, and some tests rewrite replies on their way
 * to the browser. The outcome is checked in the request that was sent, in the data of the back
 * end, or on the screen of a second user. Further tests cover the choice of a mill and what
 * becomes of typed text.
 */
import type { Page } from '@playwright/test'
import { files } from '@mill/world/app/files'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { addPhoto, answer, goBack, message, onTop, tap } from '../../../../tests/touch'
import { openLogin } from '../../account/tests/loginForm'

test('a fault is reported step by step, survives a refusal, and reaches the mechanic with the same words and pictures', async ({
  world,
  signIn,
}) => {
  const operator = await signIn('xsdcg', { at: 'mod/report/faultReport' })
  // Tries to send and expects exactly this message. A refused form stays open, so the test can
  // supply one thing at a time and see the next demand.
  const isTold = async (reason: string) => {
    await tap(operator, '提交')
    await expect(operator.getByText(reason, { exact: true })).toBeVisible()
  }

  await tap(operator, '3')
  // The search takes '.' as a plain character. As a pattern it would match each machine.
  await operator.getByRole('searchbox').fill('.')
  await expect(operator.getByText('暂无可选设备号')).toBeVisible()
  await operator.getByRole('searchbox').fill('10') // May be the beginning of 107.
  await isTold('请选择设备号')
  // Begins with the existing number 107 but is no machine itself, so it must not count as a
  // choice.
  await operator.getByRole('searchbox').fill('1074')
  await isTold('请选择设备号')
  await operator.getByRole('searchbox').fill('107')
  // A complete number counts as chosen without a tap, so the form now asks for the type of fault.
  await isTold('请选择故障类型')
  // 107 is already chosen by typing. The tap must confirm it, not clear it.
  await tap(operator, '107')
  await expect(operator.getByRole('button', { name: '107' })).toHaveAttribute('aria-pressed', 'true')
  await isTold('请选择故障类型')
  await tap(operator, '停车')
  await isTold('请填写故障描述')
  await tap(operator, '断头多')
  await isTold('请上传故障图片/视频')
  await addPhoto(operator)
  await tap(operator, '其他')
  await operator.getByPlaceholder('请详细描述故障情况...').fill('显示屏加载失败')

  const stored = files(world).size
  // Both switches act on the same request: the refusal comes late, which leaves time to press Back
  // while the report is being sent.
  const mend = world.switches.fail('sysRepairReport', '系统繁忙')
  const hurry = world.switches.delay(1500, 'sysRepairReport')
  await tap(operator, '提交')
  // Going back must not leave the form while the outcome is open.
  await operator.goBack()
  await expect(message(operator)).toHaveText('正在提交中，请稍候')
  await expect(message(operator)).toHaveText('提交失败：系统繁忙')
  mend()
  hurry()
  await isTold('提交成功')
  // A successful report removes its saved draft. Otherwise the next report would start with the
  // old text.
  expect(await operator.evaluate(() => Object.keys(localStorage).filter(key => key.startsWith('draft:')))).toEqual([])
  await expect(onTop(operator).getByRole('button', { name: '提交' })).toHaveCount(0)
  // The report was sent twice, but the photo was stored once: the second attempt reuses the
  // upload.
  expect(files(world).size).toBe(stored + 1)

  const mechanic = await signIn('xswxg', { at: 'mod/repair/taskAcceptList' })
  await onTop(mechanic).getByRole('row').filter({ hasText: '107' }).getByText('显示屏加载失败').tap()
  // The last key belongs to the newest file, which is the operator's photo.
  await expect(onTop(mechanic).locator(`img[src*="id=${[...files(world).keys()].at(-1)}"]`)).toBeVisible()
  await expect(onTop(mechanic).getByText('显示屏加载失败')).toBeVisible()
})

test('a report whose response was lost isn\'t filed twice, and has what was typed while its photo was uploaded', async ({ world, signIn }) => {
  const operator = await signIn('xsdcg', { at: 'mod/report/faultReport' })
  await tap(operator, '3')
  await tap(operator, '停车')
  const description = operator.getByPlaceholder('请详细描述故障情况...')
  await description.fill('车头冒')
  // Holds the upload back until the text has changed, so the report must take the text as it is
  // after the upload, not as it was before.
  await operator.route('**/sys-file/upload', async upload => {
    await description.fill('车头冒烟')
    await upload.continue()
  })
  await tap(operator, '提交')
  // A refusal for the missing photo also scrolls to the button that adds one.
  await expect(onTop(operator).getByRole('button', { name: '拍摄' })).toBeInViewport({ ratio: 0.9 })
  await addPhoto(operator)
  // The back end files the report, but the phone gets no response. The form must find out that the
  // report exists instead of filing it again.
  const mend = world.switches.lose('sysRepairReport')
  await tap(operator, '提交')
  await expect(operator.getByText('提交成功')).toBeVisible()
  mend()
  const { records } = await phoneOf(world, 'xsdcg').get<{ records: { taskDesc: string }[] }>('admin/mesMaintenanceTask/page')
  expect(records.filter(({ taskDesc }) => taskDesc === '车头冒烟')).toHaveLength(1)
})

test('the manager of the park reports machines of the chosen mill', async ({ world, signIn }) => {
  const manager = await signIn('yqz', { at: 'mod/report/faultReport' })
  await tap(manager, '5')
  await tap(manager, '纺二厂')
  // The number tapped before belonged to another mill's machine, so choosing a mill clears it.
  await expect(manager.getByRole('searchbox')).toHaveValue('')
  await tap(manager, '提交')
  await expect(manager.getByText('请选择设备号')).toBeVisible()
  await manager.getByRole('searchbox').fill('107')
  await tap(manager, '107')
  await tap(manager, '质量问题')
  await tap(manager, '断头多')
  await addPhoto(manager)
  // Starts to listen before the tap, or the request could be gone before anyone waits for it.
  const sent = manager.waitForRequest(/sysRepairReport/)
  await tap(manager, '提交')
  expect((await sent).postDataJSON()).toMatchObject({
    factoryName: '纺二厂',
    machineId: '10020102-Spinning-107',
    faultType: 2,
    faultAudios: '',
  })
  expect(world.faults).toEqual([])
})

test('a repairer who works for several mills reports a machine of the chosen one', async ({ world, signIn }) => {
  const repairer = await signIn('pkkxg', { at: 'mod/report/faultReport' })
  await tap(repairer, '纺二厂')
  await repairer.getByRole('tab', { name: '皮辊复磨机' }).tap()
  await tap(repairer, '1')
  await expect(repairer.getByText('纺二厂 皮辊复磨机 1')).toBeVisible()
  await tap(repairer, '停车')
  await repairer.getByPlaceholder('请详细描述故障情况...').fill('砂轮不转')
  await addPhoto(repairer)
  await tap(repairer, '提交')
  await expect(repairer.getByText('提交成功')).toBeVisible()
  const { records } = await phoneOf(world, 'pkkxg').get<{ records: object[] }>('admin/mesMaintenanceTask/page')
  expect(records[0]).toMatchObject({ taskDesc: '砂轮不转', factoryName: '纺二厂', machineNo: '1' })
})

test('text typed before the equipment has loaded is kept, and a chosen machine stays until other equipment is chosen', async ({
  world,
  signIn,
}) => {
  // Keeps the equipment away long enough to type first. Its arrival preselects 细纱, which must not
  // count as a change that clears the text.
  world.switches.delay(3000, 'AppWorkProcedures')
  const operator = await signIn('xsdcg', { at: 'mod/report/faultReport' })
  const description = operator.getByPlaceholder('请详细描述故障情况...')
  await description.fill('车头冒烟')
  await expect(operator.getByRole('tab', { name: '细纱' })).toBeVisible()
  await expect(description).toHaveValue('车头冒烟')
  await tap(operator, '3')
  await operator.getByRole('tab', { name: '络筒' }).tap()
  // Here the user chose other equipment, so the description no longer applies.
  await expect(description).toHaveValue('')
  await operator.getByRole('tab', { name: '细纱' }).tap()
  // Coming back doesn't restore the machine. The exact name keeps '3' from matching 13 or 30 as
  // well.
  await expect(operator.getByRole('button', { name: '3', exact: true })).toHaveAttribute('aria-pressed', 'false')
})

test('typed text survives a restart of the app and the end of the session, until the user leaves the form', async ({
  world,
  signIn,
}) => {
  const operator = await signIn('xsdcg', { at: 'mod/report/faultReport' })
  const description = onTop(operator).getByPlaceholder('请详细描述故障情况...')
  const photos = onTop(operator).getByRole('button', { name: 'screen.png' })
  await description.fill('车头冒烟')
  await addPhoto(operator)
  await expect(photos).toBeVisible()
  await operator.reload()
  await expect(description).toHaveValue('车头冒烟')
  await expect(photos.locator('img')).toHaveJSProperty('complete', true)

  // Lets the requests of the reloaded page finish, so that the session ends at a moment the test
  // controls.
  await operator.waitForLoadState('networkidle')
  await tap(operator, '相册选图片/视频')
  await expect(operator.getByRole('dialog')).toBeVisible()
  world.switches.expire()
  // Opening another page makes the app notice the expired session. The open dialog must not stay
  // on top of the login page.
  await operator.evaluate(() => { location.hash = '#/mod/repair/myRepairList' })
  await expect(operator).toHaveURL(/login$/)
  await expect(operator.getByRole('dialog')).toHaveCount(0)
  await (await openLogin(operator))('xsdcg', 'mill1234')
  await tap(operator, '维修上报')
  await expect(description).toHaveValue('车头冒烟')

  // Leaving the form by going back gives up the draft, unlike the reload and the forced login
  // above.
  await goBack(operator)
  await tap(operator, '维修上报')
  await expect(description).toHaveValue('')
  await expect(photos).toHaveCount(0)
})

/** Changes each record of a list that the back end sends. */
const changeRecords = (phone: Page, url: string, change: (record: Record<string, unknown>, place: number) => object) =>
  phone.route(url, async request => {
    // Fetches the real reply and replaces just the records in `data`. Status, headers and the
    // other fields stay, so the app treats it as an ordinary reply. `data` must be a plain array.
    const reply = await request.fetch()
    const { data, ...envelope } = await reply.json() as { data: Record<string, unknown>[] }
    await request.fulfill({ response: reply, json: { ...envelope, data: data.map(change) } })
  })

test('a machine whose id is a number is named and confirmed, since its neighbour has the same number', async ({ signIn }) => {
  const operator = await signIn('xsdcg')
  // Set before the page opens, because the lists are requested then. Ids start at 1, since
  // `reportFault` would send an id of 0 as null.
  await changeRecords(operator, '**/wProcedureMachinelist/**', (machine, place) => ({ ...machine, machineId: place + 1 }))
  await operator.goto('#/mod/report/faultReport')
  await operator.getByRole('tab', { name: '清花' }).tap()
  await tap(operator, '1A')
  await expect(operator.getByText('清花 1A')).toBeVisible()
  await tap(operator, '停车')
  await operator.getByPlaceholder('请详细描述故障情况...').fill('皮带断')
  await addPhoto(operator)
  await tap(operator, '提交')
  // 清花 shares its numbers with a neighbouring process, so the form asks before it sends and names
  // the machine.
  await expect(operator.getByText(/确定上报 .*1A 吗/)).toBeVisible()
})

test('a machine without an id is reported by its name, and a process without a remark by its own', async ({ signIn }) => {
  const operator = await signIn('xsdcg')
  // Moves the name to the other field from which `getEquipment` can read it.
  await changeRecords(operator, '**/AppWorkProcedures/list', ({ id, remark }) => ({ id, remark: '', workProcedureName: remark }))
  await changeRecords(operator, '**/wProcedureMachinelist/**', ({ machineNo, machineName }) => ({ machineNo, machineName }))
  await operator.goto('#/mod/report/faultReport')
  await operator.getByRole('tab', { name: '清花' }).tap()
  await tap(operator, '1B')
  // The locator must find exactly one button. If machines were compared by their missing ids, all
  // of them would appear pressed.
  await expect(onTop(operator).getByRole('button', { pressed: true })).toHaveText('1B')
  await tap(operator, '停车')
  await operator.getByPlaceholder('请详细描述故障情况...').fill('皮带断')
  await addPhoto(operator)
  const sent = operator.waitForRequest(/sysRepairReport/)
  await tap(operator, '提交')
  await answer(operator, '确定')
  // 1A and 1B have the same number '1', so without id and code the name is what tells them apart.
  expect((await sent).postDataJSON()).toMatchObject({
    workProcedureName: '清花工序', machineId: null, machineCode: null, machineNo: '1', machineName: expect.stringContaining('B'),
  })
})
