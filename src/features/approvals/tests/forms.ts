import { requests } from '../../../../mill/entities/workflow/store'
import type { FormSamples } from '../../../../tests/forms'
import { taskOf } from '../../../../tests/requests'
import { answer, onTop, tap } from '../../../../tests/touch'

export default {
  'decision': {
    user: 'yzbz',
    at: world => `mod/approval/leaveApprovalDetail?${new URLSearchParams(taskOf('yzbz', 'P003')(world))}`,
    fill: phone => onTop(phone).getByPlaceholder('不同意时，请输入详细原因...').fill('人手不够，请改到下周'),
    async send(phone) {
      await tap(phone, '不同意')
      await answer(phone, '确定')
    },
    path: 'task/task/completeTask',
    held: world => requests(world).flatMap(({ steps }) => steps).filter(({ decision }) => decision?.by.username === 'yzbz').length,
  },
} satisfies FormSamples
