import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'
import { countOf, joinedOrder } from './orders'

export default {
  'join': {
    user: 'xswxg',
    at: 'mod/careOrder/more?canJoin=1',
    async send(phone) {
      await onTop(phone).getByRole('button', { name: '加入' }).first().tap()
      await answer(phone, '确定')
    },
    path: '/join/',
    held: world => countOf(world, 2),
  },
  'completion': {
    user: 'xswxg',
    at: async world => `mod/careOrder/detail?canJoin=1&taskId=${await joinedOrder(world)}`,
    async send(phone) {
      await tap(phone, '保养完成')
      await answer(phone, '确定')
    },
    path: '/complete/',
    held: world => countOf(world, 3),
  },
  'order given back': {
    user: 'xswxg',
    at: async world => `mod/careOrder/detail?canJoin=1&taskId=${await joinedOrder(world)}`,
    async send(phone) {
      await tap(phone, '保养撤回')
      await answer(phone, '确定')
    },
    path: '/cancel/',
    held: world => countOf(world, 1),
  },
} satisfies FormSamples
