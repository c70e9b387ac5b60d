import { t, type TextKey } from '@/texts'

const states: Record<string, TextKey> = {
  0: 'room_request.draft',
  1: 'approval.inApproval',
  2: 'approval_module.approved',
  3: 'approval.rejected',
  4: 'room_request.withdrawn',
  5: 'room_request.handled',
}

/**
 * Returns the name of a dormitory request's state in the user's language. The dictionary of the back end has only
 * Chinese names.
 */
export const roomState = (code: string | number) => states[code] && t(states[code])
