import { flag, listOf, number, record, text, textOrEmpty, time, type Read } from '@/core'
import { t, wordText } from '@/texts'

/** The states of a request. `circulating` means that some approvers have agreed and others have yet to decide. */
export const RequestStatus = { inApproval: 1, done: 2, circulating: 3, withdrawn: 4, rejected: 9 } as const

/** The states of a person or a step in an approval. */
export const StepStatus = { waiting: 1, decided: 2, withdrawn: 4 } as const

const readApprover = record({
  id: textOrEmpty,
  name: text,
  workCode: text,
  avatar: text,
  jobTypeName: text,
  status: number,
  approvalResult: text,
  operType: text,
  approveDesc: text,
  showTime: time,
})
export type ApprovalFlowUser = Read<typeof readApprover>

/** Reads one step in the approval of a request. The first step is the applicant's. */
export const readStep = record({
  id: textOrEmpty,
  name: text,
  status: number,
  /** 1 if everybody in the step has to approve, 2 if one approval is enough. */
  multipleMode: number,
  collapsed: flag,
  /** The future approvers in words, such as their post, while no names are known. */
  placeholder: text,
  /** 0 for the applicant's step, 1 for an approval step. */
  type: number,
  userVoList: listOf(readApprover),
})
export type ApprovalFlowNode = Read<typeof readStep>

export const peopleOf = ({ userVoList }: ApprovalFlowNode) => userVoList ?? []

const isWaiting = ({ status }: { status?: number }) => status === StepStatus.waiting
export const isRejected = ({ approvalResult = '' }: ApprovalFlowUser) => ['REJECT', 'REJECTED'].includes(approvalResult)

/** Returns the id of the step that waits for a decision now. A preview shows the approval of a request before it is sent. */
export function findCurrentApprovalNodeId(
  steps: readonly ApprovalFlowNode[],
  processStatus: unknown,
  isPreview = false,
): string | undefined {
  const status = Number(processStatus)
  const { inApproval, done, withdrawn, rejected } = RequestStatus
  if (status === done || status === withdrawn || status === rejected) return undefined

  const open = steps.filter(step => step.status !== StepStatus.decided)
  const waiting = open.find(step => peopleOf(step).some(isWaiting)) ?? steps.find(isWaiting)
  if (waiting) return waiting.id
  if (steps.flatMap(peopleOf).some(person => isRejected(person) || person.status === StepStatus.withdrawn)) return undefined
  return status === inApproval || Number.isNaN(status) || isPreview ? open[0]?.id : undefined
}

const modeEnding = /-(或签|并签|会签)$/

/** The name of a step without its ending: "组长审批-或签" becomes "组长审批". */
export const stepName = ({ name = '' }: ApprovalFlowNode) => name.replace(modeEnding, '')

/** The name of a step. It is translated into the user's language if it consists of a post and "审批" (approval), as in "细纱组长审批". */
export function stepText(step: ApprovalFlowNode) {
  const name = stepName(step)
  const post = /^(.+)审批$/.exec(name)?.[1]
  return post ? t('approval.stepOf', { post: wordText(post) }) : name
}

/**
 * Returns 1 if everybody in a step has to approve, 2 if one approval is enough. Older flows tell this only in the
 * step's name.
 */
export function modeOf({ multipleMode, name = '' }: ApprovalFlowNode) {
  const ending = modeEnding.exec(name)?.[1]
  return multipleMode ?? (ending && (ending === '或签' ? 2 : 1))
}

const isDecided = ({ type, ...step }: ApprovalFlowNode) =>
  (type === 0 || type === 1) && peopleOf(step).some(({ status }) => status === StepStatus.decided)

/** Returns the entries of the decisions that the person with this work number has made. */
export const decisionsOf = (workCode: string | null | undefined, steps: readonly ApprovalFlowNode[]) =>
  steps.flatMap(peopleOf).filter(person => person.status === StepStatus.decided && person.workCode === workCode)

/** Whether a request waits only for other people. False if an approver has no work number, since this could be the user. */
export function isWaitingForOthers(workCode: string | null | undefined, steps: readonly ApprovalFlowNode[]) {
  const asked = steps.flatMap(peopleOf).filter(isWaiting)
  return asked.length > 0 && asked.every(person => person.workCode && person.workCode !== workCode)
}

/**
 * Whether a request waits for the person with this work number now. A step becomes active only after the one before
 * it is decided.
 */
export const isCurrentApprover = (taskStatus: number, workCode: string | null | undefined, steps: readonly ApprovalFlowNode[]) =>
  taskStatus === RequestStatus.inApproval && !!workCode && steps.some((step, place) =>
    peopleOf(step).some(person => isWaiting(person) && person.workCode === workCode) && (place === 0 || isDecided(steps[place - 1]!)))
