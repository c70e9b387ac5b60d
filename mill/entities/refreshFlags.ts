import { endpoints } from '../endpoints'
import { defineEntity } from '../world'
import { recentShifts } from './shifts'
import { placesOf, tradeOf } from './tasks/scope'
import { tasksOf } from './tasks/store'

/** When each repairer's phone last asked whether something has changed for him, by user id. */
const asked = defineEntity('refreshFlags', () => new Map<string, Date>())

export default endpoints({
  // It has when a task has come to wait for his trade since.
  'GET admin/pushApp/isRefresh': ({ world, user }) => {
    const before = asked(world).get(user.userId) ?? world.began
    asked(world).set(user.userId, world.now())
    const trade = tradeOf(user)
    const tasks = tasksOf(world, recentShifts(world, 2).map(({ number }) => number), placesOf(user))
    return trade !== undefined && tasks.some(task => task[trade]?.status === 0 && task[trade].called! > before)
  },
})
