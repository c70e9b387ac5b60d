import type { SignedInCall } from '../../endpoints'
import { factoriesFor } from '../people/people'
import { tasksOfMills } from './scope'
import { isAlarm, isReport, stateOf, type Task } from './task'

/**
 * The repair tasks that each figure on a leader's card counts. The app requests the list behind a figure by its
 * position here, from 1.
 */
export const figures = {
  totalNum: () => true,
  manualNum: isReport,
  abnormalNum: isAlarm,
  pendingGrabNum: task => stateOf(task) === 0,
  repairingNum: task => [1, 2, 3].includes(stateOf(task)),
  completedNum: task => stateOf(task) === 9,
} satisfies Record<string, (task: Task) => boolean>

export const ofEachMill = <Reply>(call: SignedInCall, tell: (tasks: Task[]) => Reply) =>
  factoriesFor(call.user).map(factory =>
    ({ factoryCode: factory.factoryCode, factoryName: factory.factoryName, ...tell(tasksOfMills(call, [factory])) }))
