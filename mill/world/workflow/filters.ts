import { refuse } from '../../endpoints'
import { Status } from './request'
import type { Task } from './tasks'

/**
 * Functions that tell whether a task belongs to a tab of the approval list. Keyed by the number of the tab: 0 all
 * requests, 1 those that wait for the user, 2 those that wait for another approver, 3 finished ones.
 */
export const filters: Record<number, (task: Task) => boolean> = {
  0: () => true,
  1: ({ status }) => status === Status.inApproval,
  2: ({ status }) => status === Status.circulating,
  3: ({ status }) => ![Status.inApproval, Status.circulating].includes(status as 1),
}

export const taskFilter = (status: unknown) => filters[Number(status)] ?? refuse('请求参数无效')
