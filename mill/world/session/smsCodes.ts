import { defineEntity } from '../../world'

interface Message {
  phone: string
  code: string
  sentAt: string
  isUsed: boolean
  wrongTries: number
}

/** All SMS codes that were sent. The simulated mills send no real messages, so tests read the codes here. */
export const smsCodes = defineEntity((): Message[] => [])
