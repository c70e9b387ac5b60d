import type { Page, Reader } from '@/core'
import { readLeave, startOfLeave } from '@/features/leave'
import { punchIn, readCorrection } from '@/features/missedPunches'
import { readErrorRequest } from '@/features/tendingErrors'
import { isCurrentApprover, isWaitingForOthers, RequestStatus, type ApprovalFlowNode } from '@/shared/approval'
import type { TextKey } from '@/texts'
import {
  decide, decideOutputError, getOutputError, getOutputErrorSteps, getRoomRequest, getSteps, getTask, getTaskSteps,
  type RequestToDecide, type Decision, type TaskQuery,
} from './api'
import { timeOfError } from './outputErrors'
import type { RoomRequest } from './roomRows'
import {
  checkInApproval, checkOutApproval, leaveApproval, machineErrorApproval, outputErrorApproval, punchApproval,
  roomChangeApproval,
  type TaskKeys,
} from './routes'

/** A kind of request that leaders decide on. */
export interface Kind<Form = object> {
  page: Page<TaskKeys>
  /** The query key without which the request can't be loaded. */
  key: keyof TaskQuery
  read: (task: TaskQuery) => Promise<RequestToDecide<Form> | null>
  dayOf: (form: Form) => string | undefined
  getSteps: (task: TaskQuery) => Promise<ApprovalFlowNode[]>
  decide: (task: TaskQuery, asked: RequestToDecide, decision: Decision) => Promise<unknown>
  /**
   * Whether the user can decide now. Depends on the steps of the workflow, or on the status that the approval list
   * has passed to the page.
   */
  isAsked: (task: TaskQuery, steps: readonly ApprovalFlowNode[], workCode: string | null | undefined) => boolean
  right?: string
  agree: Choice
  refuse: Choice
  reasonMissing: TextKey
  opinionHint: TextKey
}

interface Choice { text: TextKey, question: TextKey, success: TextKey }

const words = {
  agree: { text: 'approval_module.agree', success: 'feedback_module.done' },
  refuse: { text: 'approval_module.refuse', success: 'feedback_module.done' },
  reasonMissing: 'approval_module.reasonMissing',
  opinionHint: 'approval_module.opinionHint',
} as const

const isWaiting = ({ status }: TaskQuery) => status === '1'

const task = <Form>(readForm: Reader<Form | undefined>, dayOf: Kind<Form>['dayOf']) => ({
  ...words,
  key: 'taskId',
  read: getTask(readForm),
  dayOf,
  getSteps: getTaskSteps,
  decide,
  isAsked: (_, steps, workCode) => isCurrentApprover(RequestStatus.inApproval, workCode, steps),
} satisfies Partial<Omit<Kind<Form>, 'agree' | 'refuse'>>)

const room = {
  ...words,
  key: 'id',
  getSteps,
  decide,
  isAsked: isWaiting,
  agree: { ...words.agree, question: 'approval_module.agreeRequest', success: 'approval_module.agreed' },
  refuse: { ...words.refuse, question: 'approval_module.refuseRequest', success: 'approval_module.refused' },
  dayOf: ({ applyStartDate, applyEndDate, expectTime }: RoomRequest) => applyStartDate || applyEndDate || expectTime,
} as const

/** Checks that all functions of a kind take the same form. */
const define = <Form>(kind: Kind<Form>) => kind

export const kinds = {
  reissue: define({
    ...task(readCorrection, form => punchIn(form).planStartTime),
    page: punchApproval,
    agree: { ...words.agree, question: 'approval_module.agreeReissue' },
    refuse: { ...words.refuse, question: 'approval_module.refuseReissue' },
  }),
  leave: define({
    ...task(readLeave, startOfLeave),
    page: leaveApproval,
    agree: { ...words.agree, question: 'approval_module.agreeLeave' },
    refuse: { ...words.refuse, question: 'approval_module.refuseLeave' },
  }),
  machineError: define({
    ...task(readErrorRequest, form => form.originData.shiftDate),
    page: machineErrorApproval,
    agree: { ...words.agree, question: 'approval_module.agreeMachine' },
    refuse: { ...words.refuse, question: 'approval_module.refuseMachine' },
  }),
  outputError: define({
    page: outputErrorApproval,
    key: 'processInstanceId',
    read: getOutputError,
    dayOf: timeOfError,
    getSteps: getOutputErrorSteps,
    decide: decideOutputError,
    isAsked: (task, steps, workCode) => isWaiting(task) && !isWaitingForOthers(workCode, steps),
    agree: { text: 'approval_module.pass', question: 'approval_module.agreeOutput', success: 'approval_module.agreed' },
    refuse: { text: 'approval_module.reject', question: 'approval_module.refuseOutput', success: 'approval_module.refused' },
    reasonMissing: 'approval_module.enterOpinion',
    opinionHint: 'approval_module.enterOpinion',
  }),
  checkIn: define({
    ...room,
    page: checkInApproval,
    read: getRoomRequest('hostel/hostelCheckInApplication/mobileDetails'),
    right: 'HqglyCheckInApprovalBtn',
  }),
  checkOut: define({
    ...room,
    page: checkOutApproval,
    read: getRoomRequest('hostel/hostelCheckOutApplication'),
    right: 'HqglyCheckOutApprovalBtn',
  }),
  roomChange: define({
    ...room,
    page: roomChangeApproval,
    read: getRoomRequest('hostel/hostelCheckInChange/mobile'),
    right: 'HqglyChangeRoomApprovalBtn',
  }),
}

/** The kinds of request that have an approval list of their own. The query of the list names the key, such as "leave". */
export const listed: Record<string, { itemCode: string, title: TextKey, page: Page<TaskKeys> }> = {
  reissue: { itemCode: 'P002', title: 'approval_module.reissueApproval', page: punchApproval },
  leave: { itemCode: 'P003', title: 'approval_module.leaveApproval', page: leaveApproval },
  outputError: { itemCode: 'P007', title: 'approval_module.outputErrorApproval', page: outputErrorApproval },
  machineError: { itemCode: 'P008', title: 'approval_module.machineErrorApproval', page: machineErrorApproval },
}
