import type { Load } from '@/kit'
import type { MaintenanceTask } from '../model'

/** The number of tasks that a shift has brought, without those still open from earlier ones; null until it is known. */
export const countOfShift = ({ state, data }: Load<readonly MaintenanceTask[]>) =>
  state === 'ready' ? data.filter(({ earlierShift }) => !earlierShift).length : null
