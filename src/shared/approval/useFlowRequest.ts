import { t } from '@/texts'
import { useLoad, useSubmit, type Draft, type FormOptions } from '@/kit'
import { getFlowId, previewFlow } from './requests'

type FlowForm<What, Reply> = Omit<FormOptions<What, Reply>, 'send'> & {
  draft: Draft
  send: (what: What, flowId: string) => Promise<Reply>
}

export type FlowRequest = ReturnType<typeof useFlowRequest>

/**
 * Sends a form that others have to approve, and tells the user whether it was sent, like `useSubmit`. It also loads
 * the approvers. Without an approver the form can't be sent.
 *
 *     const leave = useFlowRequest('P003', { draft, missing, read, send: startLeave, arrived: findLeave })
 *     <RequestForm :request="leave" :history="leaveHistory">
 */
export function useFlowRequest<What = undefined, Reply = unknown>(itemCode: string, { blocked, send, ...form }: FlowForm<What, Reply>) {
  const flow = useLoad({ load: () => getFlowId(itemCode) })
  const steps = useLoad({ key: () => flow.data, load: previewFlow, empty: [] })

  function withoutFlow() {
    if (flow.data) return undefined
    if (flow.state === 'failed') void flow.reload()
    return t(flow.state === 'ready' ? 'approval.nobodyDecides' : 'leave_module.flowInfoGetFailed')
  }
  const request = useSubmit<What, Reply>({
    ...form,
    blocked: () => blocked?.() || withoutFlow(),
    send: what => send(what, flow.data!),
  })

  return {
    get busy() { return request.busy },
    submit: request.submit,
    flow,
    steps,
  }
}
