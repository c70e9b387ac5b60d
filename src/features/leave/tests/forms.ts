/*
 * Supplies three samples for tests of forms: filing a leave, taking one back and deleting one.
 * Each names its user, the page where it starts, the taps that send it, the path called and a
 * `held` count read from the simulated world. The last two file their own request through
 * `requestLeave` before the page opens.
 */
import { personBy } from '@mill/world/people/people'
import { Status, statusOf } from '@mill/world/workflow/request'
import { requestsOf } from '@mill/world/workflow/store'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { answer, choosePicture, onTop, tap } from '../../../../tests/touch'
import { requestLeave } from './requestLeave'
import { pickDay, pickType } from './pick'

/**
 * Takes the `total` that the list reports, not the length of the page it returns.
 */
const filed = async (world: World) =>
  (await phoneOf(world, 'xsdcg').post('task/process-instance/queryMineStartWithLeave', { current: 1, size: 100 })).total
/**
 * Counts in the store by status, because a withdrawal changes the state of a request, which the
 * total of a list doesn't tell.
 */
const inState = (status: number) => (world: World) =>
  requestsOf(world, personBy(world, 'username', 'xsdcg')!, 'P003').filter(request => statusOf(request) === status).length

export default {
  leave: {
    user: 'xsdcg',
    at: 'mod/leave/leaveApplication',
    async fill(phone) {
      await pickType(phone, '病假')
      await pickDay(phone, '开始时间', '24')
      await pickDay(phone, '结束时间', '25')
      // The half comes after both days: `withLastDay` sets the last part to the whole day when a
      // single day becomes several. The last of the equal buttons belongs to the end.
      await onTop(phone).getByRole('button', { name: '上半班' }).last().tap()
      await onTop(phone).getByPlaceholder('请详细描述请假事由...').fill('家中老人住院需要照顾')
      await choosePicture(phone)
    },
    send: phone => tap(phone, '提交'),
    path: 'startProcessInstance',
    listed: { in: 'queryMineStartWithLeave', fields: ['id', 'remark'] },
    isRepeatable: true,
    held: filed,
  },
  'leave taken back': {
    user: 'xsdcg',
    at: async world => `mod/leave/leaveApplicationDetail?processInstanceId=${await requestLeave(world)}`,
    async send(phone) {
      await tap(phone, '撤销')
      await answer(phone, '确定')
    },
    path: 'cancelProcessInstance',
    held: inState(Status.withdrawn),
  },
  'deleted leave': {
    user: 'xsdcg',
    async at(world) {
      // The request is withdrawn before the list opens, so the list has one to delete.
      await phoneOf(world, 'xsdcg').post('task/task/cancelProcessInstance', { processInstanceId: await requestLeave(world) })
      return 'mod/leave/leaveHistory'
    },
    async send(phone) {
      await onTop(phone).getByRole('button', { name: '删除' }).first().tap()
      await answer(phone, '确定')
    },
    path: 'deleteProcessInstance',
    // Deleting lowers the total, say from 5 to 4, so the negated count rises by one, from -5 to
    // -4.
    held: async world => -await filed(world),
  },
} satisfies FormSamples
