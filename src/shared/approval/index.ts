export { default as RequestAgain } from './RequestAgain.vue'
export { default as RequestDetail } from './RequestDetail.vue'
export { default as RequestForm } from './RequestForm.vue'
export { default as RequestHistory } from './RequestHistory.vue'
export { default as RequestPage } from './RequestPage.vue'
export {
  decisionsOf, isCurrentApprover, isRejected, isWaitingForOthers, readStep, RequestStatus,
  type ApprovalFlowNode, type ApprovalFlowUser,
} from './flow'
export {
  applicantOf, findEqualRequests, findRequests, formOf, getFlow, inJson, isReplaced, readFields, readForm, readList, requestRows,
  startRequest, statusLabel, withForm,
  type FiledRequest, type FormFields, type RequestDetails, type RequestRow, type RequestState,
} from './requests'
export { useFlowRequest } from './useFlowRequest'
