import { endpoints, open, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { personBy } from './people'

/** The last code sent to each phone number. */
export const smsCodes = defineEntity('smsCodes', () => new Map<string, string>())

/** A code serves once. */
export const takeCode = (world: World, phone: string, code: string) =>
  smsCodes(world).get(phone) === code && smsCodes(world).delete(phone)

export default endpoints({
  'GET admin/register/phoneExist': open(({ world, query }) => personBy(world, 'phone', query.phone ?? '') !== undefined),

  'GET admin/sysMessage/send/smsCode': open(({ world, query: { mobile = '' } }) => {
    if (!personBy(world, 'phone', mobile)) refuse('手机号未注册')
    smsCodes(world).set(mobile, String(world.random(`sms ${mobile} ${world.now().getTime()}`).whole(1000, 9999)))
  }),
})
