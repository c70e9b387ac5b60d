import type { Tone } from '@/kit'
import { t } from '@/texts'

type Text = string | null

/** What somebody found in a room, and what its residents answered. */
export interface Inspection {
  id: string
  inspectTime?: Text
  buildingCode?: Text
  /** The room's name. */
  buildingName?: Text
  buildingLocationName?: Text
  score?: number | string | null
  resultLevel?: string | number | null
  inspectOpinion?: Text
  inspectUserWorkName?: Text
  feedbackUserWorkCode?: Text
  feedbackContent?: Text
  feedbackMaterial?: Text
  items?: readonly Point[] | null
}

/** The whole name, as its residents know it: locations number their buildings alike. */
export const roomOf = ({ buildingLocationName, buildingName }: Inspection) => `${buildingLocationName ?? ''}${buildingName ?? ''}`

/** Something to put right. */
export interface Point { opinion?: Text, remark?: Text, files?: Text }

export type Level = '1' | '2' | '3'
export const levels: readonly Level[] = ['1', '2', '3']

/** What a score comes to. */
export const levelOf = (score: number): Level => score >= 80 ? '1' : score >= 60 ? '2' : '3'

export interface Verdict { text: string, tone: Tone }

/** The names of the levels where the back end has none. */
export function verdictOf(level: Inspection['resultLevel']): Verdict | undefined {
  switch (String(level)) {
    case '1': return { text: t('main_module.excellent'), tone: 'done' }
    case '2': return { text: t('main_module.qualified'), tone: 'action' }
    case '3': return { text: t('main_module.unqualified'), tone: 'alarm' }
    default: return undefined
  }
}

/** "7a5" → "75": a whole number up to 100. */
export function cleanScore(typed: string) {
  const digits = typed.replace(/\D/g, '')
  return digits && String(Math.min(100, Number(digits)))
}

/** Some rooms to be looked at in some days. */
export interface Plan {
  id: string
  title?: Text
  planDate?: Text
  planStartDate?: Text
  planEndDate?: Text
  inspectType?: string | number | null
  parkId?: string | number | null
  totalCount?: number | null
  totalRooms?: number | null
  completedCount?: number | null
  checkedRooms?: number | null
  inspectUsers?: readonly { workName?: Text }[] | null
  status?: number | null
  statusName?: Text
  detailList?: readonly PlanRoom[] | null
}

export interface PlanRoom {
  id: string
  inspectId?: string | number | null
  status?: number | null
  buildingLocationCode?: Text
  buildingLocation?: Text
  buildingLocationName?: Text
  buildingId?: string | number | null
  buildingNo?: string | number | null
  buildingName?: Text
  roomId?: string | number | null
  roomCode?: Text
  roomName?: Text
}

export const isDone = ({ status }: PlanRoom) => Number(status) === 1

const figure = (...counts: (number | null | undefined)[]) => Math.max(0, Number(counts.find(count => count != null)) || 0)

/** How far it has come: rooms done, all of them, and the share in percent. */
export function progressOf({ completedCount, checkedRooms, totalCount, totalRooms }: Plan) {
  const [done, all] = [figure(completedCount, checkedRooms), figure(totalCount, totalRooms)]
  return { done, all, percent: all ? Math.min(100, Math.round(done / all * 100)) : 0 }
}

/** Where an inspection takes place, by codes. */
export interface Place { parkId: string, location: string, building: string, room: string, roomName: string }
