/*
 * Tells the shared form tests how to fill in and send a fault report, and how to find it
 * afterwards in the list of maintenance tasks.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, onTop, tap } from '../../../../tests/touch'

const description = '车头冒烟'

export default {
  'fault report': {
    user: 'xsdcg',
    at: 'mod/report/faultReport',
    async fill(phone) {
      await tap(phone, '3')
      await tap(phone, '停车')
      await onTop(phone).getByPlaceholder('请详细描述故障情况...').fill(description)
      await addPhoto(phone)
    },
    send: phone => tap(phone, '提交'),
    path: 'sysRepairReport',
    listed: { in: 'mesMaintenanceTask/page', fields: ['taskId', 'taskDesc'] },
    // Counts the tasks with exactly this description, so a report that was filed twice shows up as
    // 2.
    async held(world) {
      const { records } = await phoneOf(world, 'xsdcg').get<{ records: { taskDesc: string }[] }>('admin/mesMaintenanceTask/page', {
        taskClass: 1,
      })
      return records.filter(({ taskDesc }) => taskDesc === description).length
    },
  },
} satisfies FormSamples
