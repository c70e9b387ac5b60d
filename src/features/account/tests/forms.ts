/*
 * Describes three account forms as samples: who is signed in, where the form is, how it is filled
 * in and sent, and which request path it uses. `held` looks into the simulated world and gives 1
 * if the change has arrived there, otherwise 0.
 */
import { personBy } from '@mill/world/people/people'
import { demoPassword, passwordOf } from '@mill/world/session/accounts'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'

const chosen = 'spindle12'

export default {
  password: {
    user: 'xsdcg',
    at: 'mod/account/changePassword',
    isSecret: true,
    async fill(phone) {
      await phone.getByPlaceholder('请输入旧密码').fill(demoPassword)
      await phone.getByPlaceholder('设置新密码').fill(chosen)
      await phone.getByPlaceholder('确认新密码').fill(chosen)
    },
    send: phone => tap(phone, '确认'),
    path: 'admin/user/password',
    // Gives 0 while the demo password is still in force and 1 once `chosen` has replaced it.
    held: world => passwordOf(world, personBy(world, 'username', 'xsdcg')!) === chosen ? 1 : 0,
  },
  'own mill': {
    user: 'syy',
    at: 'mod/main/me',
    // There is no separate `fill` here, because answering the question that the row opens already
    // sends the choice.
    async send(phone) {
      await onTop(phone).locator('.row').filter({ hasText: '工厂' }).tap()
      await answer(phone, '纺二厂')
    },
    path: 'admin/user/factory',
    held: world => personBy(world, 'username', 'syy')!.factory.factoryName === '纺二厂' ? 1 : 0,
  },
  'end of the account': {
    user: 'visitor',
    at: 'mod/account/changePassword',
    async send(phone) {
      await tap(phone, '注销账号')
      await answer(phone, '确定')
    },
    path: 'admin/user/own',
    held: world => personBy(world, 'username', 'visitor')!.hasLeft ? 1 : 0,
  },
} satisfies FormSamples
