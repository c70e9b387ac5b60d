import { NO_VALUE } from '@/core'
import type { Tone } from '@/kit'
import { asSent, t, type TextKey } from '@/texts'

/** The states of a plate. "Outbound" appears only in lists: a completed plate whose cotton has left the store. */
const states: Partial<Record<string, { text: TextKey, tone?: Tone }>> = {
  Created: { text: 'cottonPlate.statusSubmitted', tone: 'waiting' },
  InProgress: { text: 'cottonPlate.statusInProgress', tone: 'waiting' },
  Completed: { text: 'cottonPlate.statusCompleted', tone: 'done' },
  Canceled: { text: 'cottonPlate.statusCanceled', tone: 'quiet' },
  Outbound: { text: 'cottonPlate.statusOutbound', tone: 'done' },
}

/** The state of a plate in words and colour. A state that the app doesn't know is shown by its code. */
export function stateOf({ pluckerOrderStatus: code }: { pluckerOrderStatus?: string }) {
  const state = code && states[code]
  return state ? { text: t(state.text), tone: state.tone } : { text: code || NO_VALUE }
}

/** The number in the name of a plucker: "3" for "3号抓棉机". */
export const numberOf = ({ name = '' }: { name?: string }) => name.replaceAll(asSent('号抓棉机'), '')
