import type { Badge } from '@/kit'
import { t } from '@/texts'

/** 1 in a room, 2 in a public area. */
export type Kind = 1 | 2

type Text = string | null

/** Something that is broken in the dormitories, and who has mended it. */
export interface Report {
  id: string
  repairType?: number | null
  syncJobNumber?: Text
  workName?: Text
  roomCode?: Text
  roomName?: Text
  /** What is broken in a room, as its dictionary numbers it. */
  roomRepairType?: number | string | null
  /** The kind of public area. */
  buildingType?: number | string | null
  locationName?: Text
  /** How it came to be damaged. */
  isPerson?: number | string | null
  repairDesc?: Text
  repairAttachIds?: Text
  reportTime?: Text
  createTime?: Text
  /** 0 pending, 1 mended */
  handleStatus?: number | string | null
  handleTime?: Text
  handleDesc?: Text
  handleAttachIds?: Text
  mender?: Text
  /** 0 one of the group's own people */
  handlerWorkType?: number | string | null
  handlerWorkPhone?: Text
  cost?: number | string | null
}

export const isPending = ({ handleStatus }: Report) => String(handleStatus) === '0'

/** As those read it who have reported something. */
export function stateOf({ handleStatus }: Report): Badge {
  if (String(handleStatus) === '0') return { text: t('repair_module.pending'), tone: 'waiting' }
  return String(handleStatus) === '1' ? { text: t('repair_module.completed'), tone: 'done' } : { text: t('repair_module.unknown') }
}

/** As those read it who see to it. */
export function mendingState({ handleStatus }: Report): Badge {
  if (handleStatus == null) return { text: '--' }
  if (String(handleStatus) === '0') return { text: t('repair_deal_module.waitDeal'), tone: 'waiting' }
  return String(handleStatus) === '1' ? { text: t('repair_deal_module.hasDeal'), tone: 'done' } : { text: t('repair_deal_module.unknown') }
}

/** The dictionaries of what is broken, and of how it came to be. */
export const dictionaries = {
  1: { what: 'fault_type', damage: 'damage_type' },
  2: { what: 'public_area_type', damage: 'public_damage_type' },
} as const

export const whatOf = ({ roomRepairType, buildingType }: Report, kind: Kind) => kind === 1 ? roomRepairType : buildingType
