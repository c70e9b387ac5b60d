import type { Page } from '@playwright/test'
import { machines } from '../../../../mill/entities/machines'
import { phoneOf } from '../../../../mill/phone'
import { expect, test } from '../../../../tests/fixture'

const list = 'mod/repair/taskAcceptList'

const onTop = (phone: Page) => phone.locator('.page:not([inert])')
const rowOf = (phone: Page, machineNo: string) => onTop(phone).getByRole('row').filter({ has: phone.getByText(machineNo, { exact: true }) })
const tap = (phone: Page, name: string) => onTop(phone).getByRole('button', { name, exact: true }).tap()
/** Questions, forms and editors stand over the page. */
const answer = (phone: Page, name: string) => phone.getByRole('dialog').getByRole('button', { name, exact: true }).tap()

/** What stands on the tiles above the list. */
async function counts(phone: Page) {
  const figure = async (label: string) => parseInt((await onTop(phone).getByRole('button', { name: new RegExp(`^\\d+\\s*${label}$`) }).textContent())!)
  return { open: await figure('可抢单'), grabbed: await figure('已抢单'), reports: await figure('人工报修'), alarms: await figure('机器报警') }
}

async function writeRecord(phone: Page, text: string) {
  await phone.getByPlaceholder('请输入').fill(text)
  const chooser = phone.waitForEvent('filechooser')
  await tap(phone, '相册选图片/视频')
  await answer(phone, '选择图片')
  await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
  await answer(phone, '完成')
}

test('a fault goes from the mechanic to the electrician and the foreman, and every count goes with it', async ({ world, signIn }) => {
  const { machineId, machineNo } = machines(world)[76]!
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '显示屏加载失败', faultFiles: 'photo-2' })
  const [mechanic, electrician, foreman] = [await signIn('xswxg', { at: list }), await signIn('dqwxg', { at: list }), await signIn('xsgdz', { at: list })]
  await Promise.all([mechanic, electrician, foreman].map(phone => expect(onTop(phone).getByRole('row').nth(1)).toBeVisible()))
  const [before, electricBefore] = [await counts(mechanic), await counts(electrician)]
  expect(before.reports + before.alarms).toBe(before.open + before.grabbed)

  await rowOf(mechanic, machineNo).getByText('抢单').tap()
  await expect(rowOf(mechanic, machineNo)).toContainText('本人')
  expect(await counts(mechanic)).toEqual({ ...before, open: before.open - 1, grabbed: before.grabbed + 1 })

  await rowOf(mechanic, machineNo).getByText('显示屏加载失败').tap()
  await tap(mechanic, '转电气')
  await answer(mechanic, '机修完成，转电气')

  // What was written survives a refusal.
  const mend = world.switches.fail('transferToElectric', '系统繁忙')
  await writeRecord(mechanic, '线路正常，屏幕需要电气检查')
  await answer(mechanic, '机修完成，转电气')
  await expect(mechanic.getByText('转电气失败：系统繁忙')).toBeVisible()
  mend()
  await answer(mechanic, '机修完成，转电气')
  await expect(onTop(mechanic).getByText('线路正常，屏幕需要电气检查')).toBeVisible()
  await tap(mechanic, '返回')
  await expect(rowOf(mechanic, machineNo)).toContainText('完成-转电气')

  await electrician.reload()
  await rowOf(electrician, machineNo).getByText('抢单').tap()
  await expect(rowOf(electrician, machineNo)).toContainText('维修中')
  expect(await counts(electrician)).toEqual({ ...electricBefore, grabbed: electricBefore.grabbed + 1, reports: electricBefore.reports + 1 })
  await rowOf(electrician, machineNo).getByText('显示屏加载失败').tap()
  await tap(electrician, '维修完成')
  await answer(electrician, '我已完成，不需机修再修')
  await writeRecord(electrician, '更换显示屏')
  await answer(electrician, '维修完成')
  await expect(onTop(electrician).getByRole('button', { name: '撤销提交的完成' })).toBeVisible()

  await foreman.reload()
  await expect(rowOf(foreman, machineNo)).toContainText('待复核')
  expect(await counts(foreman)).toEqual(await counts(mechanic))
  await rowOf(foreman, machineNo).getByText('显示屏加载失败').tap()
  await tap(foreman, '复核修好')
  await answer(foreman, '确定')
  await expect(rowOf(foreman, machineNo)).toContainText('已复核')
})
