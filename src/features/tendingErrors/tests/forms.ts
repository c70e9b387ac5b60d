/*
 * Fills in, sends and counts a tending error: `fill` and `send` act on the phone they get, while
 * `held` asks the back end for the stored total.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { onTop, tap } from '../../../../tests/touch'
import { ownMachines, pickMachines } from './pickMachines'

export default {
  'tending error': {
    user: 'xsdcg',
    at: 'mod/report/errorReport',
    async fill(phone) {
      // `9` isn't in `ownMachines`, so the report goes beyond the assigned machines.
      await pickMachines(phone, ...ownMachines, '9')
      await onTop(phone).getByRole('button', { name: /^9号细纱机/ }).tap()
      await onTop(phone).getByRole('spinbutton').fill('0.5')
    },
    send: phone => tap(phone, '确定'),
    path: 'addErrorReport',
    held: async world => (await phoneOf(world, 'xsdcg').get('admin/error/report/page')).total,
  },
} satisfies FormSamples
