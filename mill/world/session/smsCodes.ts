import { refuse } from '../../refusal'
import { defineEntity, type World } from '../../world'
import { isLocked } from './wrongTries'

interface Message {
  phone: string
  code: string
  sentAt: string
  isUsed: boolean
}

/** All SMS codes that were sent. The simulated mills send no real messages, so tests read the codes here. */
export const smsCodes = defineEntity((): Message[] => [])

/** Refuses a phone number for which wrong codes were entered too often. A new code wouldn't help. */
export function checkNumber(world: World, phone: string) {
  if (isLocked(world, phone)) refuse('验证码错误次数过多，请30分钟后再试')
}
