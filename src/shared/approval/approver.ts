import { peopleOf, type ApprovalFlowNode } from './flow'

const isDecided = ({ type, ...step }: ApprovalFlowNode) => (type === 0 || type === 1) && peopleOf(step).some(({ status }) => status === 2)

/** Whether a request waits only for other people. False if an approver has no work number, since this could be the user. */
export function isWaitingForOthers(workCode: string | null | undefined, steps: readonly ApprovalFlowNode[]) {
  const asked = steps.flatMap(peopleOf).filter(({ status }) => status === 1)
  return asked.length > 0 && asked.every(person => person.workCode && person.workCode !== workCode)
}

/**
 * Whether a request waits for the person with this work number now. A step becomes active only after the one before
 * it is decided.
 */
export const isCurrentApprover = (taskStatus: number, workCode: string | null | undefined, steps: readonly ApprovalFlowNode[]) =>
  taskStatus === 1 && !!workCode && steps.some((step, place) =>
    peopleOf(step).some(person => person.status === 1 && person.workCode === workCode) && (place === 0 || isDecided(steps[place - 1]!)))
