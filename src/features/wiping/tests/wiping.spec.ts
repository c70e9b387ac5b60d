/*
 * Drives the phones of several users in a browser against one shared mill world, from starting a
 * wiping to scoring its hand-over. Taps go through the pages, while requests through phoneOf play
 * a colleague or a second phone, or read back what the mill has stored. Machines are mostly picked
 * by their state in the world, not by a fixed number. Tests about conflicts depend on their order:
 * a page or dialog is opened first, the world changes behind it, and only then does the user
 * confirm. The scoring tests share openScore, which completes a running wiping by request and
 * opens its form.
 */
import type { Page } from '@playwright/test'
import { MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { people, personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import type { PhoneOptions } from '../../../../tests/phone'
import { answer, goBack, homeCard, message, onTop, tap } from '../../../../tests/touch'
import { choose, confirm, deduct, items, rowOf, scoreAll, submit, today, wipingOf, wipings, type Row } from './wipings'

const home = 'mod/main/home'
/**
 * A locator searches again at each use, so it still fits after the card has been redrawn.
 */
const card = (phone: Page, id: string) => phone.locator(`[data-section="${id}"]`)

async function act(phone: Page, button: string, machineNo: string) {
  // The name must match exactly, since '加入' is also a part of '已加入'.
  await rowOf(phone, machineNo).getByRole('button', { name: button, exact: true }).tap()
  await confirm(phone)
  // Waiting for the message keeps the caller from going on before the mill has answered.
  await expect(message(phone)).toHaveText('操作成功')
}

/** Moves the wiping of a machine in the plan from today to tomorrow. */
async function moveToTomorrow(phone: Page, machineNo: string) {
  // The days are fixed numbers, so this works only in a world whose today is the 18th.
  await onTop(phone).locator('.day').filter({ hasText: '18日' }).getByRole('button', { name: machineNo, exact: true }).tap()
  await phone.getByText('请选择', { exact: true }).tap()
  await phone.getByRole('dialog').getByRole('button', { name: '19', exact: true }).tap()
  await confirm(phone)
}

/**
 * A wiping that is overdue from an earlier day doesn't count, although its status is 0 too.
 */
const isWaiting = ({ status, planStartDate }: Row) => status === 0 && planStartDate === today

test('a frame passes from its leader over an electrician and a coach back to the operators', async ({ world, signIn }) => {
  // Triples the time limit, because five phones sign in one after the other.
  test.slow()
  const leader = await signIn('xskczz', { at: home })
  const foreman = await signIn('eleforeman', { at: home })
  const figure = (await homeCard(foreman, 'HomeWipingStatistics')).getByRole('button', { name: '电气加入台数' })
  // parseInt reads the digits at the start and ignores the unit behind them. A text without
  // leading digits gives NaN.
  const joined = async () => parseInt(await figure.textContent() ?? '')
  // Waits until the figure has loaded, as `before` would otherwise be NaN and the comparison
  // further down could not hold.
  await expect(figure).toContainText(/\d台/)
  const before = await joined()

  // This locator depends on the start button. Once that is gone it points to another row, so the
  // number is read before the tap and later steps find the row by that number.
  const first = card(leader, 'HomeWipingOrderZone').getByRole('row').filter({ has: leader.getByRole('button', { name: '开始' }) }).first()
  const machineNo = (await first.getByRole('cell').first().textContent())!.trim()
  await first.getByRole('button', { name: '开始' }).tap()
  await confirm(leader)
  await expect(message(leader)).toHaveText('操作成功')
  // The id is kept for the result page, which the operator opens by address at the end.
  const { id } = await wipingOf(world, 'xskczz', row => row.machineNo === machineNo && row.status === 1)

  const electrician = await signIn('dqwxg', { at: 'mod/wiping/wipingOrderList' })
  await choose(electrician, '细纱')
  await act(electrician, '加入', machineNo)
  await expect(rowOf(electrician, machineNo)).toContainText('已加入')

  // The foreman's card was loaded before the electrician joined, so it has to be refreshed.
  await card(foreman, 'HomeWipingStatistics').getByRole('button', { name: '刷新' }).tap()
  await expect.poll(joined).toBe(before + 1)
  await figure.tap()
  await choose(foreman, '细纱')
  await rowOf(foreman, machineNo).tap()
  await expect(onTop(foreman).getByText(phoneOf(world, 'dqwxg').person.name)).toBeVisible()
  await expect(onTop(foreman).getByRole('row')).toHaveCount(2)

  await card(leader, 'HomeWipingOrderZone')
    .getByRole('row')
    .filter({ has: leader.getByRole('cell', { name: machineNo, exact: true }) })
    .tap()
  await tap(leader, '完成揩车')
  await confirm(leader)
  // The button disappears once the wiping is complete. The coach signs in only after that.
  await expect(onTop(leader).getByRole('button', { name: '完成揩车' })).toHaveCount(0)

  const coach = await signIn('xscoach', { at: home })
  // Takes the phone as a parameter because leader and coach both have this card, and the inner
  // locator must belong to the same page as the outer one.
  const handedOver = (phone: Page) =>
    card(phone, 'HomeHandOver')
      .getByRole('row')
      .filter({ has: phone.getByRole('cell', { name: machineNo, exact: true }) })
  await homeCard(coach, 'HomeHandOver')
  // The coach taps before the leader has scored and must be turned away, as the leader's score
  // comes first.
  await handedOver(coach).tap()
  await expect(message(coach)).toHaveText('揩车组长还未评分')

  await goBack(leader)
  await homeCard(leader, 'HomeHandOver')
  await handedOver(leader).tap()
  // 2.5 points are within the ten that still pass. The coach later deducts 11 and so reaches the
  // opposite verdict, which shows that the two scores are kept apart.
  await scoreAll(leader, '2.5')
  await submit(leader)
  await expect(handedOver(leader)).toContainText('合格')

  await card(coach, 'HomeHandOver').getByRole('button', { name: '刷新' }).tap()
  await expect(handedOver(coach)).toContainText('合格')
  await handedOver(coach).tap()
  await scoreAll(coach, '11')
  await submit(coach)
  await expect(handedOver(coach)).toContainText('不合格')

  const spinner = await signIn('xsdcg', { at: `mod/wiping/wipingCheckResult?yearMonth=${today}&taskId=${id}` })
  // The value is the element right behind its label.
  const getValue = (label: string) => onTop(spinner).getByText(label, { exact: true }).locator('+ *')
  await expect(getValue('交车人')).toHaveText(phoneOf(world, 'xskczz').person.name)
  await expect(getValue('交车人评价')).toHaveText('合格')
  await expect(getValue('检查人')).toHaveText(phoneOf(world, 'xscoach').person.name)
  await expect(getValue('检查人评价')).toHaveText('不合格')

  const { backwardStatDetails } = await phoneOf(world, 'xszz').get<{ backwardStatDetails: { machineNum: string, lastWipDay: number }[] }>(
    'mesmultidata/worktable/X/break/stat', { workStartTime: `${today} 10:00:00` })
  // The machine was wiped today, so zero days have passed since.
  expect(backwardStatDetails.find(({ machineNum }) => machineNum === machineNo)!.lastWipDay).toBe(0)
})

test('of two workers who start a frame at once only one succeeds, and the other reads who was faster', async ({ world, signIn }) => {
  const { machineNo } = await wipingOf(world, 'xsgdz', isWaiting)
  const phones = [
    await signIn('xskczz', { at: 'mod/KCG/wipingOrder/wipingOrderList' }),
    await signIn('xsgdz', { at: 'mod/WXGDZ/wiping/wipingOrderList' }),
  ]
  // Both dialogs are open before either is confirmed, so each user decides while the frame still
  // looks free.
  for (const phone of phones) await rowOf(phone, machineNo).getByRole('button', { name: '开始' }).tap()
  await Promise.all(phones.map(confirm))
  const told = await Promise.all(phones.map(phone => phone.getByText(/操作成功|已由.+开始揩车/).textContent()))
  // Either phone may win, so both lists are sorted. The success message ends up last in both,
  // since 操 sorts after 已.
  expect(told.sort()).toEqual([expect.stringMatching(/已由.+开始揩车/), '操作成功'].sort())
  for (const phone of phones) await expect(rowOf(phone, machineNo)).toContainText(/已开始|揩车中/)
})

test('a leader who starts a frame reads that the foreman has just moved it to another day', async ({ world, signIn }) => {
  const { machineNo } = await wipingOf(world, 'xsgdz', isWaiting)
  const leader = await signIn('xskczz', { at: 'mod/KCG/wipingOrder/wipingOrderList' })
  const foreman = await signIn('xsgdz', { at: 'mod/wiping/wipingPlan' })
  // The dialog opens while the plan still says today, and the foreman moves the frame before the
  // leader confirms.
  await rowOf(leader, machineNo).getByRole('button', { name: '开始' }).tap()
  await moveToTomorrow(foreman, machineNo)
  await expect(message(foreman)).toHaveText('修改成功')

  await confirm(leader)
  await expect(leader.getByRole('dialog')).toContainText('同事刚刚改过计划日期：2025-06-19')
  await answer(leader, '先看看')
  await expect(rowOf(leader, machineNo)).toHaveCount(0)
  // The leader chose to look first, so the start must not have gone through in spite of the
  // earlier confirmation.
  expect(await wipingOf(world, 'xsgdz', row => row.machineNo === machineNo), 'the frame goes on running').toBeUndefined()
})

test('a coach scores the tapped machine in the record of a month, and each machine keeps its own scores', async ({ world, signIn }) => {
  // Asks the mill anew at each call, so the state before and after the scoring can be compared.
  const record = () =>
    phoneOf(world, 'xscoach').get<{
      detailList: { wipingTaskId: string, machineNo: string, selfResult?: string, handoverResult?: string }[]
    }>('mesmultidata/wipingHandOver/X/wipingHandoverDetail', { yearMonth: '2025-06' })
  // A wiping waits for the coach when its leader has scored it and the hand-over has no result.
  const open = (await record()).detailList.filter(row => row.selfResult && !row.handoverResult)
  const tapped = open[0]!
  const phone = await signIn('xscoach', { at: `mod/wiping/wipingHandOverRecord?yearMonth=${today}&source=plan` })
  // A machine can have several wipings in a month. '合格--' picks one that its leader has passed and
  // the coach hasn't scored.
  await rowOf(phone, tapped.machineNo).filter({ hasText: '合格--' }).first().tap()
  await scoreAll(phone)
  await submit(phone)
  await expect(message(phone)).toHaveText('评分提交成功')
  const now = (await record()).detailList.filter(row => row.selfResult && !row.handoverResult)
  // Exactly one wiping may have left the waiting ones, and it must be the tapped one. A score
  // stored under another machine would show here.
  expect(open.filter(row => !now.some(other => other.wipingTaskId === row.wipingTaskId))).toEqual([tapped])
})

test('a coach whose colleague was faster reads the reason and finds the result, and no other machine takes the form', async ({ world, signIn }) => {
  // The faster colleague uses the same account from a second phone, so the messages below name
  // this person.
  const { get, post, person } = phoneOf(world, 'xscoach')
  const { detailList } = await get<{ detailList: { wipingTaskId: string, selfResult?: string, handoverResult?: string }[] }>(
    'mesmultidata/wipingHandOver/X/wipingHandoverDetail', { yearMonth: '2025-06' })
  const waiting = detailList.filter(row => row.selfResult && !row.handoverResult).map(row => row.wipingTaskId)
  const readResult = (taskId: string) => get<{ remark: string }>('mesmultidata/wipingHandOver/X/wipingEvaluationResult', { taskId })
  const results = await Promise.all(waiting.map(readResult))
  // Promise.all keeps the order, so the index in the results is also that in `waiting`. The chosen
  // wiping has a remark from its leader, which must not be mixed up with the coach's reason.
  const taskId = waiting[results.findIndex(({ remark }) => remark)]!
  const phone = await signIn('xscoach', { at: `mod/YZBZ/wiping/wipingCheckEvaluation?taskId=${taskId}&yearMonth=${today}` })
  await scoreAll(phone)
  const { evaluationContent } = await get<{ evaluationContent: object[] }>('mesmultidata/wipingHandOver/X/wipingEvaluationForm', { taskId })
  // Type 1 is the score of the coach and status 1 submits it, whereas saveElsewhere sends 0 for
  // both to store a leader's draft. The same points go to each item.
  const scoreElsewhere = (pointsDeducted: number, remark: string) => post('mesmultidata/wipingHandOver/X/saveSubmitWipingEvaluation',
    { taskId, type: 1, status: 1, remark, evaluationContent: evaluationContent.map(item => ({ ...item, pointsDeducted })) })

  // Five points on each of seven items make 35, which is more than ten and fails.
  await scoreElsewhere(5, '车尾有积花')
  // Saving still works although a result exists by now. Only submitting brings up the question.
  await saveForLater(phone)
  await submit(phone)
  await expect(phone.getByRole('dialog')).toContainText(`${person.name}：不合格，总扣分：35，车尾有积花`)
  await answer(phone, '先看看')
  await expect(onTop(phone).getByRole('button', { name: '检查结果' })).toBeVisible()

  // With no deductions the machine passes, and that ends the scoring: there is a message but no
  // choice to submit again.
  await scoreElsewhere(0, '锭子干净')
  await submit(phone)
  await expect(message(phone)).toHaveText(`已由${person.name}评分`)
  await expect(phone.getByRole('dialog'), 'a machine that has passed can\'t be scored again').toHaveCount(0)
  await expect(onTop(phone).getByText(`已由${person.name}评分`)).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '提交' })).toHaveCount(0)
  await tap(phone, '检查结果')
  await expect(onTop(phone).getByText('总扣分')).toBeVisible()
})

test('a lost score isn\'t taken for that of a colleague who was faster', async ({ world, signIn }) => {
  const own = personBy(world, 'username', 'xscoach')!
  // Someone with the same post in the same factory can score the same wiping, but the name must
  // differ for the message to tell them apart.
  const other = people(world).find(person => person.post === own.post && person.factory === own.factory && person.name !== own.name)!
  const { get, post } = phoneOf(world, other.username)
  const { detailList } = await get<{ detailList: { wipingTaskId: string, selfResult?: string, handoverResult?: string }[] }>(
    'mesmultidata/wipingHandOver/X/wipingHandoverDetail', { yearMonth: '2025-06' })
  const taskId = detailList.find(row => row.selfResult && !row.handoverResult)!.wipingTaskId
  const phone = await signIn('xscoach', { at: `mod/YZBZ/wiping/wipingCheckEvaluation?taskId=${taskId}&yearMonth=${today}` })
  await scoreAll(phone)
  // The mill gets the very same scores under the colleague's name, while the phone sees a broken
  // connection. Equal points alone therefore can't prove that the lost request arrived. With
  // times: 1 the next attempt goes through untouched.
  await phone.route(/saveSubmitWipingEvaluation/, async request => {
    await post('mesmultidata/wipingHandOver/X/saveSubmitWipingEvaluation', request.request().postDataJSON())
    await request.abort()
  }, { times: 1 })
  await submit(phone)
  await expect(message(phone)).toContainText('网络连接不可用')
  // The second attempt finds a stored score and must name the colleague instead of reporting its
  // own success.
  await submit(phone)
  await expect(message(phone)).toHaveText(`已由${other.name}评分`)
})

test('unsent scores stay while another machine is shown, and after they were saved', async ({ world, signIn }) => {
  const leader = phoneOf(world, 'xskczz')
  const own = (await wipings(world, 'xskczz')).filter(({ status, isTeamLeader }) => status === 1 && isTeamLeader)
  // Only finished wipings can be scored, so all running ones of this leader are completed. The
  // test needs at least two.
  for (const { id } of own) await leader.post(`mesmultidata/wipingTask/X/complete/${id}`)
  const phone = await signIn('xskczz', { at: 'mod/KCDZ/wiping/wipingCheckEvaluation' })
  const show = ({ machineNo }: Row) => tap(phone, machineNo)
  const total = onTop(phone).getByText('总扣分', { exact: true }).locator('+ *')

  await show(own[0]!)
  await deduct(phone, items[0]!, '4')
  await show(own[1]!)
  // No points have been entered for this machine yet, so the 4 of the first one must not show up
  // here.
  await expect(total).toHaveText('--')
  await deduct(phone, items[1]!, '1.5')
  await show(own[0]!)
  await expect(total).toHaveText('4')
  await tap(phone, '暂存')
  await expect(message(phone)).toHaveText('评分暂存成功')
  // Entered after saving, this adds to what is already there: 4 + 2 = 6.
  await deduct(phone, items[2]!, '2')
  await expect(total).toHaveText('6')
  // Some items have no points, so the form is refused, and the refusal must leave the other
  // machine's 1.5 alone.
  await submit(phone)
  await expect(message(phone)).toHaveText('存在项目未打分')
  await show(own[1]!)
  await expect(total).toHaveText('1.5')
})

/** The form in which a leader scores a wiping, on one phone, and the requests of the leader's second phone. */
async function openScore(world: World, signIn: (user: string, options: PhoneOptions) => Promise<Page>) {
  const { get, post } = phoneOf(world, 'xskczz')
  const { id: taskId } = await wipingOf(world, 'xskczz', ({ status, isTeamLeader }) => status === 1 && isTeamLeader)
  // The wiping has to be complete before the page opens, as its form is for finished ones.
  await post(`mesmultidata/wipingTask/X/complete/${taskId}`)
  const phone = await signIn('xskczz', { at: `mod/KCDZ/wiping/wipingCheckEvaluation?taskId=${taskId}` })
  // Reads what the mill has stored, which can differ from what the form shows.
  const readSaved = async () => (await get<{ evaluationContent: { pointsDeducted: number | null }[] }>(
    'mesmultidata/wipingHandOver/X/wipingEvaluationForm', { taskId })).evaluationContent
  return {
    phone,
    readSaved,
    total: onTop(phone).getByText('总扣分', { exact: true }).locator('+ *'),
    /** Saves a remark, and points keyed by the index of their item. The points of all other items are deleted. */
    async saveElsewhere(points: Record<number, number>, remark = '') {
      // { 0: 4, 1: 20 } turns into 4, 20 and null for the rest. A 0 is kept, because ?? replaces
      // only missing points.
      const changed = (await readSaved()).map((item, place) => ({ ...item, pointsDeducted: points[place] ?? null }))
      await post('mesmultidata/wipingHandOver/X/saveSubmitWipingEvaluation', { taskId, type: 0, status: 0, evaluationContent: changed, remark })
    },
    readResult: () => get<{ selfResult: string, pointsDeducted: number, remark: string }>(
      'mesmultidata/wipingHandOver/X/wipingEvaluationResult', { taskId }),
  }
}

async function saveForLater(phone: Page) {
  await tap(phone, '暂存')
  await expect(message(phone)).toHaveText('评分暂存成功')
  // Waits until the message is gone, so that a later check can't be met by this old one.
  await expect(message(phone)).toHaveCount(0)
}

test('a score is sent as it stands on the screen, once the user has read what a colleague has saved', async ({ world, signIn }) => {
  const { phone, total, saveElsewhere, readResult } = await openScore(world, signIn)
  await scoreAll(phone, '4')
  await saveForLater(phone)
  // The first item equals the user's own and the second doesn't, so the dialog has to name the
  // second.
  await saveElsewhere({ 0: 4, 1: 20 })
  await submit(phone)
  await expect(phone.getByRole('dialog')).toContainText('皮圈清洁：20')
  await expect(total).toHaveText('4')
  // The user's version replaces the colleague's: the stored total is 4, not 24.
  await answer(phone, '仍然提交')
  await expect(message(phone)).toHaveText('评分提交成功')
  expect(await readResult()).toMatchObject({ selfResult: '合格', pointsDeducted: 4 })
})

test('a user who has saved a score is asked before replacing what a colleague saved later, also once the page has renewed itself', async ({
  world,
  signIn,
}) => {
  const { phone, total, saveElsewhere, readSaved } = await openScore(world, signIn)
  await scoreAll(phone, '4')
  await saveForLater(phone)
  await saveElsewhere({ 0: 4, 1: 20 }, '车头积花')
  // Moves the world's clock far enough for the page to load the form again by itself.
  world.clock.advance(4 * MINUTE)
  // The colleague's remark shows that the new data has arrived. Without this wait the submit could
  // come before it and test nothing.
  await expect(onTop(phone).locator('textarea').last()).toHaveValue('车头积花')
  await submit(phone)
  await expect(phone.getByRole('dialog')).toContainText('皮圈清洁：20')
  await expect(total).toHaveText('4')
  // The dialog is still unanswered, so the colleague's 20 must be in place.
  expect((await readSaved())[1]!.pointsDeducted).toBe(20)
})

test('a score is sent whole if the mill\'s form doesn\'t return what was saved', async ({ world, signIn }) => {
  const { phone, saveElsewhere, readResult } = await openScore(world, signIn)
  await scoreAll(phone, '4')
  await saveForLater(phone)
  // Clears all points and the remark in the mill. The submit must then send each item, also those
  // unchanged since the last save, or the total would fall short of 4.
  await saveElsewhere({})
  await submit(phone)
  await expect(message(phone)).toHaveText('评分提交成功')
  expect(await readResult()).toMatchObject({ selfResult: '合格', pointsDeducted: 4 })
})

test('what a colleague has filled in is shown before it is submitted', async ({ world, signIn }) => {
  const { phone, total, saveElsewhere, readResult } = await openScore(world, signIn)
  // Six items get one point each and the first stays open for the colleague.
  for (const item of items.slice(1)) await deduct(phone, item, '1')
  await saveElsewhere({ 0: 5 }, '车尾再清洁')
  // The first attempt only brings in the colleague's 5 points, and 6 + 5 = 11 turns the verdict to
  // failed. The user sees this before the second attempt sends it.
  await submit(phone)
  await expect(message(phone)).toHaveText('存在项目未打分')
  await expect(total).toHaveText('11')
  await expect(onTop(phone).getByText('不合格')).toBeVisible()
  await expect(onTop(phone).locator('textarea').last()).toHaveValue('车尾再清洁')
  await submit(phone)
  await expect(message(phone)).toHaveText('评分提交成功')
  expect(await readResult()).toMatchObject({ selfResult: '不合格', pointsDeducted: 11, remark: '车尾再清洁' })
})

test('scores that a colleague saves meanwhile stay, however often the form is saved afterwards', async ({ world, signIn }) => {
  const { phone, saveElsewhere, readSaved } = await openScore(world, signIn)
  await deduct(phone, items[0]!, '1')
  // The last item is filled in elsewhere while the form on the phone still has it empty.
  await saveElsewhere({ 6: 5 })
  // Saves twice, because the second save starts from what the first one left in the form and could
  // still wipe out the 5.
  for (const place of [1, 2]) {
    await deduct(phone, items[place]!, '1')
    await saveForLater(phone)
  }
  expect((await readSaved()).map(({ pointsDeducted }) => pointsDeducted)).toEqual([1, 1, 1, null, null, null, 5])
})

test('a foreman who cancels a wiping returns to the list, also if the back end removes its record', async ({ world, signIn }) => {
  const { machineNo } = await wipingOf(world, 'xsgdz', ({ status }) => status === 1)
  const phone = await signIn('xsgdz', { at: 'mod/WXGDZ/wiping/wipingOrderList' })
  await rowOf(phone, machineNo).getByText('已开始').tap()
  // The delay holds back the answer to the cancelling, so the fault set up below is in place by
  // the time the page asks for the details again.
  world.switches.delay(300, '/cancel/')
  // Details fail only from the moment the cancelling is sent, since the page needs them to open at
  // all.
  phone.on('request', request => { if (request.url().includes('/cancel/')) world.switches.fail('/detail/', '任务不存在') })
  await tap(phone, '取消')
  await expect(phone.getByRole('dialog').getByRole('heading')).toHaveText('确认取消揩车吗？')
  await confirm(phone)
  await expect(rowOf(phone, machineNo).getByRole('button', { name: '开始' })).toBeVisible()
})

test('a foreman is asked before cancelling a wiping that began after the one on the screen', async ({ world, signIn }) => {
  const leader = phoneOf(world, 'xskczz')
  const { id, machineNo } = await wipingOf(world, 'xskczz', ({ status, isTeamLeader }) => status === 1 && isTeamLeader)
  const phone = await signIn('xsgdz', { at: 'mod/WXGDZ/wiping/wipingOrderList' })
  await rowOf(phone, machineNo).getByText('已开始').tap()
  // The page must have loaded the first start before it is replaced below.
  await expect(onTop(phone).getByRole('button', { name: '取消', exact: true })).toBeVisible()
  await leader.post(`mesmultidata/wipingTask/X/cancel/${id}`)
  // Starting again keeps the id, so the page can't notice the change by the id alone.
  await leader.post(`mesmultidata/wipingTask/X/start/${id}`)
  await tap(phone, '取消')
  await confirm(phone)
  await expect(phone.getByRole('dialog')).toContainText(`${leader.person.name}已重新开始揩车`)
  await answer(phone, '先看看')
  // Looking first leaves the new wiping running.
  expect(await wipingOf(world, 'xskczz', row => row.id === id)).toMatchObject({ status: 1 })
})

test('a coach of several processes gets from the record to the tapped machine', async ({ world, signIn }) => {
  const { detailList } = await phoneOf(world, 'bccoach').get<{
    detailList: { machineNo: string, process: string, selfResult?: string, handoverResult?: string }[]
  }>('mesmultidata/wipingHandOver/X/wipingHandoverDetail', { yearMonth: '2025-06' })
  const { machineNo, process } = detailList.find(row => row.selfResult && !row.handoverResult)!
  const phone = await signIn('bccoach', { at: `mod/wiping/wipingHandOverRecord?yearMonth=${today}&source=plan` })
  // The list shows the process without '工序', and the number alone could fit a machine of another
  // process.
  await rowOf(phone, machineNo).filter({ hasText: process.replace('工序', '') }).filter({ hasText: '合格--' }).first().tap()
  const machine = onTop(phone).getByText('机台号', { exact: true }).locator('+ *')
  await expect(machine).toHaveText(machineNo)
  await expect(onTop(phone).getByRole('tab', { selected: true })).toHaveText(process.replace('工序', ''))
  await expect(onTop(phone).getByRole('button', { name: '提交' })).toBeVisible()
  await choose(phone, '全部')
  await expect(machine, 'machines of several processes may have the same number').toHaveText(/^\d+号.+机$/)

  const results = await signIn('bccoach', { at: 'mod/wiping/wipingCheckResult?yearMonth=2025-06-16' })
  await choose(results, '粗纱')
  await onTop(results).getByRole('button', { name: '尾纱4号机' }).tap()
  await expect(onTop(results).getByText('机台号', { exact: true }).locator('+ *'), 'roving frames have a number 4, too').toHaveText('尾纱4号机')
})

test('an operator reads names where the list has several kinds of machines', async ({ signIn }) => {
  const phone = await signIn('csdcg', { at: 'mod/wiping/wipingCheckResult?yearMonth=2025-06-17' })
  for (const name of ['5号预并机', '13号末并机']) await expect(onTop(phone).getByRole('button', { name })).toBeVisible()
})

test('the count of machines that wait for their hand-over opens those of the chosen process', async ({ signIn }) => {
  const phone = await signIn('yycz', { at: `mod/wiping/wipingHandOverRecord?yearMonth=${today}&title=未交接&status=0` })
  for (const process of ['细纱', '打包']) {
    const tab = onTop(phone).getByRole('tab', { name: new RegExp(`^${process}`) })
    // The first number in the tab is its count, which the heading has to repeat.
    const [count] = /\d+/.exec((await tab.textContent())!)!
    await tab.tap()
    // \D* lets no digit stand before the count, so 12 can't be matched by 112.
    await expect(onTop(phone).getByRole('heading')).toHaveText(new RegExp(`^未交接\\D*${count}$`))
  }
})

test('the title of a day\'s wipings names the state that is counted', async ({ signIn }) => {
  const phone = await signIn('yycz', { at: `mod/wiping/wipingStatisticsList?selectedShiftValue=${today}&selectedStatus=2` })
  const rows = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
  // count() doesn't wait, so the rows have to be there before they are counted.
  await expect(rows).not.toHaveCount(0)
  await expect(onTop(phone).getByRole('heading')).toHaveText(new RegExp(`^已完成台数\\D*${await rows.count()}$`))
})

test('a machine wiped at night is listed on its day, also if its process has no tab', async ({ world, signIn }) => {
  const { detailList } = await phoneOf(world, 'ktwxg').get<{
    detailList: { machineNo: string, teamLeaderStartTime: string, selfResult?: string }[]
  }>('mesmultidata/wipingHandOver/X/wipingHandoverDetail', { yearMonth: '2025-06' })
  // slice(11) leaves the time, which compares correctly as text. A start before nine belongs to
  // the day before, as the day changes at 09:30.
  const { machineNo, teamLeaderStartTime } = detailList.find(row => row.selfResult && row.teamLeaderStartTime.slice(11) < '09')!
  // For a start on the 17th this gives '16', and padStart keeps two digits, as in '04'.
  const before = String(Number(teamLeaderStartTime.slice(8, 10)) - 1).padStart(2, '0')
  const phone = await signIn('ktwxg', { at: `mod/wiping/wipingHandOverRecord?yearMonth=2025-06-${before}` })
  await rowOf(phone, machineNo).tap()
  await expect(onTop(phone).getByRole('button', { name: `06-${before}` })).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: machineNo, exact: true, pressed: true })).toBeVisible()
})

test('a foreman can move a wiping to tomorrow, but not a running one, and air conditioning has a plan too', async ({ world, signIn }) => {
  const all = await wipings(world, 'xsgdz')
  const [waiting, running] = [all.find(isWaiting)!, all.find(({ status }) => status === 1)!]
  const phone = await signIn('xsgdz', { at: 'mod/wiping/wipingPlan' })
  const days = onTop(phone).getByRole('heading', { level: 2 })
  await expect(days.getByText('18日'), 'the plan begins with what is due').toBeInViewport()
  await tap(phone, '搜索')
  await phone.getByPlaceholder('搜索机台号').fill(running.machineNo)
  await expect(days.first()).toBeVisible()
  // A running machine has no button on its day, so there is nothing to tap for moving it.
  await expect(onTop(phone).locator('.day').filter({ hasText: '18日' }).getByRole('button', { name: running.machineNo, exact: true })).toHaveCount(0)
  await phone.getByPlaceholder('搜索机台号').fill(waiting.machineNo)
  await moveToTomorrow(phone, waiting.machineNo)
  await expect(days.filter({ hasText: '19日' })).toBeVisible()
  // The search still shows only this one machine, so its old day must vanish with it.
  await expect(days.filter({ hasText: '18日' })).toHaveCount(0)

  const cooler = await signIn('ktwxg', { at: 'mod/wiping/wipingPlan' })
  await expect(onTop(cooler).locator('.day').first()).toContainText(/^1日1?\d/)
})

test('the average on a wiper\'s home page is that of the day in the month', async ({ signIn }) => {
  const phone = await signIn('xskcg', { at: home })
  const headline = card(phone, 'HomeTopSection/KCG').getByRole('button', { name: '当班揩车平均用时' })
  await expect(headline).toContainText(/\d小时\d+分钟/)
  const [, hours, minutes] = /(\d+)小时(\d+)分钟/.exec(await headline.textContent() ?? '')!
  await headline.tap()
  // The row shortens the unit to 分, so the digits are taken out and the text is put together
  // again.
  await expect(rowOf(phone, '6-18')).toContainText(`${hours}小时${minutes}分`)
})

test.describe('at night', () => {
  // At two in the morning the 18th is still the day of work, though the date is already the 19th.
  test.use({ start: '2025-06-19 02:00:00' })

  test('a started machine stays in the list and on the card', async ({ signIn }) => {
    const phone = await signIn('zlwxg', { at: home })
    const rows = (await homeCard(phone, 'HomeTodayWiping/ZLWXG')).getByRole('row')
    const first = rows.filter({ has: phone.getByRole('button', { name: '开始' }) }).first()
    const machineNo = (await first.getByRole('cell').first().textContent())!.trim()
    await first.getByRole('button', { name: '开始' }).tap()
    await confirm(phone)
    // The row is found by its number, as it loses the start button with the tap.
    await expect(rows.filter({ has: phone.getByRole('cell', { name: machineNo, exact: true }) })).toContainText('已开始')
    await expect(card(phone, 'HomeTodayWiping/ZLWXG').getByRole('tab')).toHaveCount(0)
    await card(phone, 'HomeTodayWiping/ZLWXG').getByRole('button', { name: '更多' }).tap()
    await expect(rowOf(phone, machineNo)).toContainText('已开始')
  })
})

test('the list of machines can arrive while the user enters points', async ({ world, signIn }) => {
  // Holds the list of machines back for two seconds, which leaves time to open the dialog and
  // type.
  world.switches.delay(2000, 'wipingEvaluationMachineNum')
  const { phone } = await openScore(world, signIn)
  await onTop(phone).getByRole('row').filter({ hasText: items[0]! }).tap()
  const field = phone.getByRole('dialog').getByRole('textbox')
  await field.fill('2')
  await expect(phone.locator('.tile').first()).toBeVisible()
  // A shift of focus could follow the list a moment later, so the check waits a little after the
  // tiles appear.
  await phone.waitForTimeout(300)
  await expect(field).toBeFocused()
})

test('the form for a machine says why no other machine can be chosen', async ({ world, signIn }) => {
  // Only the list of machines fails, so the form itself must stay usable. The returned function
  // ends the failure.
  const mend = world.switches.fail('wipingEvaluationMachineNum')
  const { phone } = await openScore(world, signIn)
  await expect(onTop(phone).getByRole('row').filter({ hasText: items[0]! })).toBeVisible()
  await expect(onTop(phone).getByText('系统繁忙，请稍后再试')).toBeVisible()
  mend()
  await onTop(phone).getByRole('button', { name: '重试' }).tap()
  // Once the list has loaded, the machine of the open form is marked as chosen.
  await expect(onTop(phone).getByRole('button', { pressed: true })).toBeVisible()
})
