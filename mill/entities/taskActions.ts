import { HOUR } from '../clock'
import { electricians } from '../data/crews'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { machines, type Machine } from './machines'
import { people, type Person } from './people'
import { tellChange } from './refreshFlags'
import { placeOf, placesOf, tradeOf } from './tasks/scope'
import { addTask, taskBy } from './tasks/store'
import { callElectricians, callMechanics, finish, giveBack, grab, undoFinish, type Task, type Trade } from './tasks/task'

const foremen = ['XSGDZ_USER', 'XSWXDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER', 'ELEFOREMAN_USER']

const find = (world: World, taskId: unknown) => taskBy(world, String(taskId)) ?? refuse('任务不存在')
const nameOf = ({ machine }: Task) => `${machine.machineNo}号机台`

/** What the people of the mill would have done with it doesn't happen any more. */
function takeUp(task: Task) {
  delete task.future
  return task
}

// The task of an id if the user may do with it what he wants, else the reason why not

function open(world: World, user: Person, taskId: unknown): Task {
  const task = find(world, taskId)
  const { machine } = task
  const trade = tradeOf(user) ?? refuse('您不是维修人员，不能抢单')
  const place = placeOf(machine.factory, machine.process.code)
  if (!placesOf(user).some(({ factory, crew }) => factory === place.factory && crew === place.crew)) refuse(`${nameOf(task)}不归您维修`)
  const side = task[trade] ?? refuse(`${nameOf(task)}不需要您的工种维修`)
  if (side.status !== 0) refuse(side.worker === user ? '您已经抢过这一单' : `${nameOf(task)}已被${side.worker!.name}抢走`)
  return task
}

function inRepair(world: World, user: Person, taskId: unknown, trade: Trade): Task {
  const task = find(world, taskId)
  if (task[trade]?.worker !== user) refuse('这不是您的任务')
  if (task[trade].status !== 1) refuse('任务已不在维修中')
  return task
}

function justDone(world: World, user: Person, taskId: unknown): Task {
  const task = find(world, taskId)
  const side = task[tradeOf(user) ?? 'mechanic']
  if (side?.worker !== user || side.status !== 9) refuse('这不是您完成的任务')
  if (world.now().getTime() - side.completed!.getTime() > HOUR) refuse('完成已超过1小时，不能撤销')
  if (task.recheck?.result || task.rating) refuse('任务已复核或评价，不能撤销')
  return task
}

function forRecheck(world: World, taskId: unknown): Task {
  const task = find(world, taskId)
  if (!task.done) refuse(`${nameOf(task)}还没有修好`)
  if (task.recheck?.result !== 0) refuse(`${nameOf(task)}已经复核过`)
  return task
}

/** Lets the phones of all who could take a task know of it. */
function call(world: World, { factory, process }: Machine, trade: Trade) {
  const roles = trade === 'electric' ? electricians : placeOf(factory, process.code).crew.mechanics
  people(world).filter(person => roles.includes(person.post.roleCode) && person.factory === factory)
    .forEach(person => tellChange(world, person.userId))
}

const workOf = (body: { mechanicRecord?: string; mechanicFiles?: string }) =>
  ({ record: body.mechanicRecord ?? '', files: body.mechanicFiles ?? '' })

export default endpoints({
  'POST admin/sysRepairReport': ({ world, user, body }) => {
    const machine = machines(world).find(({ machineId }) => machineId === body.machineId) ?? refuse('未找到该机台')
    addTask(world, placeOf(machine.factory, machine.process.code), {
      machine,
      reporter: user,
      stopped: body.faultType === 1,
      description: body.faultDescription,
      files: body.faultFiles ?? '',
      mechanic: { status: 0 },
    })
    call(world, machine, 'mechanic')
  },

  'POST admin/mesMaintenanceTask/grab': ({ world, user, query }) =>
    grab(takeUp(open(world, user, query.taskId)), tradeOf(user)!, user, world.now()),

  // All of them or none.
  'POST admin/mesMaintenanceTask/batchGrap': ({ world, user, body }) => {
    const tasks = (body as unknown[]).map(taskId => open(world, user, taskId))
    for (const task of tasks) grab(takeUp(task), tradeOf(user)!, user, world.now())
  },

  'POST admin/mesMaintenanceTask/complete': ({ world, user, body }) =>
    finish(takeUp(inRepair(world, user, body.taskId, 'mechanic')), 'mechanic', workOf(body), world.now()),

  'POST admin/mesMaintenanceTask/electricComplete': ({ world, user, body }) => {
    const task = takeUp(inRepair(world, user, body.taskId, 'electric'))
    if (body.completeStatus !== 1) return finish(task, 'electric', workOf(body), world.now())
    callMechanics(task, workOf(body), world.now())
    call(world, task.machine, 'mechanic')
  },

  'POST admin/mesMaintenanceTask/transferToElectric': ({ world, user, body }) => {
    const task = takeUp(inRepair(world, user, body.taskId, 'mechanic'))
    callElectricians(task, world.now(), body.transferStatus === 1 ? undefined : workOf(body))
    call(world, task.machine, 'electric')
  },

  'POST admin/mesMaintenanceTask/transferToMechanic': ({ world, user, query }) =>
    giveBack(takeUp(inRepair(world, user, query.taskId, 'mechanic')), 'mechanic', world.now()),

  'POST admin/mesMaintenanceTask/transferToOtherElectric': ({ world, user, query }) =>
    giveBack(takeUp(inRepair(world, user, query.taskId, 'electric')), 'electric', world.now()),

  'POST admin/mesMaintenanceTask/undoFinish': ({ world, user, body: [taskId] }) =>
    undoFinish(takeUp(justDone(world, user, taskId)), tradeOf(user)!),

  // All of them or none.
  'POST admin/mesMaintenanceTask/batchCheck': ({ world, user, body }) => {
    if (!foremen.includes(user.post.roleCode)) refuse('您没有复核权限')
    const tasks = (body.taskIds as unknown[]).map(taskId => forRecheck(world, taskId))
    for (const task of tasks) takeUp(task).recheck = { result: body.recheckStatus === 1 ? 1 : 9, by: user, at: world.now() }
  },

  'POST admin/mesMaintenanceTask/evaluate': ({ world, user, body }) => {
    const task = find(world, body.taskId)
    if (task.reporter !== user) refuse('只能评价自己报修的任务')
    if (!task.done) refuse('任务还没有完成')
    if (task.rating) refuse('任务已经评价过')
    if (body.evaluateStatus === 9 && !body.evaluateFiles) refuse('请上传图片或视频')
    takeUp(task).rating = { value: body.evaluateStatus, remark: body.evaluateRemark ?? '', files: body.evaluateFiles ?? '' }
  },
})
