/*
 * Holds one sample for each form of the cotton plates, used by the spec next to it. A sample says
 * who signs in, where the form is, how it is sent, which request that makes and, through `held`, a
 * number read from the simulated world that shows whether the back end took it.
 */
import type { World } from '@mill/world'
import { phoneOf } from '@mill/phone'
import type { FormSample, FormSamples } from '../../../../tests/forms'
import { answer, homeCard, tap } from '../../../../tests/touch'
import { platesOf } from './plates'

const running = '10020101-BP-001-40514-0'

/**
 * Builds the sample of a form that is a single button on the detail page. All such samples work on
 * the same plate, so they differ in user, button, request path and the field that proves success.
 */
const action = (user: string, button: string, path: string, isDone: (plate: Record<string, string>) => boolean): FormSample => ({
  user,
  at: `mod/cottonPlate/detail?id=${running}`,
  send: phone => tap(phone, button),
  path,
  // Number turns the check into 0 or 1, so `held` gives a count here just as it does for orders.
  held: async (world: World) => Number(isDone((await phoneOf(world, user).get(`mesmultidata/plucker/records/${running}`)).recordInfo)),
})

export default {
  'order of cotton': {
    user: 'qhdcg',
    at: 'mod/main/home',
    async fill(phone) {
      const card = await homeCard(phone, 'HomeCottonPlate')
      await card.getByRole('button', { name: '原棉上盘' }).tap()
      const dialog = phone.getByRole('dialog')
      // Without `exact`, the name would match any button whose label contains a "b" in either
      // case.
      await dialog.getByRole('button', { name: 'B', exact: true }).tap()
      // The dialog has further number fields for the heights; the first one takes the amount to
      // order.
      await dialog.getByRole('spinbutton').first().fill('25')
    },
    send: phone => answer(phone, '提交'),
    path: /plucker\/orders$/,
    held: async world => (await platesOf(world)).length,
  },
  'order taken back': action('qhdcg', '撤销', 'orders/cancel', ({ pluckerOrderStatus }) => pluckerOrderStatus === 'Canceled'),
  'cotton booked out': action('yycz', '过棉出库', 'orders/complete', ({ orderAddonsStatus }) => orderAddonsStatus === 'Outbound'),
  'plate completed by hand': action(
    'sczg',
    '手动完成',
    'orders/manual-complete',
    ({ pluckerOrderStatus }) => pluckerOrderStatus === 'Completed',
  ),
} satisfies FormSamples
