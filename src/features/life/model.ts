/** A park in which the user works or lives. */
export interface UserPark { parkId: number | string, parkName: string, parkCode: string }

/** A person's stay in a room, with the balances for power, water and meals. */
export interface Stay {
  id: string
  workCode: string
  parkCode: string
  parkName?: string
  buildingLocation?: string
  fullRoomName: string
  roomCode: string
  roomType?: string
  /** 长期 or 差旅. */
  checkInType?: string
  startDate?: string
  /** The planned end of a business stay. */
  expectTime?: string
  /** In yuan, as the back end sends them. */
  meterBalance?: number | string | null
  mealCardBalance?: number | string | null
  waterMeterReading?: number | string | null
  electricityMeterReading?: number | string | null
}

/** A contact person for canteens and dormitories. */
export interface Contact { id: string | number, locationName?: string | null, name?: string | null, phone?: string | null }

/** The password of a room's door. */
export interface DoorPassword {
  lockKeyId: string
  lockKey: string
  parkName?: string
  buildingName?: string
  roomName?: string
  updateTime?: string
  /** "0" until the owner has seen it. */
  isView?: string
}

/** Keeps only what an amount can contain: digits, one point and two decimals. */
export function asAmount(text: string) {
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  return decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole
}
