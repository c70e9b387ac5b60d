import type { Page } from '@playwright/test'
import { phoneOf } from '../../../../mill/phone'
import type { World } from '../../../../mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, answer, choosePhoto, onTop, tap } from '../../../../tests/touch'
import { inRepair, ownTasks, unrated } from './tasks'

const written = '换了轴承'

async function fillRecord(phone: Page) {
  await phone.getByPlaceholder('请输入').fill(written)
  await addPhoto(phone)
}

const withRecord = async (world: World) => (await ownTasks(world)).filter(task => task.mechanicRecord === written).length

export default {
  'repair record': {
    user: 'xswxg',
    at: async world => `mod/task/taskDetail?taskId=${await inRepair(world)}`,
    async fill(phone) {
      await tap(phone, '维修完成')
      await fillRecord(phone)
    },
    send: phone => answer(phone, '维修完成'),
    path: 'Task/complete',
    held: withRecord,
  },
  'hand-over record': {
    user: 'xswxg',
    at: async world => `mod/task/taskDetail?taskId=${await inRepair(world)}`,
    async fill(phone) {
      await tap(phone, '转电气')
      await answer(phone, '机修完成，转电气')
      await fillRecord(phone)
    },
    send: phone => answer(phone, '机修完成，转电气'),
    path: 'transferToElectric',
    held: withRecord,
  },
  'rating': {
    user: 'xsdcg',
    at: async world => `mod/repair/myRepairDetail?taskId=${await unrated(world)}`,
    async fill(phone) {
      await tap(phone, '维修完成确认、维修效果评价')
      await answer(phone, '虚假修复')
      await phone.getByPlaceholder('描述完成的情况').fill(written)
      await choosePhoto(phone, '相册选图片/视频')
    },
    send: phone => answer(phone, '提交'),
    path: 'evaluate',
    async held(world) {
      const { records } = await phoneOf(world, 'xsdcg').get<{ records: { evaluateRemark?: string }[] }>('admin/mesMaintenanceTask/page')
      return records.filter(task => task.evaluateRemark === written).length
    },
  },
  'grab': {
    user: 'xswxg',
    at: 'mod/repair/taskAcceptList',
    send: phone => onTop(phone).getByText('抢单', { exact: true }).tap(),
    path: 'Task/grab',
    held: async world => (await ownTasks(world)).length,
  },
} satisfies FormSamples
