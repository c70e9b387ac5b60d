import type { Tone } from '@/kit'
import { asSent, type TextKey } from '@/texts'

/** The states of a plate. "Outbound" appears only in lists: a completed plate whose cotton has left the store. */
export const states: Partial<Record<string, { text: TextKey, tone?: Tone }>> = {
  Created: { text: 'cottonPlate.statusSubmitted', tone: 'waiting' },
  InProgress: { text: 'cottonPlate.statusInProgress', tone: 'waiting' },
  Completed: { text: 'cottonPlate.statusCompleted', tone: 'done' },
  Canceled: { text: 'cottonPlate.statusCanceled', tone: 'quiet' },
  Outbound: { text: 'cottonPlate.statusOutbound', tone: 'done' },
}

/** The number in the name of a plucker: "3" for "3号抓棉机". */
export const numberOf = ({ name = '' }: { name?: string }) => name.replaceAll(asSent('号抓棉机'), '')
