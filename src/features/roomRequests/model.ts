/*
 * Describes the three kinds of requests about rooms and turns the back end's records into typed
 * rows, states and table columns. `kinds` holds what differs between them, such as addresses,
 * notices and routes, so that code elsewhere needs only a `Kind`. Agreed requests and approval
 * tasks share the fields of `readRow` and the columns of `authorColumns`, and add their own. The
 * column lists are functions, so their titles are translated at each call and not once at import.
 */
import { alsoNamed, formatWithForeignYear, number, orElse, record, text, textOrEmpty, time, type Read } from '@/core'
import { roomState, RoomStatus } from '@/features/approvals'
import { checkInApproval, checkOutApproval, roomChangeApproval } from '@/features/approvals/routes'
import type { Column } from '@/kit'
import { isReplaced, RequestStatus, statusLabel, type RequestRow, type RequestState } from '@/shared/approval'
import { t } from '@/texts'
import { checkInHistory, checkOutHistory, roomChangeHistory } from './routes'

/** The kinds of requests about rooms: to move in, to move out, or to change the room. */
export const kinds = {
  checkIn: {
    itemCode: 'P004',
    source: '1',
    title: 'home_top_section.checkIn',
    address: 'hostelCheckInApplication',
    apply: 'mobileApply',
    notices: '1,4',
    history: checkInHistory,
    details: checkInApproval,
  },
  checkOut: {
    itemCode: 'P006', source: '2', title: 'home_top_section.checkOut', address: 'hostelCheckOutApplication',
    apply: 'mobileApply', notices: '2', history: checkOutHistory, details: checkOutApproval,
  },
  roomChange: {
    itemCode: 'P009', source: '3', title: 'home_top_section.changeRoom', address: 'hostelCheckInChange', apply: 'apply', notices: '3,4',
    history: roomChangeHistory, details: roomChangeApproval,
  },
} as const

export type Kind = keyof typeof kinds

/**
 * Compares strings: `'3'` gives `roomChange`, while a missing or unknown source gives `checkIn`,
 * so a page always has a kind to show.
 */
export const kindOf = (source: string | undefined): Kind =>
  (Object.keys(kinds) as Kind[]).find(kind => kinds[kind].source === source) ?? 'checkIn'

/**
 * The reason may arrive as `changeReason` but is read into `applyDesc`, so `findEqualRequests` can
 * compare one field for all kinds. `findOwn` adds the numeric `status` to each row.
 */
export const readApplication = record({
  id: textOrEmpty,
  processInstanceId: text,
  hasReapply: isReplaced,
  approvalStatus: number,
  createTime: time,
  checkInType: text,
  checkInTypeStr: text,
  buildingLocation: text,
  roomName: text,
  roomType: text,
  applyDesc: alsoNamed(text, 'changeReason'),
  normalAttach: text,
})
/** A request about a room, as its author sees it. */
export type Application = RequestRow & Read<typeof readApplication>

/**
 * An approved request still waits for someone to handle it, hence its tone `waiting`. A status
 * without an entry gets the same tone in `statesOf`.
 */
const tones: Record<string, RequestState['tone']> = {
  [RoomStatus.approved]: 'waiting',
  [RoomStatus.rejected]: 'alarm',
  [RoomStatus.withdrawn]: 'quiet',
  [RoomStatus.handled]: 'done',
}

/** The states of a request about a room. Drafts and withdrawn requests are rare, so their states get no tab. */
export const statesOf = (entries: readonly { value: string, label: string }[]): RequestState[] =>
  entries.map(({ value, label }) => ({
    value,
    text: roomState(value) ?? label,
    tone: tones[value] ?? 'waiting',
    isRare: [RoomStatus.draft, RoomStatus.withdrawn].some(rare => String(rare) === value),
  }))

const readRow = record({
  id: textOrEmpty,
  createTime: time,
  workName: text,
  workCode: text,
})
type Row = Read<typeof readRow>

export const readAgreedRequest = record({
  ...readRow.fields,
  contactPhone: text,
  handleTime: time,
  approvalStatus: number,
})
export type AgreedRequest = Read<typeof readAgreedRequest>

export const readRequestTask = record({
  ...readRow.fields,
  taskId: textOrEmpty,
  nodeId: text,
  processInstanceId: text,
  rootUserPhone: text,
  updateTime: time,
  /** 0 if the back end sends no status. */
  status: orElse(number, 0),
})
export type RequestTask = Read<typeof readRequestTask>

/**
 * These columns read only fields of `Row`, so they fit both tables, whose rows contain all of
 * them.
 */
const authorColumns = (): Column<Row>[] => [
  { key: 'createTime', title: t('room_request.date'), format: ({ createTime }) => formatWithForeignYear(createTime, 'MM-dd HH:mm:ss') },
  { key: 'workName', title: t('approval_module.applicant'), width: 4.5 },
  { key: 'workCode', title: t('checkInApplication_module.employeeCode'), joins: true },
]

export const agreedColumns = (): Column<AgreedRequest>[] => [
  ...authorColumns(),
  { key: 'contactPhone', title: t('logistics_staff_module.phone'), width: 6.5 },
  { key: 'handleTime', title: t('room_request.handledOn'), format: ({ handleTime }) => formatWithForeignYear(handleTime, 'MM-dd') },
  {
    key: 'approvalStatus',
    title: t('room_request.outcome'),
    joins: true,
    stays: true,
    // Any status other than `handled`, even a missing one, is shown as still to be handled.
    badge: ({ approvalStatus }) =>
      approvalStatus === RoomStatus.handled
        ? { text: t('room_request.handled'), tone: 'done' }
        : { text: t('room_request.toHandle'), tone: 'waiting' },
  },
]

export const taskColumns = (): Column<RequestTask>[] => [
  ...authorColumns(),
  { key: 'rootUserPhone', title: t('logistics_staff_module.phone'), width: 6.5 },
  {
    key: 'updateTime',
    title: t('room_request.handledOn'),
    // A task in approval has no day of handling yet, so its `updateTime` is withheld and an empty
    // string is formatted instead.
    format: ({ status, updateTime }) => formatWithForeignYear(status === RequestStatus.inApproval ? '' : updateTime, 'MM-dd'),
  },
  {
    key: 'status',
    title: t('room_request.outcome'),
    joins: true,
    stays: true,
    // Only these two statuses have texts of their own here. The rest, such as a rejection, take
    // theirs from `statusLabel`.
    badge: ({ status }) => status === RequestStatus.inApproval ? { text: t('approval_module.pending'), tone: 'waiting' }
      : status === RequestStatus.done ? { text: t('approval_module.approved'), tone: 'done' } : statusLabel(status),
  },
]
