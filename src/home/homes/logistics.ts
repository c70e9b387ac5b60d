import { card, requirePermissions, notice } from './card'

/** Dormitory managers. They are recognised by the system that their role belongs to, not by a role code. */
export const logistics = [
  requirePermissions(
    ['HqglyHotelRepairTodo', 'HqglyCommonRepairTodo', 'HqglyCheckInTodo', 'HqglyCheckOutTodo', 'HqglyChangeRoomTodo'],
    card('HomeTopSection/HQGLY'),
  ),
  notice,
  requirePermissions(['HqglyHotelRepairTodo'], card('HomeHotelRepair')),
  requirePermissions(['HqglyCommonRepairTodo'], card('HomeCommonRepair')),
  requirePermissions(['HqglyCheckInTodo'], card('HomeResidenceApplication')),
  requirePermissions(['HqglyCheckOutTodo'], card('HomeWithdrawalApplication')),
  requirePermissions(['HqglyChangeRoomTodo'], card('HomeChangeRoomApplication')),
  requirePermissions(['HqglyApartmentInspection'], card('HomeApartmentInspection')),
]
