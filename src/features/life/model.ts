import { amount, dateOnly, idAsSent, orElse, record, text, textOrEmpty, time, type Read } from '@/core'
/** A park in which the user works or lives. */
export const readUserPark = record({
  parkId: textOrEmpty,
  parkName: textOrEmpty,
  parkCode: textOrEmpty,
})

/** A person's stay in a room, with the balances for power, water and meals. */
export const readStay = record({
  id: orElse(idAsSent, ''),
  workCode: textOrEmpty,
  parkCode: textOrEmpty,
  parkName: text,
  buildingLocation: text,
  fullRoomName: textOrEmpty,
  roomCode: textOrEmpty,
  roomType: text,
  /** The kind of stay: 长期 (long-term) or 差旅 (business trip). */
  checkInType: text,
  startDate: dateOnly,
  /** The planned end of a business trip. */
  expectTime: time,
  /** In yuan. */
  meterBalance: amount,
  mealCardBalance: amount,
  waterMeterReading: amount,
  electricityMeterReading: amount,
})
export type Stay = Read<typeof readStay>

/** A contact person for canteens and dormitories. */
export const readContact = record({
  id: textOrEmpty,
  locationName: text,
  name: text,
  phone: text,
})
export type Contact = Read<typeof readContact>

export const readDoorPassword = record({
  lockKeyId: textOrEmpty,
  lockKey: textOrEmpty,
  parkName: text,
  buildingName: text,
  roomName: text,
  updateTime: time,
  /** "0" until the resident has seen the password. */
  isView: text,
})
export type DoorPassword = Read<typeof readDoorPassword>

/** Removes all characters that an amount can't contain. Digits, one point and two decimals stay. */
export function asAmount(text: string) {
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  return decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole
}
