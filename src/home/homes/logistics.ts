import { card, ifAllowed, notice } from './card'

/** Dormitory managers. They are recognised by the system that their role belongs to, not by a role code. */
export const logistics = [
  ifAllowed(
    ['HqglyHotelRepairTodo', 'HqglyCommonRepairTodo', 'HqglyCheckInTodo', 'HqglyCheckOutTodo', 'HqglyChangeRoomTodo'],
    card('HomeTopSection/HQGLY'),
  ),
  notice,
  ifAllowed(['HqglyHotelRepairTodo'], card('HomeHotelRepair')),
  ifAllowed(['HqglyCommonRepairTodo'], card('HomeCommonRepair')),
  ifAllowed(['HqglyCheckInTodo'], card('HomeResidenceApplication')),
  ifAllowed(['HqglyCheckOutTodo'], card('HomeWithdrawalApplication')),
  ifAllowed(['HqglyChangeRoomTodo'], card('HomeChangeRoomApplication')),
  ifAllowed(['HqglyApartmentInspection'], card('HomeApartmentInspection')),
]
