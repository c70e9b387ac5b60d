import type { Person } from '../people/people'

/** What somebody has asked for, and how others decide on it, one step after the other. */
export interface Request {
  processInstanceId: string
  /** P002 missed punch, P003 leave, P004 check-in, P006 check-out, P007 output error, P008 machine error, P009 room change */
  itemCode: string
  applicant: Person
  started: Date
  /** What he has filled in. */
  form: () => object
  /** Names what two requests can be about alike: a punch, a shift. */
  about?: string
  steps: Step[]
  withdrawn?: Date
  filedAgain?: boolean
}

/** One of the approvers decides for all of them. */
export interface Step {
  name: string
  approvers: Person[]
  decision?: Decision
}

interface Decision { by: Person, agreed: boolean, opinion: string, at: Date }

export const Status = { inApproval: 1, done: 2, circulating: 3, withdrawn: 4, rejected: 9 } as const

export function statusOf({ withdrawn, steps }: Request) {
  if (withdrawn) return Status.withdrawn
  if (steps.some(({ decision }) => decision && !decision.agreed)) return Status.rejected
  return steps.every(({ decision }) => decision) ? Status.done : Status.inApproval
}

export const isAgreed = (request: Request) => statusOf(request) === Status.done

/** Whether all had agreed by a moment. */
export const isAgreedBy = (request: Request, time: Date) => isAgreed(request) && request.steps.every(({ decision }) => decision!.at <= time)

/** The step that waits for a decision. */
export const currentStep = (request: Request) =>
  statusOf(request) === Status.inApproval ? request.steps.find(({ decision }) => !decision) : undefined

/** A request from the side of one step's approvers. */
export function taskStatus(request: Request, step: Step) {
  const status = statusOf(request)
  return status === Status.inApproval && step !== currentStep(request) ? Status.circulating : status
}

/** A step is a node of the flow, and a task for those who decide: two names for two things. */
export const nodeIdOf = ({ processInstanceId }: Request, place: number) => `node-${processInstanceId}-${place + 1}`
export const taskIdOf = ({ processInstanceId }: Request, place: number) => `${processInstanceId}${place + 1}`
