/*
 * Follows one fault through the app on five phones at once: an operator reports it, a mechanic and
 * an electrician repair it, a foreman rechecks it and the operator rates it. Alongside, `watch`
 * keeps the expected figures of each home card and compares them after every step, including the
 * lists behind some of the figures. The steps build on each other, so none can be left out or
 * moved.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { addPhoto, answer, choosePhoto, goBack, onTop, tap } from '../../../../tests/touch'

const fault = '显示屏加载失败'

const card = (phone: Page) => onTop(phone).locator('[data-section^="HomeRepair"]').first()
const rowOfFault = (phone: Page) => onTop(phone).getByRole('row').filter({ hasText: fault })
/**
 * The name must end with the label and have a figure before it, optionally with a unit. A button
 * that has only the label doesn't match.
 */
const tile = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`\\d\\S* ?${label}$`) })

/** The labels of the figures that open a list of tasks. */
const lists = ['我的抢单', '当班维修单', '月虚假修复']

/** Returns a function that gives the change of some figures on a repair card since its last call. */
async function watch(phone: Page, ...labels: string[]) {
  const read = async (label: string) => [label, parseInt((await tile(phone, label).textContent())!)] as const
  const readAll = async () => Object.fromEntries(await Promise.all(labels.map(read)))
  // The starting figures are read only once. Later calls add their changes to these, so the world
  // may already contain other tasks, and an unexpected change shows up at the next call.
  const expected = await readAll()

  return async (changes: Record<string, number>) => {
    // A label has to be among the watched ones, otherwise the sum is NaN and the comparison can't
    // succeed. An empty object is useful too: it checks that nothing has changed.
    for (const label in changes) expected[label]! += changes[label]!
    await card(phone).getByRole('button', { name: '刷新' }).tap()
    await expect.poll(readAll).toEqual(expected)
    // One after the other, since each comparison leaves the home page and comes back.
    for (const label of lists.filter(label => label in changes)) await compareList(phone, label, expected[label]!)
  }
}

async function compareList(phone: Page, label: string, count: number) {
  await tile(phone, label).tap()
  // The header is a row as well, hence one more than the count.
  await expect(onTop(phone).getByRole('row')).toHaveCount(count + 1)
  if (label === '我的抢单') for (const figure of ['抢单数', '抢单修好数']) await compareRanking(phone, figure)
  await goBack(phone)
}

/** Compares the figure on the home card with the list that a tap on it opens. */
async function compareRanking(phone: Page, figure: string) {
  // Takes the last number in the text, because another one may come before it: from "2/15 抢单数" it
  // reads 15, where `parseInt` on the whole text would give 2.
  const count = parseInt(/(\d+) ?\D+$/.exec((await tile(phone, figure).textContent())!)![1]!)
  await tile(phone, figure).tap()
  // The number must stand alone in the name of the selected button, so that 5 doesn't match 15.
  await expect(onTop(phone).getByRole('button', { pressed: true })).toHaveAccessibleName(new RegExp(`(^| )${count} `))
  await expect(onTop(phone).getByRole('row')).toHaveCount(count + 1)
  await goBack(phone)
}

async function writeRecord(phone: Page, text: string) {
  await phone.getByPlaceholder('请输入').fill(text)
  await addPhoto(phone)
}

test('a fault passes from one worker to the next, and every figure follows', async ({ signIn }) => {
  test.slow()
  const [operator, mechanic, electrician, foreman, leader] = await Promise.all([
    signIn('xsdcg'),
    signIn('xswxg'),
    signIn('dqwxg'),
    signIn('xsgdz'),
    signIn('yzbz'),
  ])
  // The watches have to start before the fault is reported, or their first figures might already
  // include it.
  const [mechanicSees, electricianSees, foremanSees, leaderSees] = await Promise.all([
    watch(mechanic, '我的抢单', '当班维修单', '月虚假修复'),
    watch(electrician, '我的抢单', '当班维修单'),
    watch(foreman, '当班维修单', '月待复核', '月虚假修复'),
    watch(leader, '报修总数', '待抢单', '维修中', '维修好'),
  ])

  await tap(operator, '维修上报')
  await tap(operator, '3')
  await tap(operator, '停车')
  await operator.getByPlaceholder('请详细描述故障情况...').fill(fault)
  await addPhoto(operator)
  await tap(operator, '提交')
  await expect(rowOfFault(operator)).toContainText('待抢单')
  // The electrician's figures must stay the same here, because the fault waits for a mechanic
  // first.
  await Promise.all([mechanicSees({ 当班维修单: 1 }), electricianSees({}), foremanSees({ 当班维修单: 1 }), leaderSees({ 报修总数: 1, 待抢单: 1 })])

  await rowOfFault(mechanic).getByText('抢单').tap()
  await expect(rowOfFault(mechanic)).toContainText('维修中')
  await Promise.all([mechanicSees({ 我的抢单: 1 }), leaderSees({ 待抢单: -1, 维修中: 1 })])

  await rowOfFault(mechanic).getByText(fault).tap()
  await tap(mechanic, '转电气')
  await answer(mechanic, '机修完成，转电气')
  await writeRecord(mechanic, '线路正常，屏幕需要电气检查')
  // The same answer is given twice: the first one chooses how to hand the task over, this one
  // sends it with the record.
  await answer(mechanic, '机修完成，转电气')
  await expect(onTop(mechanic).getByText('线路正常，屏幕需要电气检查')).toBeVisible()
  await goBack(mechanic)
  await tile(mechanic, '我的抢单').tap()
  await expect(rowOfFault(mechanic)).toContainText('完成-转电气')
  await goBack(mechanic)
  // The handover changes nothing for the mechanic, whose grabbed task still counts, nor for the
  // leader, for whom the task remains in repair. Only the electrician's list grows.
  await Promise.all([mechanicSees({}), electricianSees({ 当班维修单: 1 }), leaderSees({})])

  await rowOfFault(electrician).getByText('抢单').tap()
  await expect(rowOfFault(electrician)).toContainText('维修中')
  await electricianSees({ 我的抢单: 1 })
  await rowOfFault(electrician).getByText(fault).tap()
  await tap(electrician, '维修完成')
  await answer(electrician, '我已完成，不需机修再修')
  await expect(electrician.getByRole('dialog')).toContainText('机修再修否')
  await writeRecord(electrician, '更换显示屏')
  await answer(electrician, '维修完成')
  await expect(onTop(electrician).getByRole('button', { name: '撤销提交的完成' })).toBeVisible()
  // Only now does the task move from 维修中 to 维修好 for the leader, and it starts to wait for the
  // foreman's recheck.
  await Promise.all([mechanicSees({}), foremanSees({ 月待复核: 1 }), leaderSees({ 维修中: -1, 维修好: 1 })])

  await card(foreman).getByRole('button', { name: '更多' }).first().tap()
  await rowOfFault(foreman).getByText(fault).tap()
  await tap(foreman, '复核修好')
  await answer(foreman, '确定')
  await expect(rowOfFault(foreman)).toContainText('已复核')
  await goBack(foreman)
  await foremanSees({ 月待复核: -1 })

  await card(operator).getByRole('button', { name: '刷新' }).tap()
  await expect(rowOfFault(operator)).toContainText('已完成')
  await rowOfFault(operator).getByText(fault).tap()
  await tap(operator, '维修完成确认、维修效果评价')
  await answer(operator, '虚假修复')
  await operator.getByPlaceholder('描述完成的情况').fill('屏幕还是不亮')
  await choosePhoto(operator, '相册选图片/视频')
  await answer(operator, '提交')
  await expect(onTop(operator).getByText('屏幕还是不亮')).toBeVisible()
  await expect(onTop(operator).getByText('虚假修复')).toBeVisible()
  await goBack(operator)
  await expect(rowOfFault(operator)).toContainText('虚假修复')
  // The false repair counts for the mechanic too, although the electrician was the last to work on
  // the task.
  await Promise.all([mechanicSees({ 月虚假修复: 1 }), foremanSees({ 月虚假修复: 1 })])
})
