/*
 * Sends text codes to registered phone numbers by writing them to a log, and lets other code use
 * them up through takeCode.
 */
import { writeTime } from '../clock'
import { endpoints, open, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { personBy } from './people'

interface Message {
  phone: string
  code: string
  sentAt: string
  isUsed: boolean
}

/** Every code that was sent: a simulated phone number receives nothing, so people read it here. */
export const smsCodes = defineEntity('smsCodes', (): Message[] => [])

/**
 * Messages are appended in the order of sending, so the last match is the newest.
 */
const latestTo = (world: World, phone: string) => smsCodes(world).findLast(message => message.phone === phone)

/** Only the latest code counts, and once. */
export function takeCode(world: World, phone: string, code: string) {
  const latest = latestTo(world, phone)
  // After 1234 and then 5678 to one phone, 1234 fails, and 5678 works a single time. The
  // comparison is strict, so the code must come as a string.
  if (!latest || latest.isUsed || latest.code !== code) return false
  latest.isUsed = true
  return true
}

export default endpoints({
  'GET admin/register/phoneExist': open(({ world, query }) => personBy(world, 'phone', query.phone ?? '') !== undefined),

  'GET admin/sysMessage/send/smsCode': open(({ world, query: { mobile = '' } }) => {
    if (!personBy(world, 'phone', mobile)) refuse('手机号未注册')
    const code = String(world.random(`sms ${mobile} ${world.now().getTime()}`).whole(1000, 9999))
    smsCodes(world).push({ phone: mobile, code, sentAt: writeTime(world.now()), isUsed: false })
  }),
})
