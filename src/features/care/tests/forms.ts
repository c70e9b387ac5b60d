import type { FormSample, FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'
import { countOf, joinOrder } from './orders'

/** A sample of a form: the user taps a button on the page of an order that the user has joined. */
const onOwnOrder = (button: string, path: string, displayStatus: number): FormSample => ({
  user: 'xswxg',
  at: async world => `mod/careOrder/detail?canJoin=1&taskId=${await joinOrder(world)}`,
  async send(phone) {
    await tap(phone, button)
    await answer(phone, '确定')
  },
  path,
  held: world => countOf(world, displayStatus),
})

export default {
  join: {
    user: 'xswxg',
    at: 'mod/careOrder/more?canJoin=1',
    async send(phone) {
      await onTop(phone).getByRole('button', { name: '加入' }).first().tap()
      await answer(phone, '确定')
    },
    path: '/join/',
    held: world => countOf(world, 2),
  },
  completion: onOwnOrder('保养完成', '/complete/', 3),
  'order given back': onOwnOrder('保养撤回', '/cancel/', 1),
} satisfies FormSamples
