import { number, record, text, textOrEmpty, type Read } from '@/core'
import type { Badge } from '@/kit'
import { t } from '@/texts'

/** 1 in a room, 2 in a public area. */
export type Kind = 1 | 2

/** Something that is broken in the dormitories, and who has mended it. */
export const readReport = record({
  id: textOrEmpty,
  repairType: number,
  syncJobNumber: text,
  workName: text,
  roomCode: text,
  roomName: text,
  /** What is broken in a room, as its dictionary numbers it. */
  roomRepairType: text,
  /** The kind of public area. */
  buildingType: text,
  locationName: text,
  /** How it came to be damaged. */
  isPerson: text,
  repairDesc: text,
  repairAttachIds: text,
  reportTime: text,
  createTime: text,
  /** 0 pending, 1 mended */
  handleStatus: text,
  handleTime: text,
  handleDesc: text,
  handleAttachIds: text,
  mender: text,
  /** 0 one of the group's own people */
  handlerWorkType: text,
  handlerWorkPhone: text,
  cost: text,
})
export type Report = Read<typeof readReport>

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
