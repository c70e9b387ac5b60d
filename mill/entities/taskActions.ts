/*
 * Carries a repair task from the report through grabbing, repair, handing over between trades and
 * undoing to recheck and rating. A request is checked first, for who asks and for the state of the
 * task, and refused with a reason if either doesn't fit. Only then is the planned future dropped
 * and the step itself taken, so a refusal comes before the change. On a trade's side of a task,
 * status 0 waits to be grabbed, 1 is in repair and 9 is done.
 */
import { HOUR } from '../clock'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { machines } from './machines'
import { worksFor } from './people'
import { looksAfter, placeOf, taskFor, tradeOf } from './tasks/scope'
import { addTask } from './tasks/store'
import { callElectricians, callMechanics, finish, giveBack, grab, undoFinish, waitsForRecheck, type Task, type Trade } from './tasks/task'

/**
 * Role codes whose holders may recheck; looking after the machine isn't enough for that.
 */
const foremen = ['XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER', 'ELEFOREMAN_USER']

type Call = SignedInCall

const nameOf = ({ machine }: Task) => `${machine.machineNo}号机台`

/** What the people of the mill would have done with it doesn't happen any more. */
function takeUp(task: Task) {
  // Has to run after the checks, else a refused request would already have cancelled what was
  // planned.
  delete task.future
  return task
}

// The task of an id if the user may do with it what he wants, else the reason why not

function open(call: Call, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  const trade = tradeOf(user) ?? refuse('您不是维修人员，不能抢单')
  if (!looksAfter(user, task.machine)) refuse(`${nameOf(task)}不归您维修`)
  // A task has a side only for a trade that has been called to it, so a missing one means that
  // there is nothing to grab.
  const side = task[trade] ?? refuse(`${nameOf(task)}不需要您的工种维修`)
  if (side.status !== 0) refuse(side.worker === user ? '您已经抢过这一单' : `${nameOf(task)}已被${side.worker!.name}抢走`)
  return task
}

function inRepair(call: Call, taskId: unknown, trade: Trade): Task {
  const task = taskFor(call, taskId)
  // The trade comes from the route, not from the user, so a mechanic can't close the electric side
  // of a task.
  if (task[trade]?.worker !== call.user) refuse('这不是您的任务')
  if (task[trade].status !== 1) refuse('任务已不在维修中')
  return task
}

function justDone(call: Call, taskId: unknown): Task {
  const { world, user } = call
  const task = taskFor(call, taskId)
  // Whoever has no trade is measured against the mechanic's side and refused below unless he is
  // its worker.
  const side = task[tradeOf(user) ?? 'mechanic']
  if (side?.worker !== user || side.status !== 9) refuse('这不是您完成的任务')
  // Exactly 60 minutes after completion still passes, one millisecond more doesn't.
  if (world.now().getTime() - side.completed!.getTime() > HOUR) refuse('完成已超过1小时，不能撤销')
  if (task.rating) refuse('任务已经评价过，不能撤销')
  return task
}

function forRecheck(call: Call, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  // A user without a trade finds no side under an undefined key and is refused here too.
  if (!looksAfter(user, task.machine) || !task[tradeOf(user)!]) refuse(`${nameOf(task)}不归您复核`)
  if (!task.done) refuse(`${nameOf(task)}还没有修好`)
  if (!waitsForRecheck(task)) refuse(`${nameOf(task)}已经复核过`)
  return task
}

/**
 * Text of nothing but blanks counts as missing, but accepted text is returned untrimmed.
 */
const written = (text: unknown, missing: string) => typeof text === 'string' && text.trim() ? text : refuse(missing)

const workOf = ({ mechanicRecord, mechanicFiles }: Record<string, unknown>) =>
  ({ record: written(mechanicRecord, '请填写维修记录'), files: written(mechanicFiles, '请上传图片或视频') })

/** Several tasks are dealt with together or not at all. */
const all = (taskIds: unknown, take: (taskId: unknown) => Task): Task[] =>
  Array.isArray(taskIds) && taskIds.length ? taskIds.map(take) : refuse('请选择任务')

/** What somebody says of a broken machine becomes a task for its repairers. */
export function report({ world, user, body }: Pick<Call, 'world' | 'user' | 'body'>): Task {
  // A machine of a mill that the user doesn't work for is reported as not found, just like an
  // unknown id or a machine without a place.
  const machine = machines(world).find(({ machineId, factory }) => machineId === body.machineId && worksFor(user, factory))
  const place = machine && placeOf(machine)
  if (!place) return refuse('未找到该机台')
  const reported = world.now()
  // A new task calls only the mechanics; the electric side isn't set here. The texts are checked
  // while the object is built, so a refusal adds no task.
  return addTask(world, place, {
    machine,
    reporter: user,
    reported,
    stopped: body.faultType === 1,
    description: written(body.faultDescription, '请填写故障描述'),
    files: body.faultFiles ? written(body.faultFiles, '图片或视频无效') : '',
    mechanic: { status: 0, called: reported },
  })
}

export default endpoints({
  'POST admin/sysRepairReport': call => void report(call),

  'POST admin/mesMaintenanceTask/grab': call =>
    grab(takeUp(open(call, call.query.taskId)), tradeOf(call.user)!, call.user, call.world.now()),

  'POST admin/mesMaintenanceTask/batchGrap': call => {
    // The checks have run for the whole list before the first grab: if the third of three is
    // taken, none is grabbed.
    for (const task of all(call.body, taskId => open(call, taskId))) grab(takeUp(task), tradeOf(call.user)!, call.user, call.world.now())
  },

  'POST admin/mesMaintenanceTask/complete': call => {
    // Task and work are both checked before the future is dropped, so a missing record leaves the
    // plan in place.
    const [task, work] = [inRepair(call, call.body.taskId, 'mechanic'), workOf(call.body)]
    finish(takeUp(task), 'mechanic', work, call.world.now())
  },

  'POST admin/mesMaintenanceTask/electricComplete': call => {
    const [task, work] = [inRepair(call, call.body.taskId, 'electric'), workOf(call.body)]
    // 1 passes the task on to the mechanics, 0 ends the repair. The electrician has to hand in his
    // record and files either way.
    if (chosen(call.body.completeStatus, 0, 1)) callMechanics(takeUp(task), work, call.world.now())
    else finish(takeUp(task), 'electric', work, call.world.now())
  },

  'POST admin/mesMaintenanceTask/transferToElectric': call => {
    const task = inRepair(call, call.body.taskId, 'mechanic')
    // With 1 the mechanic passes the task on without a record; with 0 he must describe what he has
    // done.
    const work = chosen(call.body.transferStatus, 0, 1) ? undefined : workOf(call.body)
    callElectricians(takeUp(task), call.world.now(), work)
  },

  'POST admin/mesMaintenanceTask/transferToMechanic': call =>
    giveBack(takeUp(inRepair(call, call.query.taskId, 'mechanic')), 'mechanic', call.world.now()),

  'POST admin/mesMaintenanceTask/transferToOtherElectric': call =>
    giveBack(takeUp(inRepair(call, call.query.taskId, 'electric')), 'electric', call.world.now()),

  'POST admin/mesMaintenanceTask/undoFinish': call => {
    for (const task of all(call.body, taskId => justDone(call, taskId))) undoFinish(takeUp(task), tradeOf(call.user)!)
  },

  'POST admin/mesMaintenanceTask/batchCheck': call => {
    const { world, user, body } = call
    if (!foremen.includes(user.post.roleCode)) refuse('您没有复核权限')
    const result = chosen(body.recheckStatus, 1, 9)
    for (const task of all(body.taskIds, taskId => forRecheck(call, taskId))) takeUp(task).recheck = { result, by: user, at: world.now() }
  },

  'POST admin/mesMaintenanceTask/evaluate': call => {
    const { user, body } = call
    const task = taskFor(call, body.taskId)
    if (task.reporter !== user) refuse('只能评价自己报修的任务')
    if (!task.done) refuse('任务还没有完成')
    // A task is rated once, and from then on its completion can't be undone either.
    if (task.rating) refuse('任务已经评价过')
    const value = chosen(body.evaluateStatus, 0, 1, 2, 3, 4, 9)
    // 9 is the rating that the statistics count as a false completion, hence it needs pictures or
    // a video.
    if (value === 9 && !body.evaluateFiles) refuse('请上传图片或视频')
    takeUp(task).rating = { value, remark: body.evaluateRemark ?? '', files: body.evaluateFiles ?? '' }
  },
})
