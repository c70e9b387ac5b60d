import { dateOnly, flag, listOf, number, oneOf, record, text, textOrEmpty, time, type Read } from '@/core'

/** The states of an order for the current user. */
export const DisplayStatus = { notJoined: 1, running: 2, done: 3 } as const

/** An order to maintain one part of a machine. It is planned for a few days and done by the workers who join it. */
export const readCareOrder = record({
  taskId: textOrEmpty,
  machineNo: text,
  machineName: text,
  workProcedureId: text,
  workProcedureName: text,
  /** 1 upkeep of a part, 2 replacement of a part, 3 lubrication */
  itemType: number,
  itemTypeName: text,
  itemName: text,
  displayStatus: oneOf(...Object.values(DisplayStatus)),
  /** 1 if the order is done */
  status: number,
  joinCount: number,
  /** Whether the order can be joined: its machine stands still, or may run during the work. */
  started: flag,
  overdue: flag,
  imminentOverdue: flag,
  wipingStartTime: time,
  planStartDate: dateOnly,
  planEndDate: dateOnly,
  joinDate: dateOnly,
  actualMaintainDate: dateOnly,
  maintainUserCount: number,
})
export type CareOrder = Read<typeof readCareOrder>

export const readCareRecord = record({
  taskId: textOrEmpty,
  machineNo: text,
  workProcedureName: text,
  isWiping: flag,
  leaderStartTime: time,
  leaderEndTime: time,
  systemStartTime: time,
  systemEndTime: time,
  wipingDuration: text,
  maintainItemDisplay: text,
  lastDate: dateOnly,
  planStartDate: dateOnly,
  planEndDate: dateOnly,
  actualStartTime: time,
  actualCompleteTime: time,
  maintainDuration: text,
  joinList: listOf(record({ jobNumber: text, userName: text, joinTime: time })),
})
export type CareRecord = Read<typeof readCareRecord>

/** `closed`: the user can join the order later, when its machine stands still. */
export type CareState = 'waiting' | 'closed' | 'open' | 'running' | 'done'

/**
 * Returns the state of an order, or undefined if the back end doesn't tell it. For users who take part it stays open
 * until it is done, even if other workers have begun.
 */
export function careState({ displayStatus, started, joinCount }: CareOrder, takesPart = false): CareState | undefined {
  if (displayStatus === undefined) return undefined
  if (displayStatus === DisplayStatus.done) return 'done'
  if (displayStatus === DisplayStatus.notJoined && takesPart) return started ? 'open' : 'closed'
  return displayStatus === DisplayStatus.running || joinCount ? 'running' : 'waiting'
}

/** Whether a worker has joined an order. Undefined if the back end doesn't tell the work numbers of all who have joined. */
export function isIn({ joinList }: CareRecord, jobNumber: string | undefined): boolean | undefined {
  if (!joinList || !jobNumber) return undefined
  if (joinList.some(member => member.jobNumber === jobNumber)) return true
  return joinList.every(member => member.jobNumber) ? false : undefined
}

const statusInQuery = { [DisplayStatus.notJoined]: undefined, [DisplayStatus.running]: 'joined', [DisplayStatus.done]: 'completed' }

/**
 * The query with which a list opens an order. The page uses `status` if the back end doesn't tell it who has joined, or
 * whether the order is done.
 */
export const queryOf = ({ taskId, displayStatus }: CareOrder) => ({ taskId, status: displayStatus && statusInQuery[displayStatus] })

/** The planned days of an order, such as "06-18–20". The year is left out, since an order is planned for a few days only. */
export function planned({ planStartDate: from, planEndDate: to }: Pick<CareOrder, 'planStartDate' | 'planEndDate'>): string {
  if (!from || !to) return from || to || ''
  if (![from, to].every(day => /^\d{4}-\d\d-\d\d$/.test(day))) return from === to ? from : `${from}–${to}`
  if (from === to) return from.slice(5)
  return `${from.slice(5)}–${from.slice(5, 7) === to.slice(5, 7) ? to.slice(8) : to.slice(5)}`
}
