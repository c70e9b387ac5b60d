import { personBy } from '../../../../mill/entities/people'
import { demoPassword, passwordOf } from '../../../../mill/entities/session'
import type { FormSamples } from '../../../../tests/forms'
import { tap } from '../../../../tests/touch'

const chosen = 'spindle12'

export default {
  'password': {
    user: 'xsdcg',
    at: 'mod/account/changePassword',
    secret: true,
    async fill(phone) {
      await phone.getByPlaceholder('请输入旧密码').fill(demoPassword)
      await phone.getByPlaceholder('设置新密码').fill(chosen)
      await phone.getByPlaceholder('确认新密码').fill(chosen)
    },
    send: phone => tap(phone, '确认'),
    path: 'admin/user/password',
    held: world => passwordOf(world, personBy(world, 'username', 'xsdcg')!) === chosen ? 1 : 0,
  },
} satisfies FormSamples
