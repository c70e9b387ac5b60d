import { HOUR } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { machines } from './machines'
import { worksFor } from './people'
import { looksAfter, placeOf, taskFor, tradeOf } from './tasks/scope'
import { addTask } from './tasks/store'
import { callElectricians, callMechanics, finish, giveBack, grab, undoFinish, type Task, type Trade } from './tasks/task'

const foremen = ['XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER', 'ELEFOREMAN_USER']

type Call = SignedInCall

const nameOf = ({ machine }: Task) => `${machine.machineNo}号机台`

/** What the people of the mill would have done with it doesn't happen any more. */
function takeUp(task: Task) {
  delete task.future
  return task
}

// The task of an id if the user may do with it what he wants, else the reason why not

function open(call: Call, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  const trade = tradeOf(user) ?? refuse('您不是维修人员，不能抢单')
  if (!looksAfter(user, task.machine)) refuse(`${nameOf(task)}不归您维修`)
  const side = task[trade] ?? refuse(`${nameOf(task)}不需要您的工种维修`)
  if (side.status !== 0) refuse(side.worker === user ? '您已经抢过这一单' : `${nameOf(task)}已被${side.worker!.name}抢走`)
  return task
}

function inRepair(call: Call, taskId: unknown, trade: Trade): Task {
  const task = taskFor(call, taskId)
  if (task[trade]?.worker !== call.user) refuse('这不是您的任务')
  if (task[trade].status !== 1) refuse('任务已不在维修中')
  return task
}

function justDone(call: Call, taskId: unknown): Task {
  const { world, user } = call
  const task = taskFor(call, taskId)
  const side = task[tradeOf(user) ?? 'mechanic']
  if (side?.worker !== user || side.status !== 9) refuse('这不是您完成的任务')
  if (world.now().getTime() - side.completed!.getTime() > HOUR) refuse('完成已超过1小时，不能撤销')
  if (task.recheck?.result || task.rating) refuse('任务已复核或评价，不能撤销')
  return task
}

function forRecheck(call: Call, taskId: unknown): Task {
  const { user } = call
  const task = taskFor(call, taskId)
  if (!looksAfter(user, task.machine) || !task[tradeOf(user)!]) refuse(`${nameOf(task)}不归您复核`)
  if (!task.done) refuse(`${nameOf(task)}还没有修好`)
  if (task.recheck?.result !== 0) refuse(`${nameOf(task)}已经复核过`)
  return task
}

const workOf = (body: { mechanicRecord?: string; mechanicFiles?: string }) =>
  ({ record: body.mechanicRecord ?? '', files: body.mechanicFiles ?? '' })

export default endpoints({
  'POST admin/sysRepairReport': ({ world, user, body }) => {
    const machine = machines(world).find(({ machineId, factory }) => machineId === body.machineId && worksFor(user, factory))
    const place = machine && placeOf(machine)
    if (!place) refuse('未找到该机台')
    const reported = world.now()
    addTask(world, place, {
      machine,
      reporter: user,
      reported,
      stopped: body.faultType === 1,
      description: body.faultDescription,
      files: body.faultFiles ?? '',
      mechanic: { status: 0, called: reported },
    })
  },

  'POST admin/mesMaintenanceTask/grab': call =>
    grab(takeUp(open(call, call.query.taskId)), tradeOf(call.user)!, call.user, call.world.now()),

  // All of them or none.
  'POST admin/mesMaintenanceTask/batchGrap': call => {
    const tasks = (call.body as unknown[]).map(taskId => open(call, taskId))
    for (const task of tasks) grab(takeUp(task), tradeOf(call.user)!, call.user, call.world.now())
  },

  'POST admin/mesMaintenanceTask/complete': call =>
    finish(takeUp(inRepair(call, call.body.taskId, 'mechanic')), 'mechanic', workOf(call.body), call.world.now()),

  'POST admin/mesMaintenanceTask/electricComplete': call => {
    const task = takeUp(inRepair(call, call.body.taskId, 'electric'))
    if (call.body.completeStatus === 1) callMechanics(task, workOf(call.body), call.world.now())
    else finish(task, 'electric', workOf(call.body), call.world.now())
  },

  'POST admin/mesMaintenanceTask/transferToElectric': call =>
    callElectricians(takeUp(inRepair(call, call.body.taskId, 'mechanic')), call.world.now(), call.body.transferStatus === 1 ? undefined : workOf(call.body)),

  'POST admin/mesMaintenanceTask/transferToMechanic': call =>
    giveBack(takeUp(inRepair(call, call.query.taskId, 'mechanic')), 'mechanic', call.world.now()),

  'POST admin/mesMaintenanceTask/transferToOtherElectric': call =>
    giveBack(takeUp(inRepair(call, call.query.taskId, 'electric')), 'electric', call.world.now()),

  'POST admin/mesMaintenanceTask/undoFinish': call =>
    undoFinish(takeUp(justDone(call, call.body[0])), tradeOf(call.user)!),

  // All of them or none.
  'POST admin/mesMaintenanceTask/batchCheck': call => {
    const { world, user, body } = call
    if (!foremen.includes(user.post.roleCode)) refuse('您没有复核权限')
    const tasks = (body.taskIds as unknown[]).map(taskId => forRecheck(call, taskId))
    for (const task of tasks) takeUp(task).recheck = { result: body.recheckStatus === 1 ? 1 : 9, by: user, at: world.now() }
  },

  'POST admin/mesMaintenanceTask/evaluate': call => {
    const { user, body } = call
    const task = taskFor(call, body.taskId)
    if (task.reporter !== user) refuse('只能评价自己报修的任务')
    if (!task.done) refuse('任务还没有完成')
    if (task.rating) refuse('任务已经评价过')
    if (body.evaluateStatus === 9 && !body.evaluateFiles) refuse('请上传图片或视频')
    takeUp(task).rating = { value: body.evaluateStatus, remark: body.evaluateRemark ?? '', files: body.evaluateFiles ?? '' }
  },
})
