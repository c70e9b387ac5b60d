import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, answer, choosePhoto, onTop, tap } from '../../../../tests/touch'
import { inRepair, ownTasks, shift, tasks, unrated, type Row } from './tasks'

const written = '换了轴承'

async function fillRecord(phone: Page) {
  await phone.getByPlaceholder('请输入').fill(written)
  await addPhoto(phone)
}

const ownTask = async (world: World) => `mod/task/taskDetail?taskId=${await inRepair(world)}`
const stillOwn = async (world: World) => (await ownTasks(world)).filter(task => task.mechanicStatus === 1).length
const rechecked = async (world: World) =>
  (await phoneOf(world, 'xsgdz').get<{ taskList: Row[] }>(tasks('getTaskAcceptList'), shift)).taskList

const withRecord = async (world: World) => (await ownTasks(world)).filter(task => task.mechanicRecord === written).length

export default {
  'repair record': {
    user: 'xswxg',
    at: ownTask,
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
    at: ownTask,
    async fill(phone) {
      await tap(phone, '转电气')
      await answer(phone, '机修完成，转电气')
      await fillRecord(phone)
    },
    send: phone => answer(phone, '机修完成，转电气'),
    path: 'transferToElectric',
    held: withRecord,
  },
  rating: {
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
  grab: {
    user: 'xswxg',
    at: 'mod/repair/taskAcceptList',
    send: phone => onTop(phone).getByText('抢单', { exact: true }).tap(),
    path: 'Task/grab',
    held: async world => (await ownTasks(world)).length,
  },
  'several grabbed': {
    user: 'xswxg',
    at: 'mod/repair/taskAcceptTotalList',
    async send(phone) {
      const box = onTop(phone).getByRole('checkbox').first()
      if (!await box.isChecked()) await box.tap()
      await tap(phone, '批量抢单')
    },
    path: 'batchGrap',
    held: async world => (await ownTasks(world)).length,
  },
  'task for another mechanic': {
    user: 'xswxg',
    at: ownTask,
    send: phone => tap(phone, '转其他机修'),
    path: 'transferToMechanic',
    held: async world => -await stillOwn(world),
  },
  'electricians called first': {
    user: 'xswxg',
    at: ownTask,
    async send(phone) {
      await tap(phone, '转电气')
      await answer(phone, '需电气先维修，机修再修，先转电气')
    },
    path: 'transferToElectric',
    held: async world => -await stillOwn(world),
  },
  'completion taken back': {
    user: 'xswxg',
    async at(world) {
      const at = await ownTask(world)
      await phoneOf(world, 'xswxg').post(tasks('complete'), {
        taskId: await inRepair(world),
        mechanicRecord: written,
        mechanicFiles: 'photo-1',
      })
      return at
    },
    async send(phone) {
      await tap(phone, '撤销提交的完成')
      await answer(phone, '确定')
    },
    path: 'undoFinish',
    held: stillOwn,
  },
  recheck: {
    user: 'xsgdz',
    async at(world) {
      const { taskId } = (await rechecked(world)).find(
        task => task.recheckStatus === 0 && task.mechanicName !== phoneOf(world, 'xsgdz').person.name,
      )!
      return `mod/task/taskDetail?scene=recheck&taskId=${taskId}`
    },
    async send(phone) {
      await tap(phone, '复核修好')
      await answer(phone, '确定')
    },
    path: 'batchCheck',
    held: async world => (await rechecked(world)).filter(({ recheckStatus }) => recheckStatus === 9).length,
  },
} satisfies FormSamples
