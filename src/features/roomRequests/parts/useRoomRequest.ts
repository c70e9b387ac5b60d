import { ref, type Ref } from 'vue'
import { useSystemStore, type Id } from '@/core'
import { useDraft, useLoad, type Faults } from '@/kit'
import { useFlowRequest } from '@/shared/approval'
import { t } from '@/texts'
import { apply, findEqualRequests, getNotices, type SentRequest } from '../api'
import { kinds, type Kind } from '../model'

interface Form {
  /** The id of the stay in a room that the request is about. Each stay has a draft of its own. */
  of?: Id
  fields: Record<string, Ref>
  missing: () => Faults
  read: () => Promise<SentRequest>
}

export type RoomRequest = ReturnType<typeof useRoomRequest>

/** Sends a request about a room, once the user has accepted the notices about it. */
export function useRoomRequest(kind: Kind, { of = '', fields, missing, read }: Form) {
  const workCode = useSystemStore().sessionInfo?.syncJobNumber ?? ''
  const notices = useLoad({ load: () => getNotices(kinds[kind].notices), empty: [] })
  const agreed = ref(false)

  /** Loads the notices again if they are missing. The request can't be sent without them. */
  function noticesMissing() {
    if (notices.state === 'failed') void notices.reload()
    return notices.state !== 'ready' && t('room_request.noticesMissing')
  }

  const request = useFlowRequest(kinds[kind].itemCode, {
    draft: useDraft([kind, String(of)], { ...fields, agreed }),
    missing: () => ({
      ...missing(),
      agreed: notices.data.length > 0 && !agreed.value && t('checkInApplication_module.pleaseScrollToBottom'),
    }),
    blocked: noticesMissing,
    read: async () => ({
      ...await read(),
      isCommit: true,
      fileIdList: notices.data.map(({ id }) => id),
      isView: agreed.value || undefined,
    }),
    send: (form, flowId) => apply(kind, { ...form, flowId }),
    findEqual: form => findEqualRequests(kind, workCode, form),
    success: t('checkInApplication_module.submitSuccess'),
    failure: t('repair_module.submitFailed'),
  })

  return { kind, request, notices, agreed }
}
