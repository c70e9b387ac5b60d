/*
 * Describes, for the shared tests of forms, how repair requests are entered and sent. A sample
 * names the user and the page, fills in the form if there is one, sends it, and gives a part of
 * the request's path. Its `held` asks the simulated mill for a number that grows when the request
 * takes effect, so the result is judged by the mill's data and not by the screen. The helpers
 * above the samples prepare tasks and count them.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, answer, choosePhoto, onTop, tap } from '../../../../tests/touch'
import { findTaskInRepair, ownTasks, shift, taskUrl, findUnratedRepair, type Row } from './tasks'

/**
 * Entered as the text of records and ratings and later searched for, so `held` can recognise what
 * the form has sent.
 */
const recordText = '换了轴承'

async function fillRecord(phone: Page) {
  await phone.getByPlaceholder('请输入').fill(recordText)
  await addPhoto(phone)
}

const ownTaskPage = async (world: World) => `mod/task/taskDetail?taskId=${await findTaskInRepair(world)}`
const countTasksInRepair = async (world: World) => (await ownTasks(world)).filter(task => task.mechanicStatus === 1).length
const rechecked = async (world: World) =>
  (await phoneOf(world, 'xsgdz').get<{ taskList: Row[] }>(taskUrl('getTaskAcceptList'), shift)).taskList

const countRecordedTasks = async (world: World) => (await ownTasks(world)).filter(task => task.mechanicRecord === recordText).length

const findElectricTasks = async (world: World) =>
  (await phoneOf(world, 'dqwxg').get<{ taskList: Row[] }>(taskUrl('getDayMyTaskList'), shift)).taskList

/** Hands a task to the electricians, of whom `dqwxg` grabs it. Returns the address of its page. */
async function electricTaskPage(world: World) {
  // The order matters: the task has to be handed over by the mechanic before the electrician can
  // grab it, and its id is taken while it is still in the mechanic's repair.
  const taskId = await findTaskInRepair(world)
  await phoneOf(world, 'xswxg').post(taskUrl('transferToElectric'), { taskId, transferStatus: 1 })
  await phoneOf(world, 'dqwxg').post(taskUrl('grab'), {}, { taskId })
  return `mod/task/taskDetail?taskId=${taskId}`
}

export default {
  'repair record': {
    user: 'xswxg',
    at: ownTaskPage,
    async fill(phone) {
      await tap(phone, '维修完成')
      await fillRecord(phone)
    },
    // The same words stand on two buttons: `fill` taps the one on the page, which leads to the
    // record, and this one submits it.
    send: phone => answer(phone, '维修完成'),
    path: 'Task/complete',
    held: countRecordedTasks,
  },
  'hand-over record': {
    user: 'xswxg',
    at: ownTaskPage,
    async fill(phone) {
      await tap(phone, '转电气')
      await answer(phone, '机修完成，转电气')
      await fillRecord(phone)
    },
    send: phone => answer(phone, '机修完成，转电气'),
    path: 'transferToElectric',
    held: countRecordedTasks,
  },
  "an electrician's record": {
    user: 'dqwxg',
    at: electricTaskPage,
    async fill(phone) {
      await tap(phone, '维修完成')
      await answer(phone, '我已完成，不需机修再修')
      await fillRecord(phone)
    },
    send: phone => answer(phone, '维修完成'),
    path: 'electricComplete',
    held: async world => (await findElectricTasks(world)).filter(task => task.electricRecord === recordText).length,
  },
  rating: {
    user: 'xsdcg',
    at: async world => `mod/repair/myRepairDetail?taskId=${await findUnratedRepair(world)}`,
    async fill(phone) {
      await tap(phone, '维修完成确认、维修效果评价')
      await answer(phone, '虚假修复')
      await phone.getByPlaceholder('描述完成的情况').fill(recordText)
      await choosePhoto(phone, '相册选图片/视频')
    },
    send: phone => answer(phone, '提交'),
    path: 'evaluate',
    async held(world) {
      const { records } = await phoneOf(world, 'xsdcg').get<{ records: { evaluateRemark?: string }[] }>('admin/mesMaintenanceTask/page')
      return records.filter(task => task.evaluateRemark === recordText).length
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
      // A tap on a ticked box would clear it and leave nothing to grab, so the box is tapped just
      // when it is empty.
      if (!await box.isChecked()) await box.tap()
      await tap(phone, '批量抢单')
    },
    path: 'batchGrap',
    held: async world => (await ownTasks(world)).length,
  },
  'task for another mechanic': {
    user: 'xswxg',
    at: ownTaskPage,
    send: phone => tap(phone, '转其他机修'),
    path: 'transferToMechanic',
    // Giving a task away lowers the count, so its sign is turned: with three tasks in repair, -3
    // becomes -2, a rise by one as in the other samples.
    held: async world => -await countTasksInRepair(world),
  },
  'task for another electrician': {
    user: 'dqwxg',
    at: electricTaskPage,
    send: phone => tap(phone, '转其他电气'),
    path: 'transferToOtherElectric',
    // 0 as long as the electrician has a task in repair, 1 when none is left, so this number rises
    // too when the task is given away.
    held: async world => (await findElectricTasks(world)).some(task => task.electricStatus === 1) ? 0 : 1,
  },
  'electricians called first': {
    user: 'xswxg',
    at: ownTaskPage,
    async send(phone) {
      await tap(phone, '转电气')
      await answer(phone, '需电气先维修，机修再修，先转电气')
    },
    path: 'transferToElectric',
    held: async world => -await countTasksInRepair(world),
  },
  'completion taken back': {
    user: 'xswxg',
    async at(world) {
      // The address is built before the completion, because afterwards the task is no longer in
      // repair and `findTaskInRepair` couldn't lead to it.
      const at = await ownTaskPage(world)
      await phoneOf(world, 'xswxg').post(taskUrl('complete'), {
        taskId: await findTaskInRepair(world),
        mechanicRecord: recordText,
        mechanicFiles: 'photo-1',
      })
      return at
    },
    async send(phone) {
      await tap(phone, '撤销提交的完成')
      await answer(phone, '确定')
    },
    path: 'undoFinish',
    held: countTasksInRepair,
  },
  recheck: {
    user: 'xsgdz',
    async at(world) {
      // Looks for a task that awaits its recheck and wasn't repaired by the foreman himself. If
      // there is none, reading `taskId` throws and the sample stops here.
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
