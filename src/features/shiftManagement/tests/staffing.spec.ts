/*
 * Drives the shift management pages in a simulated world, where signed-in phones and direct
 * requests work on the same machines, replacements and calendars. A typical test opens a page as a
 * leader, lets a colleague change the same data or moves the world's clock, and then checks which
 * question, message or stored state results. The world's switches make requests fail, get lost or
 * answer differently. Order matters: a page notices a change by comparing it with what it had read
 * before, so a colleague must act after the first phone has opened its form and before that phone
 * confirms.
 */
import type { Page } from '@playwright/test'
import { changeFields, changeRecords } from '@mill/changes'
import { HOUR, MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { colleaguesOf, personBy, type Person } from '@mill/world/people/people'
import { dayOf } from '@mill/world/shifts/roster'
import { subTeams } from '@mill/world/shifts/subTeams'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, message, onTop, tap, homeCard, setVisibility } from '../../../../tests/touch'
import { choosePeople, confirm, dayOn, fillReplacement } from './staffing'

const management = 'mod/YZBZ/shiftManagement/shiftManagement'

/**
 * The anchor matters: without it, '1号' would also match the cards of 11号 and 21号.
 */
const card = (phone: Page, machine: string) =>
  onTop(phone)
    .locator('.machine')
    .filter({ hasText: new RegExp(`^${machine}`) })
/** The question whether to go on although a colleague has changed something. */
const question = (phone: Page) => phone.getByRole('dialog').filter({ hasText: '同事刚刚改过' })
/**
 * The exact match keeps '1' from finding rows with 10 or 0.1. If several rows contain the number,
 * the first one counts.
 */
const ownMachine = (phone: Page, number: string) =>
  phone
    .locator('[data-section="HomeGrandstand"]')
    .getByRole('row')
    .filter({ has: phone.getByText(number, { exact: true }) })
    .first()

test('two people share machines as their leader says, and one of them is replaced during the shift', async ({ world, signIn }) => {
  // The cast checks nothing at run time. In a world with fewer colleagues, the missing person
  // would be undefined and the test would fail further down.
  const [worker, mate, third] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person, Person]
  const leader = await signIn('zlzz', { at: management })

  await test.step('ticked machines belong to their job', async () => {
    await card(leader, '1号').tap()
    await expect(onTop(leader).getByText('已选：1/40')).toBeVisible()
    // The second pair goes back to 挡车工, so the next step starts with the same job as this one and
    // with nothing ticked. The count of 0 after a switch shows that the tick on machine 1 doesn't
    // follow to the other job.
    for (const [job, next] of [['挡车工', '推纱工'], ['推纱工', '挡车工']] as const) {
      await tap(leader, job)
      await answer(leader, next)
      await expect(leader.getByRole('dialog')).toHaveCount(0)
      await expect(onTop(leader).getByText('已选：0/40')).toBeVisible()
    }
  })

  await test.step('the shares add up to 1', async () => {
    await card(leader, '1号').tap()
    await card(leader, '2号').tap()
    await onTop(leader).getByRole('button', { name: '开始分配人员' }).tap()
    await choosePeople(leader, worker.workCode, mate.workCode)
    const shares = onTop(leader).getByRole('spinbutton')
    // A share of 1 would leave nothing for the second person, so it becomes 0.9 and the other
    // field gets 0.1. A share of 0.7 is kept and leaves 0.3. The last pair is the one that is
    // submitted, and the workers' phones and the clerk's page are checked against it below.
    for (const [given, first, last] of [['1', '0.9', '0.1'], ['0.7', '0.7', '0.3']] as const) {
      await shares.first().fill(given)
      // Filling leaves the focus in the field. The blur ends the entry, as it would when the
      // leader goes on to the next field.
      await shares.first().blur()
      await expect(shares.first()).toHaveValue(first)
      await expect(shares.last()).toHaveValue(last)
    }
    await tap(leader, '确定')
    await expect(message(leader)).toContainText('分配成功')
    await expect(card(leader, '2号')).toContainText(mate.name)
  })

  // The shares follow the order in which the people were chosen: the first field belongs to the
  // worker, the second to the mate.
  for (const [{ username }, share] of [[worker, '0.7'], [mate, '0.3']] as const) {
    const phone = await signIn(username)
    await phone.locator('[data-section="HomeGrandstand"]').scrollIntoViewIfNeeded()
    await expect(ownMachine(phone, '1')).toContainText(share)
  }

  await test.step('the clerk of the mill reads the same', async () => {
    const clerk = await signIn('tjwy', { at: `mod/watch/dailyWatchDetail?processId=WP_Winding&shift=${encodeURIComponent('早班')}` })
    await onTop(clerk).getByRole('row').filter({ hasText: worker.workCode }).tap()
    // Both machines were ticked when the people were chosen, so the worker's share of 0.7 has to
    // appear at 1 and at 2.
    await expect(onTop(clerk).getByText(/1 \(0\.7\)、2 \(0\.7\)/)).toBeVisible()
  })

  await test.step('the successor is in the records', async () => {
    await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
    await fillReplacement(leader, worker.name, third.workCode, '15')
    await confirm(leader)
    await expect(message(leader)).toContainText('更换成功')
    await onTop(leader).locator('.person').filter({ hasText: worker.name }).getByRole('button', { name: '更换记录' }).tap()
    // The replacement was given an hour but no minutes, so the pattern leaves these open. 10:00 is
    // the start of the shift, and 15 is the hour that was passed.
    await expect(onTop(leader).getByText(/^10:00-15:\d\d$/)).toBeVisible()
    await expect(onTop(leader).getByText(third.name)).toBeVisible()
    await goBack(leader)
    // The replacement begins later, so the machine still has its worker.
    await onTop(leader).getByRole('button', { name: '设备分配/绑定' }).tap()
    await expect(card(leader, '1号')).toContainText(worker.name)
    await card(leader, '1号').tap()
    await onTop(leader).getByRole('button', { name: '开始分配人员' }).tap()
    await choosePeople(leader, mate.workCode)
    // Assigning somebody to the machine now would override the planned replacement, so the dialog
    // names the successor who would lose it. The question stays unanswered, and the mate isn't
    // assigned.
    await expect(leader.getByRole('dialog').last()).toContainText(new RegExp(`已安排的替岗不再生效：${third.name} 15:\\d\\d`))
    // These 72 minutes have to carry the clock past the planned start at 15 o'clock. The reload
    // then drops the open question, and the machine must have passed to the successor without any
    // further action by the leader.
    world.clock.advance(1.2 * HOUR)
    await leader.reload()
    await expect(card(leader, '1号')).toContainText(third.name)
    await expect(card(leader, '1号')).not.toContainText(worker.name)
  })
})

test('a leader whose colleague was faster reads who is at the machine now, and keeps the choice', async ({ world, signIn }) => {
  const [worker, mate, third] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person, Person]
  // The same account on two phones stands for two leaders with equal rights to the same machines.
  const [slow, fast] = [await signIn('zlzz', { at: management }), await signIn('zlzz', { at: management })]
  const choose = async (leader: Page, person: Person) => {
    await onTop(leader).getByRole('button', { name: '开始分配人员' }).tap()
    await choosePeople(leader, person.workCode)
  }
  // The slow phone opens its picker before the fast one assigns anybody. What it knows about
  // machine 1 therefore dates from before the change, and the later question depends on that.
  await card(slow, '1号').tap()
  await onTop(slow).getByRole('button', { name: '开始分配人员' }).tap()
  await card(fast, '1号').tap()
  await choose(fast, mate)
  await expect(message(fast)).toContainText('分配成功')
  // Four minutes are enough for the page to load its machines again. The card already shows the
  // mate, but the leader has the picker in front of it, so the question must still come.
  world.clock.advance(4 * MINUTE)
  await expect(card(slow, '1号'), 'the page renews itself below the picker').toContainText(mate.name)

  await choosePeople(slow, third.workCode)
  await expect(question(slow)).toContainText(`：${mate.name}`)
  // Going back to look must not lose the chosen person: the next confirmation brings the question
  // again although nobody is picked a second time.
  await answer(slow, '先看看')
  await confirm(slow)
  await answer(slow, '仍然提交')
  await expect(message(slow)).toContainText('分配成功')
  await expect(card(slow, '1号')).toContainText(third.name)

  await test.step('the question before a copy of the last shift names the machines that were changed', async () => {
    // Machine 1 now has the third person, unlike in the last shift, so it is the one to be named.
    // Cancelling leaves the assignments as they are for the next step.
    await tap(fast, '复用上一个班')
    await expect(fast.getByRole('dialog')).toContainText('以下机台的人员与上一个班不同：1')
    await answer(fast, '取消')
  })

  await test.step('a worker who has been replaced meanwhile isn\'t replaced again', async () => {
    for (const leader of [slow, fast]) await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
    // The slow phone must have loaded its list before the fast one replaces the worker. Otherwise
    // it could already show the new state, and there would be no outdated entry to submit.
    await expect(onTop(slow).locator('.person').filter({ hasText: worker.name })).toBeVisible()
    await fillReplacement(fast, worker.name, mate.workCode)
    await confirm(fast)
    await expect(message(fast)).toContainText('更换成功')
    await fillReplacement(slow, worker.name, third.workCode)
    await confirm(slow)
    await expect(message(slow)).toContainText(`${worker.name}已离岗`)
    // The form has to close too, because it is about somebody who is no longer at work.
    await expect(slow.getByRole('dialog')).toHaveCount(0)
  })
})

test('a leader reads that a worker gets back the shift that a colleague has just cancelled', async ({ world, signIn }) => {
  const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person]
  const [slow, fast] = [await signIn('zlzz', { at: management }), await signIn('zlzz', { at: management })]
  // The picker is open before the other phone cancels the shift, so the worker was still scheduled
  // when this leader began.
  await card(slow, '1号').tap()
  await onTop(slow).getByRole('button', { name: '开始分配人员' }).tap()

  await onTop(fast).getByRole('tab', { name: '单人快速调班' }).tap()
  await onTop(fast).getByText('请选择人员').tap()
  await choosePeople(fast, worker.workCode)
  // The worker has a shift on this day, so the same tap and confirmation that would add a shift on
  // a free day cancel this one.
  await dayOn(fast, '18').tap()
  await confirm(fast)
  await expect(message(fast)).toContainText('取消成功')

  await choosePeople(slow, worker.workCode)
  await expect(question(slow)).toContainText(`${worker.name}：排班已取消，仍然提交会恢复其排班`)
  await answer(slow, '仍然提交')
  await expect(message(slow)).toContainText('分配成功')
  // The roster itself is read here, because the success message alone wouldn't prove that the
  // cancelled shift is back.
  expect(dayOf(world, worker, '2025-06-18')).toMatchObject({ flag: 0 })
})

test('before a change of a past shift, a leader reads what the worker loses', async ({ world, signIn }) => {
  const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person]
  // The shift ended at 22:00, an hour and a half earlier. The clock is set before the leader signs
  // in, so the page opens with the shift already past.
  world.clock.set('2025-06-18 23:30:00')
  const leader = await signIn('zlzz', { at: management })
  const asked = leader.getByRole('dialog')
  await card(leader, '1号').tap()
  await tap(leader, '重置人员')
  // Each warning is cancelled before the next one is asked for, so the worker still has the
  // machines and the shift that the later dialogs list.
  for (const text of ['机台：1', worker.name, '产量和工资不再计给原人员']) await expect(asked).toContainText(text)
  await answer(leader, '取消')

  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  await onTop(leader).locator('.person').filter({ hasText: worker.name }).getByRole('button', { name: '删除' }).tap()
  // Deleting a person concerns a range of machines that begins with 1, while the reset above
  // concerned just the ticked one.
  for (const text of [worker.name, '负责机台：1–', '产量和工资不再计给原人员']) await expect(asked).toContainText(text)
  await answer(leader, '取消')

  await onTop(leader).getByRole('tab', { name: '单人快速调班' }).tap()
  await onTop(leader).getByText('请选择人员').tap()
  await choosePeople(leader, worker.workCode)
  await dayOn(leader, '18').tap()
  for (const text of ['负责机台1–', '当班的工时、产量和工资都不再计入']) await expect(asked).toContainText(text)
})

test('a leader who cancels a running shift reads which machine a colleague has added meanwhile', async ({ world, signIn }) => {
  const [worker, mate] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person]
  // With the work code in the address, the worker's calendar is there at once, and no tab or
  // person has to be chosen.
  const leader = await signIn('zlzz', { at: `${management}?workCode=${worker.workCode}` })
  await dayOn(leader, '18').tap()
  // Waiting for the list of machines makes sure that the page has read the old state before the
  // colleague changes it.
  await expect(leader.getByRole('dialog')).toContainText('将离开的机台')

  // The colleague needs no page: this phone sends its requests directly to the simulated back end.
  const colleague = phoneOf(world, 'zlzz')
  const shift = { planTime: '2025-06-18', shiftGroupName: '甲', shiftCodeName: '早班', workProcedures: '络筒工序', jobCatelog: 'Operate' }
  const rows = await colleague.get('mesmultidata/shiftManagement/queryMachineAllocation', shift)
  // A row of the mate is needed, since the machine has to be new to the worker. The last one is
  // taken, and the pattern below expects its number after a separator, behind machines that the
  // worker already had.
  const row = rows.findLast(({ jobNumber }: { jobNumber: string }) => jobNumber === mate.workCode)
  // One request takes the machine from the mate and gives it to the worker with the full share of
  // 1, so it changes hands without a moment in which nobody or both have it.
  await colleague.post('mesmultidata/shiftManagement/addMachineAllocation',
    [{ ...row, isDelete: 1 }, { ...row, isAdd: 1, jobNumber: worker.workCode, machineProportion: 1 }], shift)

  await confirm(leader)
  const machines = new RegExp(`负责机台.*、${row.machineNo}`)
  await expect(question(leader)).toContainText(machines)
  await test.step('and reads it again if the shift ends meanwhile', async () => {
    // One minute after the end of the shift, the answer belongs to a question about a running
    // shift. Instead of cancelling, the page tells what is lost after the shift. The sheet stays
    // open with the new machine in its list, and it takes another confirmation to cancel.
    world.clock.set('2025-06-18 22:01:00')
    await answer(leader, '仍然提交')
    await expect(message(leader)).toContainText('当班的工时、产量和工资都不再计入')
  })
  await expect(leader.getByRole('dialog')).toContainText(machines)
  await confirm(leader)
  await expect(message(leader)).toContainText('取消成功')
})

test('machines that load late aren\'t taken for a colleague\'s change', async ({ world, signIn }) => {
  const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person]
  // The failure is set before the page opens, so the sheet appears without the worker's machines.
  world.switches.fail('queryMyBoundMachine')
  const leader = await signIn('zlzz', { at: `${management}?workCode=${worker.workCode}` })
  await dayOn(leader, '18').tap()
  await expect(leader.getByRole('dialog')).toContainText('已上班')
  world.switches.clear()
  // The machines can be loaded from now on, but the sheet has no earlier list to compare them
  // with. Taking the missing list for an empty one would raise the question about a colleague
  // here, and the success message wouldn't come.
  await confirm(leader)
  await expect(message(leader)).toContainText('取消成功')
})

test('somebody who rests hasn\'t worked in the running shift', async ({ world, signIn }) => {
  const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person]
  // The records of this one answer are rewritten on their way to the page, while the roster stays
  // as it is. Without the change, the running shift would be described as already worked, as in
  // the test before.
  world.switches.change(content => changeRecords(content, day => ({ ...day, operationFlag: 3 })), 'getEmployeeShiftSchedulingData')
  const leader = await signIn('zlzz', { at: `${management}?workCode=${worker.workCode}` })
  await dayOn(leader, '18').tap()
  await expect(leader.getByRole('dialog')).toContainText('状态休息')
  await expect(leader.getByRole('dialog')).not.toContainText('已上班')
})

test('after a shift, people whose times are missing can be replaced, and the warnings are the same', async ({ world, signIn }) => {
  const [leaver, successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person]
  world.clock.set('2025-06-18 22:20:00')
  // Fields whose names end in StartTime or EndTime become undefined, so the page can't read from
  // the rows that the shift ended at 22:00. At 22:20 it must still give the warning for a past
  // shift and accept 20 o'clock as the time of a replacement.
  world.switches.change(content => changeRecords(content, row =>
    changeFields(row, (value, name) => /(Start|End)Time$/.test(name) ? undefined : value)), 'queryMachineAllocation')
  const leader = await signIn('zlzz', { at: management })
  await card(leader, '1号').tap()
  await tap(leader, '重置人员')
  await expect(leader.getByRole('dialog')).toContainText('产量和工资不再计给原人员')
  await answer(leader, '取消')
  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  await fillReplacement(leader, leaver.name, successor.workCode, '20')
  await confirm(leader)
  await expect(message(leader)).toContainText('更换成功')
})

test('a leader can\'t cancel the shift of a sub-team that a colleague has changed meanwhile', async ({ world, signIn }) => {
  const phone = await signIn('xsgdz', { at: 'mod/WXGDZ/shiftManagement/shiftManagement?mode=cb' })
  await onTop(phone).getByRole('tab', { name: '单人快速调班' }).tap()
  await onTop(phone).getByText('请选择组').tap()
  await phone.getByRole('dialog').getByText('细纱揩车工一组').tap()
  await confirm(phone)

  const colleague = phoneOf(world, 'xsgdz')
  // The name alone might fit a team of another factory, so the factory of the team's first
  // candidate is compared with that of the signed-in person as well.
  const team = subTeams(world).find(({ name, candidates }) => name === '细纱揩车工一组' && candidates[0]!.factory === colleague.person.factory)!
  // The second member is the one who gets a shift back, so true is expected in the second place of
  // the lists below.
  const [day, jobNumber] = ['2025-06-23', team.members[1]!.workCode]
  const cancelAll = () =>
    colleague.put('mesmultidata/shiftManagement/deleteShiftSchedulingData', { planTime: day, shiftTeamId: team.id })
  // A flag below 2 counts as working. The roster is read anew at each call, so the result shows
  // what was stored and not what the phone displays.
  const working = () => team.members.map(person => dayOf(world, person, day)!.flag < 2)
  const open = async (title: string) => {
    await dayOn(phone, '23').tap()
    await expect(phone.getByRole('dialog')).toContainText(title)
  }

  await open('取消排班')
  // The sheet was opened while the team was scheduled. The colleague cancels the whole day and
  // then gives one member a shift, which leaves 1 of 4 at work and the sheet outdated.
  await cancelAll()
  const [option] = await colleague.get('mesmultidata/shiftManagement/queryShiftGroupsByPlanTime', { planTime: day, jobNumber, queryType: 1 })
  await colleague.post('mesmultidata/shiftManagement/addEmployeeShiftSchedulingData', [{ ...option, jobNumber }])
  await confirm(phone)
  await expect(question(phone)).toContainText(`${day}：白班（1/4人）`)
  // The confirmation led to the question and hasn't cancelled anything yet: the second member
  // still works.
  expect(working()).toEqual([false, true, false, false])
  await answer(phone, '先看看')

  await test.step('the sheet closes, since its button would now undo the colleague\'s change', async () => {
    // The sheet is opened again and now starts from one person at work. After the colleague has
    // cancelled that shift too, there is nothing left to cancel, so a message takes the place of
    // the question.
    await open('取消排班')
    await cancelAll()
    await confirm(phone)
    await expect(message(phone)).toHaveText('小组当天没有排班')
    await expect(phone.getByRole('dialog')).toHaveCount(0)
    expect(working()).toEqual([false, false, false, false])
  })
})

test('a day whose form closed after a colleague\'s change doesn\'t open by itself for the next person', async ({ world, signIn }) => {
  const [first, second] = colleaguesOf(world, personBy(world, 'username', 'dqwxg')!) as [Person, Person]
  const phone = await signIn('eleforeman', { at: `mod/WXGDZ/shiftManagement/shiftManagement?singlePersonnel=1&workCode=${first.workCode}` })
  await dayOn(phone, '23').tap()
  const dialog = phone.getByRole('dialog')
  // The title shows that the day was still free when the form opened, which is why the colleague's
  // shift is a change.
  await expect(dialog).toContainText('调整排班')

  const colleague = phoneOf(world, 'eleforeman')
  const asked = { planTime: '2025-06-23', jobNumber: first.workCode, queryType: 1 }
  // The first shift on offer is taken and sent back with the worker's number. It is the 早班 from
  // 10:00 that the message names.
  const [option] = await colleague.get('mesmultidata/shiftManagement/queryShiftGroupsByPlanTime', asked)
  await colleague.post('mesmultidata/shiftManagement/addEmployeeShiftSchedulingData', [{ ...option, jobNumber: first.workCode }])
  await confirm(phone)
  await expect(message(phone)).toContainText('其他负责人已将该日排班改为早班 10:00')
  await expect(dialog).toHaveCount(0)

  await onTop(phone).getByText(first.name).tap()
  await choosePeople(phone, second.workCode)
  // The new name has to be there first. Without this wait, the check for no dialog could pass
  // before the page has turned to the second person.
  await expect(onTop(phone).getByText(`，${second.name}`)).toBeVisible()
  await expect(dialog).toHaveCount(0)
})

test('the requested worker is selected once the list of people has loaded', async ({ world, signIn }) => {
  const { workCode, name } = personBy(world, 'username', 'dqwxg')!
  // The work code from the address can't be matched with a person while this list is missing. The
  // page must keep the code through the failure, so that the retry selects the worker without
  // another tap.
  world.switches.fail('queryAllocationPerson', '服务器繁忙')
  const leader = await signIn('eleforeman', { at: `mod/WXGDZ/shiftManagement/shiftManagement?workCode=${workCode}` })
  await expect(onTop(leader).getByText('服务器繁忙')).toBeVisible()
  world.switches.clear()
  await onTop(leader).getByText('重试').tap()
  await expect(onTop(leader).getByText(name)).toBeVisible()
})

test('a list of teams that fails to load isn\'t shown as empty', async ({ world, signIn }) => {
  world.switches.fail('teamleader/queryData', '服务器繁忙')
  const leader = await signIn('xsgdz', { at: 'mod/WXGDZ/shiftManagement/shiftManagement?mode=cb' })
  await onTop(leader).getByRole('tab', { name: '单人快速调班' }).tap()
  // Opening the choice of teams is what brings the failure into view; the message of the back end
  // has to stand where the teams would be.
  await onTop(leader).getByText('请选择组').tap()
  await expect(leader.getByRole('dialog').getByText('服务器繁忙')).toBeVisible()
})

test('after the shift, a leader can still record who took over before the replacement that was entered first', async ({
  world,
  signIn,
}) => {
  const [leaver, last, first] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person, Person]
  world.clock.set('2025-06-18 22:20:00')
  const leader = await signIn('zlzz', { at: management })
  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  const entry = onTop(leader).locator('.person').filter({ hasText: leaver.name })
  // The later replacement is entered first. The leaver's time then runs until 21:00, and the
  // second entry shortens it to 20:00. The person entered second fills the gap from 20:00 to
  // 21:00, and the one entered first keeps the time from 21:00.
  for (const [successor, hour] of [[last, '21'], [first, '20']] as const) {
    await fillReplacement(leader, leaver.name, successor.workCode, hour)
    await confirm(leader)
    await expect(entry).toContainText(`10:00-${hour}:00`)
  }
  await entry.getByRole('button', { name: '更换记录' }).tap()
  await expect(onTop(leader).getByText('20:00-21:00', { exact: true })).toBeVisible()
})

test('after the shift, a lost correction of a replacement isn\'t taken for the replacement that it corrects', async ({ world, signIn }) => {
  const [leaver, successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person]
  world.clock.set('2025-06-18 22:20:00')
  const leader = await signIn('zlzz', { at: management })
  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  // Both rounds send the same successor and the same hour. The first one is stored, so a matching
  // replacement already exists when the second request gets lost, and finding it proves nothing
  // about the second.
  for (const told of ['更换成功', '网络连接不可用']) {
    await fillReplacement(leader, leaver.name, successor.workCode, '20')
    await confirm(leader)
    await expect(message(leader)).toContainText(told)
    // Set at the end of the round, so that the first request still gets through and the second one
    // is dropped.
    world.switches.drop('addMachineAllocationSwap')
  }
})

test('after the shift, a leader isn\'t told that somebody who left early is removed if the request was lost', async ({ world, signIn }) => {
  const [leaver, successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person]
  const leader = await signIn('zlzz', { at: management })
  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  // Without an hour, the replacement takes effect at the current time, so the leaver has gone
  // before the shift ends.
  await fillReplacement(leader, leaver.name, successor.workCode)
  await confirm(leader)
  await expect(message(leader)).toContainText('更换成功')
  world.clock.set('2025-06-18 22:20:00')
  await leader.reload()
  await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
  // The leaver had already left the machines before this request. Not finding them there is
  // therefore no sign that the deletion has worked, and the page must report the lost connection.
  world.switches.drop('deleteMachineAllocationPerson')
  await onTop(leader).locator('.person').filter({ hasText: leaver.name }).getByRole('button', { name: '删除' }).tap()
  await confirm(leader)
  await expect(message(leader)).toContainText('网络连接不可用')
})

test('before 10:00, a leader begins with the day of the running shift, or with today if the own group works next', async ({ world, signIn }) => {
  const leader = await signIn('zlzz', { at: management })
  // At 00:20 on the 19th, the running shift began on the 18th, and the own group doesn't start
  // again until 22:00, so the 18th is shown. At 09:40 on the 20th, the own night shift of the 19th
  // is still running. At 00:20 on the 21st, the own group is next at 10:00, so that day comes
  // before the running shift of the 20th.
  for (const [time, day, shift] of [
    ['2025-06-19 00:20:00', '06-18', '甲 10:00-22:00'],
    ['2025-06-20 09:40:00', '06-19', '甲 22:00-10:00'],
    ['2025-06-21 00:20:00', '06-21', '甲 10:00-22:00'],
  ] as const) {
    world.clock.set(time)
    await world.clock.settled
    await leader.reload()
    for (const text of [day, shift]) await expect(onTop(leader).getByText(text, { exact: true }), time).toBeVisible()
  }

  await test.step('a leader who returns after a later shift has begun doesn\'t change an earlier day by mistake', async () => {
    // The page is hidden and shown again without a reload, so it has to decide by itself on its
    // return whether to keep the day that it had.
    const comeBack = async (time: string, day: string) => {
      await setVisibility(leader, 'hidden')
      world.clock.set(time)
      await world.clock.settled
      await setVisibility(leader, 'visible')
      await expect(onTop(leader).getByText(day, { exact: true }), time).toBeVisible()
    }
    world.clock.set('2025-06-20 00:20:00')
    await leader.reload()
    await expect(onTop(leader).getByText('06-19', { exact: true })).toBeVisible()
    // The night shift ends at 10:00 while the page is in view. The first return comes 88 minutes
    // after this time and keeps the 19th; the second comes after the next shift has begun at 22:00
    // and moves on to the 20th.
    world.clock.set('2025-06-20 10:42:00')
    await world.clock.settled
    await comeBack('2025-06-20 12:10:00', '06-19') // The leader may still be correcting the night shift.
    await comeBack('2025-06-20 23:40:00', '06-20')
    await comeBack('2025-06-23 12:00:00', '06-23')
    await comeBack('2025-06-24 08:30:00', '06-24') // The leader's next shift begins at 10:00.
  })
})

test('a leader keeps the shift that is shown, even if the back end lists another one first later', async ({ world, signIn }) => {
  const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person]
  const leader = await signIn('zlzz', { at: management })
  await expect(card(leader, '1号')).toContainText(worker.name)
  const reload = async (path: string) => {
    // The wait starts before the clock moves, since a request sent during the jump would otherwise
    // be missed. The address is decoded so that Chinese text in it can be compared.
    const asked = leader.waitForRequest(new RegExp(path))
    world.clock.advance(4 * MINUTE)
    return decodeURIComponent((await asked).url())
  }
  // The list is copied first because reverse works in place and would turn round the content that
  // was passed in.
  const reverse = () => world.switches.change(content => [...content as unknown[]].reverse(), 'queryShiftGroupsByPlanTime')
  reverse()
  await reload('queryShiftGroupsByPlanTime')
  // This waits for a further renewal, after the reversed list has been requested. If the page
  // simply took the first entry, the machines would now be requested for another group than 甲.
  expect(await reload('queryMachineAllocation')).toContain('shiftGroupName=甲')

  // The usual order has to be back before the form opens, so that the list turns round while a
  // shift is already selected.
  world.switches.clear()
  await onTop(leader).getByRole('tab', { name: '单人快速调班' }).tap()
  await onTop(leader).getByText('请选择人员').tap()
  await choosePeople(leader, worker.workCode)
  await dayOn(leader, '20').tap()
  const shifts = leader.getByRole('dialog').locator('.tile')
  await expect(shifts).toHaveText(['早班', '晚班'])
  reverse()
  await reload('queryShiftGroupsByPlanTime')
  await expect(shifts).toHaveText(['晚班', '早班'])
  // The selection goes with the shift and not with the position: 早班 was first and is now last, but
  // still pressed.
  await expect(shifts.last()).toHaveAttribute('aria-pressed', 'true')
})

test.describe('in a night shift', () => {
  // At 03:30, the shift that began at 22:00 on the 18th is running, so the calendar day and the
  // day of the shift differ.
  test.use({ start: '2025-06-19 03:30:00' })

  test('a replacement is recorded on its own day, and the shift on the day of its start', async ({ world, signIn }) => {
    const [leaver, successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!) as [Person, Person]
    const leader = await signIn('zlzz', { at: management })
    await expect(onTop(leader).getByText('06-18', { exact: true })).toBeVisible()
    await onTop(leader).getByRole('button', { name: '人员替换' }).tap()
    await fillReplacement(leader, leaver.name, successor.workCode)
    // The time is shown twice: as the end for the person who leaves, and as the start for the successor.
    await expect(leader.getByRole('dialog').getByText('06-19 03:30')).toHaveCount(2)
    const sent = leader.waitForRequest(/addMachineAllocationSwap/)
    await confirm(leader)
    // The replacement carries the calendar day on which it happens, the 19th, while the record
    // below files the shift under the 18th. With the day of the shift, it would lie before the
    // shift's start.
    expect((await sent).postDataJSON()).toMatchObject({ actualStartTime: '2025-06-19 03:30:00.0000000' })
    await onTop(leader).getByRole('button', { name: '更换记录' }).first().tap()
    await expect(onTop(leader).getByText('22:00-03:30')).toBeVisible()
    await expect(onTop(leader).getByText('2025-06-18 络筒工序 晚班')).toBeVisible()
  })
})

test.describe('when a shift ends', () => {
  // Two minutes before the end at 10:00, so the 8 minutes that the tests add lead to 10:06, into
  // the next shift.
  test.use({ start: '2025-06-19 09:58:00' })

  test('a leader is told so before people are assigned to it, and comes back to the next one', async ({ world, signIn }) => {
    const [worker] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!)
    const leader = await signIn('zlzz', { at: management })
    const dialog = leader.getByRole('dialog')
    const assign = onTop(leader).getByRole('button', { name: '开始分配人员' })
    await card(leader, '1号').tap()
    await assign.tap()
    // The picker must be open before the clock moves; after the end, the button leads to a
    // question first, as the second attempt below shows.
    await expect(dialog.getByPlaceholder('请搜索人员')).toBeVisible()
    world.clock.advance(8 * MINUTE)
    await choosePeople(leader, worker!.workCode)
    await expect(dialog.last()).toContainText('该班次已结束')
    // Two dialogs lie on top of each other: the question is cancelled first, then the picker
    // beneath it by the button in its header.
    await dialog.last().getByText('取消').tap()
    await dialog.locator('header').getByRole('button', { name: '取消' }).tap()

    await assign.tap()
    await expect(dialog).toContainText('该班次已结束')
    await answer(leader, '取消')
    await expect(dialog).toHaveCount(0)

    await expect(onTop(leader).getByText('06-18', { exact: true })).toBeVisible()
    await onTop(leader).getByRole('tab', { name: '单人快速调班' }).tap()
    // The page stays with the old shift while the leader works on it. Leaving the tab and
    // returning is what moves it on to the 19th.
    await onTop(leader).getByRole('tab', { name: '机台绑定/换人' }).tap()
    await expect(onTop(leader).getByText('06-19', { exact: true })).toBeVisible()
  })

  test('people aren\'t put at a machine after a question that was asked during the shift', async ({ world, signIn }) => {
    const [, successor] = colleaguesOf(world, personBy(world, 'username', 'zldcg')!)
    const leader = await signIn('zlzz', { at: management })
    await card(leader, '1号').tap()
    await onTop(leader).getByRole('button', { name: '开始分配人员' }).tap()
    const colleague = phoneOf(world, 'zlzz')
    const shift = { planTime: '2025-06-18', shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }
    const [row] = await colleague.get('mesmultidata/shiftManagement/queryMachineAllocation', shift)
    // The machine loses its person after the leader has opened the picker, so the choice leads to
    // a question while the shift is still running.
    await colleague.post('mesmultidata/shiftManagement/deleteMachineAllocationPerson', [row.itemId])
    await choosePeople(leader, successor!.workCode)
    await expect(question(leader)).toContainText('暂无负责人')
    // The question stays open while the shift ends, so agreeing to it doesn't cover the effect on
    // output and wages of a past shift. Nothing is assigned, the reason is shown, and a new
    // confirmation leads to the question for an ended shift.
    world.clock.advance(8 * MINUTE)
    await answer(leader, '仍然提交')
    await expect(message(leader)).toContainText('当班的产量和工资计给新分配的人员')
    await expect(card(leader, '1号')).toContainText('暂无负责人')
    await confirm(leader)
    await expect(leader.getByRole('dialog').last()).toContainText('该班次已结束')
  })

  test('people aren\'t taken from a machine after a question that was asked during the shift', async ({ world, signIn }) => {
    const leader = await signIn('zlzz', { at: management })
    await card(leader, '1号').tap()
    await tap(leader, '重置人员')
    await expect(leader.getByRole('dialog')).toContainText('该班次正在进行中')
    // The leader agreed to a reset during the shift, but confirms it at 10:06. The machine must
    // keep its person, and the message tells what a reset would mean now.
    world.clock.advance(8 * MINUTE)
    await confirm(leader)
    await expect(message(leader)).toContainText('产量和工资不再计给原人员')
    await expect(card(leader, '1号')).not.toContainText('暂无负责人')
  })
})

test('a shift assigned by a foreman is in the worker\'s calendar until it is removed', async ({ world, signIn }) => {
  const foreman = await signIn('eleforeman')
  await homeCard(foreman, 'HomeSchedule/WXDQGDZ')
  await tap(foreman, '运转调班')
  await onTop(foreman).getByRole('tab', { name: '单人快速调班' }).tap()
  await onTop(foreman).getByText('请选择人员').tap()
  await choosePeople(foreman, personBy(world, 'username', 'dqwxg')!.workCode)

  const worker = await signIn('dqwxg')
  // The same tap and confirmation add a shift on a free day and cancel it on a scheduled one, so
  // the expected message tells the two apart. The worker's phone is reloaded to read the calendar
  // anew.
  const change = async (day: string, told: string) => {
    await dayOn(foreman, day).tap()
    await confirm(foreman)
    await expect(message(foreman)).toContainText(told)
    await worker.reload()
    await homeCard(worker, 'HomeSchedule/DQWXG')
    await tap(worker, '整月')
  }
  await change('23', '调整成功')
  await expect(dayOn(worker, '23')).toHaveText(/早|晚/)
  await change('23', '取消成功')
  // The exact text means that the cell holds nothing but the number of the day, so no trace of the
  // shift is left.
  await expect(dayOn(worker, '23')).toHaveText('23')
  await change('2', '超过4小时')
})
