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
