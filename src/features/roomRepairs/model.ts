import { number, record, text, textOrEmpty, type Read } from '@/core'
import type { Badge } from '@/kit'
import { t } from '@/texts'

/** 1 in a room, 2 in a public area */
export type Kind = 1 | 2

/** Something broken in the dormitories, and its repair. */
export const readReport = record({
  id: textOrEmpty,
  repairType: number,
  syncJobNumber: text,
  workName: text,
  roomCode: text,
  roomName: text,
  /** What is broken in a room, as numbered in the dictionary */
  roomRepairType: text,
  /** The kind of public area */
  buildingType: text,
  locationName: text,
  /** The cause of the damage */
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
  /** 0 for employees of the group */
  handlerWorkType: text,
  handlerWorkPhone: text,
  cost: text,
})
export type Report = Read<typeof readReport>

export const isPending = ({ handleStatus }: Report) => String(handleStatus) === '0'

/** The state of a report for the person who sent it. */
export function stateOf({ handleStatus }: Report): Badge {
  if (String(handleStatus) === '0') return { text: t('repair_module.pending'), tone: 'waiting' }
  return String(handleStatus) === '1' ? { text: t('repair_module.completed'), tone: 'done' } : { text: t('repair_module.unknown') }
}

/** The state of a report for the staff who repair the damage. */
export function mendingState({ handleStatus }: Report): Badge {
  if (handleStatus == null) return { text: '--' }
  if (String(handleStatus) === '0') return { text: t('repair_deal_module.waitDeal'), tone: 'waiting' }
  return String(handleStatus) === '1' ? { text: t('repair_deal_module.hasDeal'), tone: 'done' } : { text: t('repair_deal_module.unknown') }
}

/** The dictionaries of the things that can be broken and of the causes, for rooms (1) and public areas (2). */
export const dictionaries = {
  1: { what: 'fault_type', damage: 'damage_type' },
  2: { what: 'public_area_type', damage: 'public_damage_type' },
} as const

export const whatOf = ({ roomRepairType, buildingType }: Report, kind: Kind) => kind === 1 ? roomRepairType : buildingType
