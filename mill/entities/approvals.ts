import { endpoints } from '../endpoints'
import { defineEntity, type World } from '../world'
import { people, teamOf, type Person } from './people'

/** One step of a request that waits for somebody's decision, or waited. */
export interface ApprovalTask {
  taskId: string
  /** The kind of request: P002 missed punch, P003 leave, P007 output error, P008 machine error, … */
  itemCode: string
  applicantId: string
  approverId: string
  status: 'pending' | 'approved' | 'rejected'
}

const askedOfLeaders = ['P002', 'P003', 'P007', 'P008']

export const approvalTasks = defineEntity('approvals', (world): ApprovalTask[] => {
  const chance = world.random('approvals')
  const tasks: ApprovalTask[] = []
  for (const leader of people(world).filter(person => person.post.leads)) {
    const team = teamOf(world, leader)
    for (const itemCode of askedOfLeaders)
      for (let times = chance.whole(0, 3); times > 0; times--)
        tasks.push({
          taskId: String(60001 + tasks.length),
          itemCode,
          applicantId: chance.pick(team).userId,
          approverId: leader.userId,
          status: 'pending',
        })
  }
  return tasks
})

export const pendingFor = (world: World, approver: Person, itemCode: string) =>
  approvalTasks(world).filter(task => task.approverId === approver.userId && task.itemCode === itemCode && task.status === 'pending')

export default endpoints({
  'POST task/process-instance/statMineTask': ({ world, user }) =>
    askedOfLeaders.map(itemCode => ({ itemCode, pendingCount: pendingFor(world, user, itemCode).length })),
})
