import type { Tone } from '@/kit'
import { asSent, type TextKey } from '@/texts'

/** States of a plate. In lists, "Outbound" is a completed plate whose cotton has left the store. */
export const plateStates = ['Created', 'InProgress', 'Completed', 'Canceled', 'Outbound'] as const
export type PlateState = typeof plateStates[number]

export const states: Partial<Record<string, { text: TextKey, tone?: Tone }>> = {
  Created: { text: 'cottonPlate.statusSubmitted', tone: 'waiting' },
  InProgress: { text: 'cottonPlate.statusInProgress', tone: 'action' },
  Completed: { text: 'cottonPlate.statusCompleted', tone: 'done' },
  Canceled: { text: 'cottonPlate.statusCanceled', tone: 'quiet' },
  Outbound: { text: 'cottonPlate.statusOutbound', tone: 'done' },
}

/** The number of a plucker: "3" of "3号抓棉机". */
export const numberOf = ({ name = '' }: { name?: string }) => name.replaceAll(asSent('号抓棉机'), '')
