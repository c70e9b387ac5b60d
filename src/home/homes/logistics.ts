import { card, ifAllowed, notice } from './card'

/** Runs the dormitories; known by the system the role belongs to, not by the role's code. */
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
