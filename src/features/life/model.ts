/** A park in which the user works or lives. */
export interface UserPark { parkId: number | string, parkName: string, parkCode: string }

/** Somebody's time in a room, with what is left for power, water and meals. */
export interface Stay {
  id: string
  workCode: string
  parkCode: string
  parkName?: string
  buildingLocation?: string
  fullRoomName: string
  roomCode: string
  roomType?: string
  /** 长期 or 差旅 */
  checkInType?: string
  startDate?: string
  /** When it will end, for journeys. */
  expectTime?: string
  /** In yuan, as the back end writes them. */
  meterBalance?: number | string | null
  mealCardBalance?: number | string | null
  waterMeterReading?: number | string | null
  electricityMeterReading?: number | string | null
}

/** Somebody who looks after the canteens and dormitories. */
export interface Contact { id: string | number, locationName?: string | null, name?: string | null, phone?: string | null }

/** What opens the door of a room. */
export interface DoorPassword {
  lockKeyId: string
  lockKey: string
  parkName?: string
  buildingName?: string
  roomName?: string
  updateTime?: string
  /** "0" until its owner has seen it. */
  isView?: string
}

/** An amount of money as far as it can be typed: digits, one point and two decimals. */
export function asAmount(text: string) {
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  return decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole
}
