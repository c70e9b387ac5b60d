/*
 * Turns a user's fault report into a repair task that waits for a mechanic. The texts are checked
 * before `addTask` runs, so a refused report stores nothing.
 */
import { refuse, type SignedInCall } from '../../endpoints'
import { machines } from '../machines/machines'
import { worksFor } from '../people/people'
import { placeOf } from './scope'
import { addTask } from './store'
import type { Task } from './task'

/**
 * Refuses non-strings and blank text such as "  ", but returns accepted text untrimmed.
 */
export const requireText = (text: unknown, missing: string) => typeof text === 'string' && text.trim() ? text : refuse(missing)

/** Creates a repair task from a user's report of a fault. */
export function createReport({ world, user, body }: Pick<SignedInCall, 'world' | 'user' | 'body'>): Task {
  // A machine in a mill where the user doesn't work gets the same refusal as an unknown id or a
  // machine whose process no crew covers.
  const machine = machines(world).find(({ machineId, factory }) => machineId === body.machineId && worksFor(user, factory))
  const place = machine && placeOf(machine)
  if (!place) return refuse('未找到该机台')
  const reported = world.now()
  return addTask(world, place, {
    machine,
    reporter: user,
    reported,
    isStopped: body.faultType === 1,
    description: requireText(body.faultDescription, '请填写故障描述'),
    files: body.faultFiles ? requireText(body.faultFiles, '图片或视频无效') : '',
    mechanic: { status: 0, called: reported },
  })
}
