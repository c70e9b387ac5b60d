import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { addPhoto, answer, choosePhoto, goBack, onTop, tap } from '../../../../tests/touch'

const fault = '显示屏加载失败'

const card = (phone: Page) => onTop(phone).locator('[data-section^="HomeRepair"]').first()
const rowOf = (phone: Page, text = fault) => onTop(phone).getByRole('row').filter({ hasText: text })
const tile = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`(^| )[\\d.]+个? ?${label}$`) })

/** Figures of a repair card and what each opens, looked at after every step. */
async function watch(phone: Page, { lists = [], figures = [] }: { lists?: string[]; figures?: string[] }) {
  const read = async (label: string) => [label, parseFloat((await tile(phone, label).textContent())!)] as const
  const readAll = async () => Object.fromEntries(await Promise.all([...lists, ...figures].map(read)))
  let last: Record<string, number> = await readAll()

  return async (changes: Record<string, number>) => {
    last = Object.fromEntries(Object.entries(last).map(([label, before]) => [label, before + (changes[label] ?? 0)]))
    await card(phone).getByRole('button', { name: '刷新' }).tap()
    await expect.poll(readAll).toEqual(last)
    for (const label of lists) {
      await tile(phone, label).tap()
      await expect(onTop(phone).getByRole('row')).toHaveCount(last[label]! + 1)
      if (label === '我的抢单') await compareRanking(phone, last[label]!)
      await goBack(phone)
    }
  }
}

/** From a repairer's own tasks to his place among his mates. */
async function compareRanking(phone: Page, grabbed: number) {
  await tile(phone, '抢单数').tap()
  await expect(onTop(phone).getByRole('button', { pressed: true })).toHaveAccessibleName(new RegExp(` ${grabbed} `))
  await expect(onTop(phone).getByRole('row')).toHaveCount(grabbed + 1)
  await goBack(phone)
}

async function writeRecord(phone: Page, text: string) {
  await phone.getByPlaceholder('请输入').fill(text)
  await addPhoto(phone)
}

test('a fault goes from hand to hand, and every figure goes with it', async ({ signIn }) => {
  test.slow()
  const [operator, mechanic, electrician, foreman, leader] = await Promise.all([signIn('xsdcg'), signIn('xswxg'), signIn('dqwxg'), signIn('xsgdz'), signIn('yzbz')])
  const [toMechanic, toElectrician, toForeman, toLeader] = await Promise.all([
    watch(mechanic, { lists: ['我的抢单', '当班维修单', '月虚假修复'] }),
    watch(electrician, { lists: ['我的抢单', '当班维修单'], figures: ['月虚假修复'] }),
    watch(foreman, { lists: ['当班维修单', '月虚假修复'], figures: ['已修好待复核'] }),
    watch(leader, { figures: ['报修总数', '待抢单', '维修中', '维修好'] }),
  ])

  await tap(operator, '维修上报')
  await tap(operator, '3')
  await tap(operator, '停车')
  await operator.getByPlaceholder('请详细描述故障情况...').fill(fault)
  await addPhoto(operator)
  await tap(operator, '提交')
  await expect(rowOf(operator)).toContainText('待抢单')
  await Promise.all([toMechanic({ 当班维修单: 1 }), toElectrician({}), toForeman({ 当班维修单: 1 }), toLeader({ 报修总数: 1, 待抢单: 1 })])

  await rowOf(mechanic).getByText('抢单').tap()
  await expect(rowOf(mechanic)).toContainText('维修中')
  await Promise.all([toMechanic({ 我的抢单: 1 }), toForeman({}), toLeader({ 待抢单: -1, 维修中: 1 })])

  await rowOf(mechanic).getByText(fault).tap()
  await tap(mechanic, '转电气')
  await answer(mechanic, '机修完成，转电气')
  await writeRecord(mechanic, '线路正常，屏幕需要电气检查')
  await answer(mechanic, '机修完成，转电气')
  await expect(onTop(mechanic).getByText('线路正常，屏幕需要电气检查')).toBeVisible()
  await goBack(mechanic)
  await expect(rowOf(mechanic)).toContainText('完成-转电气')
  await Promise.all([toMechanic({}), toElectrician({ 当班维修单: 1 }), toLeader({})])

  await rowOf(electrician).getByText('抢单').tap()
  await expect(rowOf(electrician)).toContainText('维修中')
  await toElectrician({ 我的抢单: 1 })
  await rowOf(electrician).getByText(fault).tap()
  await tap(electrician, '维修完成')
  await answer(electrician, '我已完成，不需机修再修')
  await writeRecord(electrician, '更换显示屏')
  await answer(electrician, '维修完成')
  await expect(onTop(electrician).getByRole('button', { name: '撤销提交的完成' })).toBeVisible()
  await goBack(electrician)
  await Promise.all([toMechanic({}), toElectrician({}), toForeman({ 已修好待复核: 1 }), toLeader({ 维修中: -1, 维修好: 1 })])

  await rowOf(foreman).getByText(fault).tap()
  await tap(foreman, '复核修好')
  await answer(foreman, '确定')
  await expect(rowOf(foreman)).toContainText('已复核')
  await toForeman({ 已修好待复核: -1 })

  await card(operator).getByRole('button', { name: '刷新' }).tap()
  await expect(rowOf(operator)).toContainText('已完成')
  await rowOf(operator).getByText(fault).tap()
  await tap(operator, '维修完成确认、维修效果评价')
  await answer(operator, '虚假修复')
  await operator.getByPlaceholder('描述完成的情况').fill('屏幕还是不亮')
  await choosePhoto(operator, '相册选图片/视频')
  await answer(operator, '提交')
  await expect(onTop(operator).getByText('屏幕还是不亮')).toBeVisible()
  await goBack(operator)
  await expect(rowOf(operator)).toContainText('虚假修复')
  await Promise.all([toMechanic({ 月虚假修复: 1 }), toElectrician({ 月虚假修复: 1 }), toForeman({ 月虚假修复: 1 })])
})
