import { phoneOf } from '../../../../mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { choosePicture, onTop, tap } from '../../../../tests/touch'
import { pickDay } from './pickDay'

export default {
  'leave': {
    user: 'xsdcg',
    at: 'mod/leave/leaveApplication',
    async fill(phone) {
      await pickDay(phone, '开始时间', '24')
      await pickDay(phone, '结束时间', '25')
      await onTop(phone).getByRole('button', { name: '上半班' }).last().tap()
      await onTop(phone).getByPlaceholder('请详细描述请假事由...').fill('家中老人住院需要照顾')
      await choosePicture(phone)
    },
    send: phone => tap(phone, '提交'),
    path: 'startProcessInstance',
    held: async world => (await phoneOf(world, 'xsdcg').post('task/process-instance/queryMineStartWithLeave', { current: 1, size: 100 })).total,
  },
} satisfies FormSamples
