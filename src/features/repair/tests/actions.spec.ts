/*
 * Plays through moments when a repair task changes under the user's hands: a colleague is faster,
 * a time limit passes, or a list is still loading. The user under test acts in a browser page from
 * `signIn`, while rivals mostly act through `phoneOf`, whose requests bypass the page and so leave
 * it outdated. `world.switches.delay` holds back chosen responses to widen the gap between two
 * events, and `world.clock` moves the time. The order of steps is the point of each test: a page
 * must have shown the old state before the rival's change.
 */
import type { Page } from '@playwright/test'
import { HOUR, MINUTE } from '@mill/clock'
import { machines } from '@mill/world/machines/machines'
import { people, personBy } from '@mill/world/people/people'
import { repairColleaguesOf } from '@mill/world/tasks/scope'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, message, onTop, tap } from '../../../../tests/touch'
import { findTaskInRepair, shift, taskUrl, type Row } from './tasks'

/**
 * Picks the first other colleague with the same post. If there is none, reading `username` throws,
 * so the test stops here instead of signing in as nobody.
 */
function findColleague(world: World, username: string) {
  const person = personBy(world, 'username', username)!
  return repairColleaguesOf(world, person).find(mate => mate !== person && mate.post === person.post)!.username
}

/**
 * The exact match keeps out longer texts that contain the same word, such as 批量抢单 or 抢单成功.
 */
const waiting = (phone: Page) => onTop(phone).getByText('抢单', { exact: true })

test('of two workers who grab a task at once, only one gets it, and the other reads why', async ({ world, signIn }) => {
  const at = 'mod/repair/taskAcceptList'
  const phones = [await signIn('xswxg', { at }), await signIn(findColleague(world, 'xswxg'), { at })]
  // Both lists must show the task before either worker taps; otherwise the faster grab could
  // remove it from the other list and there would be no race.
  await Promise.all(phones.map(phone => expect(waiting(phone)).toHaveCount(1)))

  world.switches.delay(500, 'grab')
  await Promise.all(phones.map(phone => waiting(phone).tap()))
  const told = await Promise.all(phones.map(phone => phone.getByText(/^抢单(成功|失败)/).textContent()))
  // Either phone may win, so the messages are sorted: 失 comes before 成 in code unit order, which
  // puts the failure first.
  expect(told.sort()).toEqual([expect.stringMatching(/^抢单失败：1号机台已被.+抢走$/), '抢单成功'])
  await Promise.all(phones.map(phone => expect(waiting(phone)).toHaveCount(0)))
})

test('a second tap on a grabbed task isn\'t a failure while the list still loads', async ({ world, signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList' })
  await expect(waiting(phone)).toHaveCount(1)
  const grabs: string[] = []
  phone.on('request', request => { if (request.url().includes('/grab?')) grabs.push(request.url()) })
  // Set after the first load, so that it slows only the reload and the grabbed row stays there for
  // a second tap.
  world.switches.delay(2000, 'getTaskAcceptList')
  await waiting(phone).tap()
  await expect(message(phone)).toHaveText('抢单成功')
  await waiting(phone).tap()
  await expect(waiting(phone)).toHaveCount(0)
  // Counted after the row has gone, so a request from the second tap would be included.
  // `unlessOutdated` answers such a tap with `noteChange` instead of sending another grab.
  expect(grabs).toHaveLength(1)
})

test('a foreman who rechecks too late reads who was faster, and sees the other foreman\'s result', async ({ world, signIn }) => {
  const foreman = phoneOf(world, 'xsgdz')
  const { taskList } = await foreman.get<{ taskList: (Row & { recheckStatus?: number, mechanicName?: string })[] }>(
    taskUrl('getTaskAcceptList'),
    shift,
  )
  const { taskId } = taskList.find(task => task.recheckStatus === 0 && task.mechanicName !== foreman.person.name)!
  const phone = await signIn('xsgdz', { at: `mod/task/taskDetail?scene=recheck&taskId=${taskId}` })
  await expect(onTop(phone).getByRole('button', { name: '复核修好' })).toBeVisible()
  // Sent while the first foreman's page still offers the decision. The 1 is a rejection, as the
  // message expected below shows.
  await phoneOf(world, 'xswxdz').post(taskUrl('batchCheck'), { taskIds: [taskId], recheckStatus: 1 })
  await tap(phone, '复核修好')
  await answer(phone, '确定')
  await expect(message(phone)).toContainText(`${phoneOf(world, 'xswxdz').person.name}：复核不通过`)
  await expect(onTop(phone).getByText('复核不通过')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '复核修好' })).toHaveCount(0)
})

test('before a repair passes, the foreman reads that its reporter has just marked it as false', async ({ world, signIn }) => {
  const foreman = phoneOf(world, 'xsgdz')
  const { taskList } = await foreman.get<{ taskList: (Row & Record<'createName' | 'mechanicName', string>)[] }>(taskUrl('getTaskAcceptList'), shift)
  // The reporter's name is needed to find the person who rates the repair below. `== null` accepts
  // a missing rating as well as null.
  const { taskId, createName } = taskList.find(task =>
    task.createName && task.recheckStatus === 0 && task.evaluateStatus == null && task.mechanicName !== foreman.person.name)!
  const phone = await signIn('xsgdz', { at: `mod/task/taskDetail?scene=recheck&taskId=${taskId}` })
  await tap(phone, '复核修好')
  // Waits for the question before the reporter's rating is sent, so that the change falls between
  // the tap and the confirmation.
  await expect(phone.getByRole('dialog').getByRole('heading')).toHaveText('确认复核修好？')
  const reporter = people(world).find(({ name }) => name === createName)!
  await phoneOf(world, reporter.username).post(taskUrl('evaluate'), { taskId, evaluateStatus: 9, evaluateFiles: '1', evaluateRemark: '还在冒烟' })
  await answer(phone, '确定')
  await expect(phone.getByRole('dialog')).toContainText(`${createName}：虚假修复，还在冒烟`)
  // Declines after the warning. The recheck must not have been sent, so the button to pass the
  // repair is still there.
  await answer(phone, '先看看')
  await expect(onTop(phone).getByText('虚假修复')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '复核修好' })).toBeVisible()
})

test('several tasks are grabbed together, or none if a colleague has one of them', async ({ world, signIn }) => {
  // `slice(40, 42)` gives two machines, at indexes 40 and 41. Their reports join the one task
  // already waiting, which makes the three check boxes expected below.
  for (const { machineId } of machines(world).slice(40, 42))
    await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '断头多', faultFiles: 'photo-2' })
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptTotalList' })
  const boxes = onTop(phone).getByRole('checkbox')
  // `boxes.all()` doesn't wait for elements, so the count has to be settled before the loop.
  await expect(boxes).toHaveCount(3)
  for (const box of await boxes.all()) await box.tap()

  const { taskList } = await phoneOf(world, 'xswxg').get(taskUrl('getTaskAcceptList'), shift)
  await phoneOf(world, findColleague(world, 'xswxg')).post(taskUrl('grab'), undefined, { taskId: taskList[0].taskId })
  await tap(phone, '批量抢单')
  await expect(phone.getByText(/^批量抢单失败：\d+号机台已被.+抢走$/)).toBeVisible()
  // Three tasks less the colleague's one leaves two: the failed request grabbed none of the
  // others.
  await expect(boxes).toHaveCount(2)

  // Nothing is ticked again, so the two remaining tasks must still be selected after the failure.
  await tap(phone, '批量抢单')
  await expect(phone.getByText('批量抢单成功')).toBeVisible()
  await expect(waiting(phone)).toHaveCount(0)
})

test('a completion can be undone for an hour, and not a minute longer', async ({ world, signIn }) => {
  const taskId = await findTaskInRepair(world)
  const complete = () => phoneOf(world, 'xswxg').post(taskUrl('complete'), { taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' })

  await complete()
  const phone = await signIn('xswxg', { at: `mod/task/taskDetail?taskId=${taskId}` })
  await expect(onTop(phone).getByText('换了轴承')).toBeVisible()
  // 59 minutes after the completion, undoing still works; the second round below goes to 61
  // minutes, counted from a new completion.
  world.clock.advance(HOUR - MINUTE)
  await tap(phone, '撤销提交的完成')
  await answer(phone, '确定')
  await expect(onTop(phone).getByRole('button', { name: '维修完成' })).toBeVisible()

  await complete()
  await phone.reload()
  await expect(onTop(phone).getByText('换了轴承')).toBeVisible()
  world.clock.advance(HOUR + MINUTE)
  // The page isn't reloaded after the clock moves, so it has to drop the button by itself, for
  // which it gets 20 seconds.
  await expect(onTop(phone).getByRole('button', { name: '撤销提交的完成' })).toHaveCount(0, { timeout: 20_000 })
})

test('a worker who undoes a completion reads that the foreman has just sent the task back', async ({ world, signIn }) => {
  const taskId = await findTaskInRepair(world)
  await phoneOf(world, 'xswxg').post(taskUrl('complete'), { taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' })
  const [phone, foreman] = [
    await signIn('xswxg', { at: `mod/task/taskDetail?taskId=${taskId}` }),
    await signIn('xsgdz', { at: `mod/task/taskDetail?taskId=${taskId}&scene=recheck` }),
  ]
  // Leaves the question open while the foreman rejects the repair. Only the later answer makes
  // `undoCompletion` read the task again and refuse with the foreman's result.
  await tap(phone, '撤销提交的完成')
  await tap(foreman, '没有修好')
  await answer(foreman, '确定')
  await expect(message(foreman)).toHaveText('操作成功')

  await answer(phone, '确定')
  await expect(message(phone)).toHaveText(`撤销失败：${phoneOf(world, 'xsgdz').person.name}：复核不通过，机修中`)
  await expect(onTop(phone).getByRole('button', { name: '维修完成' })).toBeVisible()
})

test('one more tap after a rating doesn\'t ask for another one', async ({ world, signIn }) => {
  const button = '维修完成确认、维修效果评价'
  const phone = await signIn('xscleaner', { at: 'mod/repair/myRepairList' })
  const rows = onTop(phone).getByRole('row').filter({ has: phone.getByRole('checkbox') })
  const rate = async () => {
    await tap(phone, button)
    await answer(phone, '维修及时')
    await answer(phone, '提交')
    await expect(message(phone)).toHaveText('提交成功')
  }
  await rows.first().getByRole('checkbox').tap()
  world.switches.delay(1500, /Task\/page/)
  // Starts listening before the rating triggers the reload, since a response that arrives earlier
  // would be missed. It is awaited only after the second tap, which has to happen while the old
  // list is in view.
  const renewed = phone.waitForResponse(/Task\/page/)
  await rate()
  await tap(phone, button)
  await expect(message(phone)).toHaveText('请先选择待评价任务')

  await renewed
  // Identifies the row for the last step. `rows` is evaluated afresh at each use, so `last()`
  // could be a different row by then.
  const reported = (await rows.last().getByRole('cell').nth(3).textContent())!
  await rows.last().getByRole('cell').nth(2).tap()
  await expect(onTop(phone).getByRole('button', { name: button })).toBeVisible()
  world.switches.delay(1500, /Task\/\d+/)
  await rate()
  // The limit of 500 is shorter than the delay of 1500 for the single task, so the button must go
  // without waiting for that response.
  await expect(onTop(phone).getByRole('button', { name: button })).toHaveCount(0, { timeout: 500 })
  world.switches.clear()
  await goBack(phone)
  await expect(onTop(phone).getByRole('row').filter({ hasText: reported })).toContainText('已评价')
})
