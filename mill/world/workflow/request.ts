import type { Person } from '../people/people'

/** A request with its approval steps. */
export interface Request {
  processInstanceId: string
  /** P002 missed punch, P003 leave, P004 check-in, P006 check-out, P007 output error, P008 machine error, P009 room change. */
  itemCode: string
  applicant: Person
  started: Date
  /** The submitted form. */
  form: () => object
  /** Identifies the subject, such as a punch or a shift. Two requests can't be open about the same one. */
  about?: string
  steps: Step[]
  withdrawn?: Date
  isFiledAgain?: boolean
}

/** A step of the approval. One of its approvers decides for all. */
export interface Step {
  name: string
  approvers: Person[]
  decision?: Decision
}

interface Decision { by: Person, hasApproved: boolean, opinion: string, at: Date }

export const Status = { inApproval: 1, done: 2, circulating: 3, withdrawn: 4, rejected: 9 } as const

export function statusOf({ withdrawn, steps }: Request) {
  if (withdrawn) return Status.withdrawn
  if (steps.some(({ decision }) => decision && !decision.hasApproved)) return Status.rejected
  return steps.every(({ decision }) => decision) ? Status.done : Status.inApproval
}

export const isApproved = (request: Request) => statusOf(request) === Status.done

/** Whether all steps were approved by a time. */
export const isApprovedBy = (request: Request, time: Date) =>
  isApproved(request) && request.steps.every(({ decision }) => decision!.at <= time)

/** The step that waits for a decision. */
export const currentStep = (request: Request) =>
  statusOf(request) === Status.inApproval ? request.steps.find(({ decision }) => !decision) : undefined

/** The status of a request for the approvers of one step. */
export function taskStatus(request: Request, step: Step) {
  const status = statusOf(request)
  return status === Status.inApproval && step !== currentStep(request) ? Status.circulating : status
}

/** Ids of a step: as a node of the flow, and as a task of its approvers. */
export const nodeIdOf = ({ processInstanceId }: Request, place: number) => `node-${processInstanceId}-${place + 1}`
export const taskIdOf = ({ processInstanceId }: Request, place: number) => `${processInstanceId}${place + 1}`
