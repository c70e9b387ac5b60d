import { card, type Card } from './card'

const requirePermissions = (permissions: string[], shown: Card): Card => ({ ...shown, permissions })

/**
 * The home of users who manage dormitories. They have no role code of their own: the app recognises them by the
 * system that their role belongs to.
 */
export const logistics = [
  requirePermissions(
    ['HqglyHotelRepairTodo', 'HqglyCommonRepairTodo', 'HqglyCheckInTodo', 'HqglyCheckOutTodo', 'HqglyChangeRoomTodo'],
    card('HomeTopSection/HQGLY'),
  ),
  requirePermissions(['HqglyHotelRepairTodo'], card('HomeHotelRepair')),
  requirePermissions(['HqglyCommonRepairTodo'], card('HomeCommonRepair')),
  requirePermissions(['HqglyCheckInTodo'], card('HomeResidenceApplication')),
  requirePermissions(['HqglyCheckOutTodo'], card('HomeWithdrawalApplication')),
  requirePermissions(['HqglyChangeRoomTodo'], card('HomeChangeRoomApplication')),
  requirePermissions(['HqglyApartmentInspection'], card('HomeApartmentInspection')),
]
