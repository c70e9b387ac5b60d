import { alsoNamed, idAsSent, number, orElse, record, text, time, type Read } from '@/core'
import type { Badge } from '@/kit'
import { t } from '@/texts'

/** The back end's numbers for damage in a room, and for damage in a public area. */
export const repairTypes = { room: 1, area: 2 } as const
export type Kind = keyof typeof repairTypes

/** Something broken in the dormitories, and its repair. */
export const readReport = record({
  id: orElse(idAsSent, ''),
  repairType: number,
  syncJobNumber: text,
  workName: text,
  roomCode: text,
  roomName: text,
  /** The broken thing in the room, as a code from the back end's dictionary */
  roomRepairType: text,
  /** The kind of public area, as a code from the back end's dictionary */
  buildingType: text,
  locationName: text,
  /** The cause of the damage, as a code from the back end's dictionary */
  isPerson: text,
  repairDesc: text,
  repairAttachIds: text,
  reportTime: alsoNamed(time, 'createTime'),
  createTime: time,
  /** 0: pending, 1: repaired */
  handleStatus: text,
  handleTime: time,
  handleDesc: text,
  handleAttachIds: text,
  /** The name of the person who repaired the damage */
  mender: alsoNamed(text, 'handlerWorkName', 'handleWorkName'),
  /** 0: an employee of the group repaired the damage, other values: an outside worker */
  handlerWorkType: text,
  handlerWorkPhone: text,
  cost: text,
})
export type Report = Read<typeof readReport>

export const isPending = ({ handleStatus }: Report) => handleStatus === '0'

/** The state of a damage report, as its reporter sees it. */
export function stateOf({ handleStatus }: Report): Badge {
  if (handleStatus === '0') return { text: t('repair_module.pending'), tone: 'waiting' }
  return handleStatus === '1' ? { text: t('repair_module.completed'), tone: 'done' } : { text: t('repair_module.unknown') }
}

/** The state of a damage report, as the repair staff sees it. */
export function mendingState({ handleStatus }: Report): Badge {
  if (handleStatus == null) return { text: '--' }
  if (handleStatus === '0') return { text: t('repair_deal_module.waitDeal'), tone: 'waiting' }
  return handleStatus === '1' ? { text: t('repair_deal_module.hasDeal'), tone: 'done' } : { text: t('repair_deal_module.unknown') }
}

/**
 * The names of the back end's dictionaries. `what` lists the broken things in rooms or the kinds of areas, `damage` the
 * causes.
 */
export const dictionaries = {
  room: { what: 'fault_type', damage: 'damage_type' },
  area: { what: 'public_area_type', damage: 'public_damage_type' },
} as const

export const whatOf = ({ roomRepairType, buildingType }: Report, kind: Kind) => kind === 'room' ? roomRepairType : buildingType
