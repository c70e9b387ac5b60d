/*
 * Describes four submissions of the inspection pages as data: who signs in, which page opens, how
 * the form is filled and sent, and which request goes out. `held` counts in the world what the
 * request should have stored. The entries that open a form share `begun`, so `at` has to run
 * before `held` reads the items.
 */
import type { Page } from '@playwright/test'
import { inspectionBy } from '@mill/world/inspections/store'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, answer, onTop, tap } from '../../../../tests/touch'
import { startInspection, inspectionsFor } from './inspections'

let begun: string

function beginForm(world: World) {
  const { id, processName } = startInspection(world)
  begun = id
  return `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}`
}

const box = (phone: Page, name: string) => onTop(phone).getByRole('checkbox', { name })
const itemsOf = (world: World) => inspectionBy(world, begun)!.items

export default {
  'start of an inspection': {
    user: 'xswxg',
    at: 'mod/checkPoint/checkPointList',
    send: phone => onTop(phone).getByRole('button', { name: '开始', exact: true }).first().tap(),
    path: 'machineInspection/XSWXG/start',
    // `started` is a time once an inspection has begun, so the filter counts the begun ones.
    held: world => inspectionsFor(world, 'xswxg').filter(({ started }) => started).length,
  },
  'ticks kept for later': {
    user: 'xswxg',
    at: beginForm,
    async send(phone) {
      // A tap on a box that is already ticked could clear it, and nothing new would be stored.
      const first = box(phone, '钢领板升降平稳 正常')
      if (!await first.isChecked()) await first.tap()
      await tap(phone, '暂存')
    },
    path: 'machineInspection/XSWXG/save',
    // Compares with null because 0 is a result too: it stands for 异常.
    held: world => itemsOf(world).filter(({ checkResult }) => checkResult !== null).length,
  },
  'end of an inspection': {
    user: 'xswxg',
    at: beginForm,
    fill: phone => box(phone, '全部正常').tap(),
    send: phone => tap(phone, '巡检完成'),
    path: 'machineInspection/XSWXG/submit',
    held: world => inspectionBy(world, begun)!.ended ? 1 : 0,
  },
  'report of an item': {
    user: 'xswxg',
    at: beginForm,
    async fill(phone) {
      await box(phone, '锭带无跑偏、断裂 异常').tap()
      await answer(phone, '异常未停车')
      await phone.getByPlaceholder('请详细描述故障情况...').fill('锭带断了一根')
      await addPhoto(phone)
    },
    send: phone => answer(phone, '确认报修'),
    path: 'saveRepairReport',
    listed: { in: 'mesMaintenanceTask/page', fields: ['taskId', 'taskDesc'] },
    held: world => itemsOf(world).filter(({ repairReportId }) => repairReportId).length,
  },
} satisfies FormSamples
