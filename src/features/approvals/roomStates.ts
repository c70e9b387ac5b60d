import { RequestStatus } from '@/shared/approval'
import { t, type TextKey } from '@/texts'

/** The states of a request for a dormitory room. `handled` means that an administrator has given or taken back the room. */
export const RoomStatus = { draft: 0, inApproval: 1, approved: 2, rejected: 3, withdrawn: 4, handled: 5 } as const

const names: Record<string, TextKey> = {
  [RoomStatus.draft]: 'room_request.draft',
  [RoomStatus.inApproval]: 'approval.inApproval',
  [RoomStatus.approved]: 'approval_module.approved',
  [RoomStatus.rejected]: 'approval.rejected',
  [RoomStatus.withdrawn]: 'room_request.withdrawn',
  [RoomStatus.handled]: 'room_request.handled',
}

/**
 * Returns the name of a dormitory request's state in the user's language. The dictionary of the back end has only
 * Chinese names.
 */
export const roomState = (code: string | number) => names[code] && t(names[code])

const decided: Record<string, number> = {
  [RoomStatus.approved]: RequestStatus.done,
  [RoomStatus.rejected]: RequestStatus.rejected,
  [RoomStatus.withdrawn]: RequestStatus.withdrawn,
  [RoomStatus.handled]: RequestStatus.done,
}

/** Returns the `RequestStatus` of a dormitory request by its `RoomStatus`. All other codes mean that it waits for a decision. */
export const getRequestStatus = (code = '') => decided[code] ?? RequestStatus.inApproval
