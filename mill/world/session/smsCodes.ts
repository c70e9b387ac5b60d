import { defineEntity } from '../../world'

interface Message {
  phone: string
  code: string
  sentAt: string
  isUsed: boolean
  wrongTries: number
}

/** Every code that was sent: a simulated phone number receives nothing, so people read it here. */
export const smsCodes = defineEntity('smsCodes', (): Message[] => [])
