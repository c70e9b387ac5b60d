import { defineEntity } from '../../world'

interface Message {
  phone: string
  code: string
  sentAt: string
  isUsed: boolean
  wrongTries: number
}

/** All SMS codes. Simulated phones receive no messages, so the codes are shown here. */
export const smsCodes = defineEntity('smsCodes', (): Message[] => [])
