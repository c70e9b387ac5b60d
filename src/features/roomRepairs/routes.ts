/*
 * Defines the addresses of the repair pages, for residents who report damage and for the staff
 * that handles it. Each definition names the query keys its page accepts and loads the page only
 * when it is opened. The four staff lists share one component and differ in the preset they pass
 * as props.
 */
import { definePage } from '@/core'
import type { Kind } from './model'

export const repairReport = definePage<'entryType' | 'aliasName' | 'roomName' | 'roomCode'>('mod/mylife/repair', {
  title: 'repair_module.title',
  load: () => import('./pages/RepairReport.vue'),
})
export const ownRepairs = definePage<'repairType'>('mod/mylife/repairHistory', {
  title: 'repair_module.historyRecord',
  load: () => import('./pages/OwnRepairs.vue'),
})
export const repairDetail = definePage<'id' | 'repairType'>('mod/mylife/repairDetail', {
  title: 'repair_module.detail',
  load: () => import('./pages/Repair.vue'),
})

/** A list of damage reports: all reports of a month or, with `waiting`, those that are still pending on a day. */
export interface RepairListPreset { kind: Kind, waiting?: boolean }

const list = () => import('./pages/RepairList.vue')

/**
 * The two pending lists take no query. `satisfies` checks the preset against the interface, so a
 * misspelt property fails to compile.
 */
export const pendingRoomRepairs = definePage('mod/HQGLY/topSection/hotelRepair', {
  title: 'repair_deal_module.hotelTitle', load: list, props: { kind: 'room', waiting: true } satisfies RepairListPreset,
})
export const pendingAreaRepairs = definePage('mod/HQGLY/topSection/commonRepair', {
  title: 'repair_deal_module.topCommonTitle', load: list, props: { kind: 'area', waiting: true } satisfies RepairListPreset,
})
/**
 * Without `waiting` the list covers a month, which comes from the query as `yearMonth`.
 */
export const roomRepairs = definePage<'yearMonth'>('mod/HQGLY/repair/hotelRepair', {
  title: 'repair_deal_module.apartmentRepair', load: list, props: { kind: 'room' } satisfies RepairListPreset,
})
export const areaRepairs = definePage<'yearMonth'>('mod/HQGLY/repair/commonRepair', {
  title: 'repair_deal_module.publicAreaRepair', load: list, props: { kind: 'area' } satisfies RepairListPreset,
})
