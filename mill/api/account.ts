/*
 * Answers requests about a user's account: choice of factory, growth level, and the phone number
 * and code for signing in by text message. The handlers read the state in `world` and change it in
 * place.
 */
import { writeTime } from '../clock'
import { endpoints, open, refuse } from '../endpoints'
import { factoriesOf, grantedRoles } from '../world/people/factories'
import { growthOf, levelAt, levels, totalOf, writings } from '../world/people/growth'
import { people, personBy } from '../world/people/people'
import { checkNumber, smsCodes } from '../world/session/smsCodes'

export default endpoints({
  'PUT admin/user/factory': ({ user, body }) => {
    const granted = grantedRoles.includes(user.post.roleCode) ? factoriesOf(user.factory.parkCode) : []
    // `refuse` throws, so a factory outside the granted list, or an empty list, leaves the user's
    // present factory unchanged.
    user.factory = granted.find(({ factoryCode }) => factoryCode === body.factoryCode) ?? refuse('您不能在该工厂工作')
  },

  'GET admin/userLevels/mine': ({ world, user }) => {
    const written = writings(world)
    const growth = totalOf(world, user, written)
    // The rank counts only people with strictly more growth, so equals share it: 50, 40, 40, 30
    // give ranks 1, 2, 2, 4.
    return {
      level: levelAt(growth),
      growth,
      rank: people(world).filter(person => totalOf(world, person, written) > growth).length + 1,
      levels,
      kinds: growthOf(world, user, written),
    }
  },

  'GET admin/register/phoneExist': open(({ world, query }) => personBy(world, 'phone', query.phone ?? '') !== undefined),

  'GET admin/sysMessage/send/smsCode': open(({ world, query: { mobile = '' } }) => {
    if (!personBy(world, 'phone', mobile)) refuse('手机号未注册')
    checkNumber(world, mobile)
    const code = String(world.random(`sms ${mobile} ${world.now().getTime()}`).whole(1000, 9999))
    smsCodes(world).push({ phone: mobile, code, sentAt: writeTime(world.now()), isUsed: false })
  }),
})
