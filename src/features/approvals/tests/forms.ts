/*
 * Builds three samples of an approver turning down a request. `decision` holds the steps they
 * share: open the task's page, type a reason, tap the refusing button and confirm. The samples
 * therefore differ only in the user, the page, the task and the request path.
 */
import { requests } from '@mill/world/workflow/store'
import type { World } from '@mill/world'
import type { FormSample, FormSamples } from '../../../../tests/forms'
import { roomTask, taskOf } from '../../../../tests/requests'
import { answer, onTop } from '../../../../tests/touch'

const decision = (user: string, page: string, task: (world: World) => Record<string, string>, path: string): FormSample => ({
  user,
  at: world => `mod/approval/${page}?${new URLSearchParams(task(world))}`,
  fill: phone => onTop(phone).getByRole('textbox').fill('人手不够，请改到下周'),
  async send(phone) {
    // Accepts both 不同意 and 不通过, so one function serves pages that word the refusal differently.
    await onTop(phone).getByRole('button', { name: /^不(同意|通过)$/ }).tap()
    await answer(phone, '确定')
  },
  path,
  // Counts this user's decisions across all requests, including any that the world already held.
  held: world => requests(world).flatMap(({ steps }) => steps).filter(({ decision }) => decision?.by.username === user).length,
})

export default {
  decision: decision('yzbz', 'leaveApprovalDetail', taskOf('yzbz', 'P003'), 'task/task/completeTask'),
  'decision on an output error': decision('yycz', 'outputErrorApprovalDetail', taskOf('yycz', 'P007'), 'task/completeTask'),
  'decision on a room': decision('hqgly_room', 'roomChangeApprovalDetail', roomTask('P009'), 'completeTask'),
} satisfies FormSamples
