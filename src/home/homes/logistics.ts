import type { Card } from './card'

/**
 * The home of users who manage dormitories. They have no role code of their own: the app recognises them by the
 * system that their role belongs to.
 */
export const logistics: Card[] = [
  {
    section: 'HomeTopSection/HQGLY',
    permissions: ['HqglyHotelRepairTodo', 'HqglyCommonRepairTodo', 'HqglyCheckInTodo', 'HqglyCheckOutTodo', 'HqglyChangeRoomTodo'],
  },
  { section: 'HomeHotelRepair', permissions: ['HqglyHotelRepairTodo'] },
  { section: 'HomeCommonRepair', permissions: ['HqglyCommonRepairTodo'] },
  { section: 'HomeResidenceApplication', permissions: ['HqglyCheckInTodo'] },
  { section: 'HomeWithdrawalApplication', permissions: ['HqglyCheckOutTodo'] },
  { section: 'HomeChangeRoomApplication', permissions: ['HqglyChangeRoomTodo'] },
  { section: 'HomeApartmentInspection', permissions: ['HqglyApartmentInspection'] },
]
