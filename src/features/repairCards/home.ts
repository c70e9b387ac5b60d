/*
 * Registers the repair cards under the names of their home page sections. Several sections share a
 * card, and some of them pass props that set its variant.
 */
import { defineHomeSections } from '@/home/sections'

/**
 * The import sits inside a function, so a card's code is fetched when its section is loaded, not
 * when this list is registered.
 */
const workerOrders = () => import('./cards/WorkerOrders.vue')
const foremanOrders = () => import('./cards/ForemanOrders.vue')
const shiftTasks = () => import('./cards/ShiftTasks.vue')
const statistics = () => import('./cards/RepairStatistics.vue')

defineHomeSections({
  'HomeRepairOrder/XSWXG': workerOrders,
  'HomeRepairOrder/ZLWXG': workerOrders,
  'HomeRepairOrder/WXGDZ': foremanOrders,
  'HomeRepairOrder/ZLGDZ': foremanOrders,
  'HomeRepairOrder/WXDQGDZ': foremanOrders,
  'HomeRepairOrder/PKGDZ': () => import('./cards/RollerOrders.vue'),

  HomeRepairList: () => import('./cards/MyReports.vue'),
  HomeManualAlarm: { load: shiftTasks, props: { from: 'people' } },
  HomeMachineAlarm: { load: shiftTasks, props: { from: 'machines' } },

  'HomeRepairStatistics/XSJL': statistics,
  'HomeRepairStatistics/ZLJL': statistics,
  'HomeRepairStatistics/YYCZ': { load: statistics, props: { linksFold: true } },
  'HomeRepairStatistics/YZBZ': { load: statistics, props: { linksFold: true } },
  'HomeRepairStatistics/YQZ': () => import('./cards/ParkStatistics.vue'),
})
