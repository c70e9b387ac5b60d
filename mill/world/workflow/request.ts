import type { Person } from '../people/people'

/** A request that needs an approval, such as a leave. */
export interface Request {
  processInstanceId: string
  /**
   * The kind of request: P002 missed punch, P003 leave, P004 check-in, P006 check-out, P007 output error, P008
   * machine error, P009 room change.
   */
  itemCode: string
  applicant: Person
  started: Date
  /** Returns the submitted form. */
  form: () => object
  /** Identifies the subject of the request, such as a punch or a shift. Each subject can have only one open request. */
  about?: string
  steps: Step[]
  withdrawn?: Date
  isFiledAgain?: boolean
}

/** A step of the approval. Only one of the approvers has to decide. */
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

/** Whether all steps of a request were approved before a time. */
export const isApprovedBy = (request: Request, time: Date) =>
  isApproved(request) && request.steps.every(({ decision }) => decision!.at <= time)

/** The step that waits for a decision. Undefined if the request is finished. */
export const currentStep = (request: Request) =>
  statusOf(request) === Status.inApproval ? request.steps.find(({ decision }) => !decision) : undefined

/**
 * The status of a request for the approvers of one step. It is `circulating` while the request waits for the
 * approvers of another step.
 */
export function taskStatus(request: Request, step: Step) {
  const status = statusOf(request)
  return status === Status.inApproval && step !== currentStep(request) ? Status.circulating : status
}

/**
 * Returns the id of a step in the list of all steps of a request. `taskIdOf` returns the id of the step in the
 * approvers' lists of tasks.
 */
export const nodeIdOf = ({ processInstanceId }: Request, place: number) => `node-${processInstanceId}-${place + 1}`
export const taskIdOf = ({ processInstanceId }: Request, place: number) => `${processInstanceId}${place + 1}`
