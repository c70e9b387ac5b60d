import { t, type TextKey } from '@/texts'

const states: Record<string, TextKey> = {
  0: 'room_request.draft',
  1: 'approval.inApproval',
  2: 'approval_module.approved',
  3: 'approval.rejected',
  4: 'room_request.withdrawn',
  5: 'room_request.handled',
}

/** How far something asked of the dormitory is: the dictionary of the back end says it in Chinese only. */
export const roomState = (code: string | number) => states[code] && t(states[code])
