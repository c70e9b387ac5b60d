import type { Page, Reader } from '@/core'
import { readLeave, startOfLeave } from '@/features/leave'
import { punchIn, readCorrection } from '@/features/missedPunches'
import { readErrorRequest } from '@/features/tendingErrors'
import { decisionsOf, isCurrentApprover, isWaitingForOthers, RequestStatus, type ApprovalFlowNode } from '@/shared/approval'
import type { TextKey } from '@/texts'
import {
  decide, decideOutputError, getOutputError, getOutputErrorSteps, getRoomRequest, getSteps, getTask, getTaskSteps,
  type RequestToDecide, type Decision, type TaskQuery,
} from './api'
import type { OutputError } from './outputErrors'
import { warnOfReport } from './reportWarnings'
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
  /** Returns what an approval of this request would undo. The question before it tells this, one line each. */
  warn?: (form: Form) => Promise<string[]>
  agree: Choice
  refuse: Choice
  reasonMissing: TextKey
  opinionHint: TextKey
}

interface Choice { text: TextKey, question: TextKey, success: TextKey }

const hints = { reasonMissing: 'approval_module.reasonMissing', opinionHint: 'approval_module.opinionHint' } as const

const isWaiting = ({ status }: TaskQuery) => status === '1'

/**
 * A request that is a task of the workflow. The app asks a question before each decision. `name` chooses it: the text for
 * "Leave" has the key `approval_module.agreeLeave`.
 */
const task = <Form>(
  page: Page<TaskKeys>,
  name: 'Reissue' | 'Leave' | 'Machine',
  readForm: Reader<Form | undefined>,
  dayOf: Kind<Form>['dayOf'],
): Kind<Form> => ({
  page,
  key: 'taskId',
  read: getTask(readForm),
  dayOf,
  getSteps: getTaskSteps,
  decide,
  isAsked: (_, steps, workCode) => isCurrentApprover(RequestStatus.inApproval, workCode, steps),
  agree: { text: 'approval_module.agree', question: `approval_module.agree${name}`, success: 'feedback_module.done' },
  refuse: { text: 'approval_module.refuse', question: `approval_module.refuse${name}`, success: 'feedback_module.done' },
  ...hints,
})

/** A request for a dormitory room. Only leaders with the permission `right` can decide on it. */
const room = (page: Page<TaskKeys>, address: string, right: string): Kind<RoomRequest> => ({
  page,
  key: 'id',
  read: getRoomRequest(address),
  dayOf: ({ applyStartDate, applyEndDate, expectTime }) => applyStartDate || applyEndDate || expectTime,
  getSteps,
  decide,
  isAsked: isWaiting,
  right,
  agree: { text: 'approval_module.agree', question: 'approval_module.agreeRequest', success: 'approval_module.agreed' },
  refuse: { text: 'approval_module.refuse', question: 'approval_module.refuseRequest', success: 'approval_module.refused' },
  ...hints,
})

export const kinds = {
  reissue: task(punchApproval, 'Reissue', readCorrection, form => punchIn(form).planStartTime),
  leave: task(leaveApproval, 'Leave', readLeave, startOfLeave),
  machineError: {
    ...task(machineErrorApproval, 'Machine', readErrorRequest, form => form.originData.shiftDate),
    warn: warnOfReport,
  } satisfies Kind<NonNullable<ReturnType<typeof readErrorRequest>>>,
  outputError: {
    page: outputErrorApproval,
    key: 'processInstanceId',
    read: getOutputError,
    dayOf: ({ errorTime }) => errorTime,
    getSteps: getOutputErrorSteps,
    decide: decideOutputError,
    // Some back ends name these approvers by other numbers, so only an own decision shows that it is the others' turn.
    // The status of a waiting request is 0 or 1.
    isAsked: ({ status }, steps, workCode) => Number(status ?? 0) <= RequestStatus.inApproval
      && !(decisionsOf(workCode, steps).length && isWaitingForOthers(workCode, steps)),
    agree: { text: 'approval_module.pass', question: 'approval_module.agreeOutput', success: 'approval_module.agreed' },
    refuse: { text: 'approval_module.reject', question: 'approval_module.refuseOutput', success: 'approval_module.refused' },
    reasonMissing: 'approval_module.enterOpinion',
    opinionHint: 'approval_module.enterOpinion',
  } satisfies Kind<OutputError>,
  checkIn: room(checkInApproval, 'hostel/hostelCheckInApplication/mobileDetails', 'HqglyCheckInApprovalBtn'),
  checkOut: room(checkOutApproval, 'hostel/hostelCheckOutApplication', 'HqglyCheckOutApprovalBtn'),
  roomChange: room(roomChangeApproval, 'hostel/hostelCheckInChange/mobile', 'HqglyChangeRoomApprovalBtn'),
}

/** The kinds of request that have an approval list of their own. The query of the list names the key, such as "leave". */
export const listed: Record<string, { itemCode: string, title: TextKey, page: Page<TaskKeys> }> = {
  reissue: { itemCode: 'P002', title: 'approval_module.reissueApproval', page: punchApproval },
  leave: { itemCode: 'P003', title: 'approval_module.leaveApproval', page: leaveApproval },
  outputError: { itemCode: 'P007', title: 'approval_module.outputErrorApproval', page: outputErrorApproval },
  machineError: { itemCode: 'P008', title: 'approval_module.machineErrorApproval', page: machineErrorApproval },
}
