/*
 * Checks, for seven users in turn, that the two recheck totals of the statistics equal the lengths
 * of the lists behind them, before and after a batch check. The users share one world, so
 * rejections made for an earlier user can still be there for a later one; expectations are
 * therefore relative to counts read at the start of each case.
 */
import { expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

interface Ranked { jobNumber: string, userName: string, total: number }
interface Row { taskId: string, mechanicStatus?: number, mechanicName?: string, electricName?: string }

const at = (name: string) => `admin/mesMaintenanceTask/${name}`
const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
const month = { yearMonth: '2025-06' }
const world = createWorld({ start: '2025-06-18 14:20:00' })

it.each(['xsgdz', 'xswxdz', 'zlgdz', 'bcgdz', 'qslgdz', 'ktgdz', 'eleforeman'])(
  '%s finds every task behind the figures of the home page',
  async username => {
    const { get, post } = phoneOf(world, username)
    const figures = async () => {
      const { toDayRecheckTotal, toDayRecheckFailedTotal } = await get(at('getMyTaskStatistics'), shift)
      return [toDayRecheckTotal, toDayRecheckFailedTotal]
    }
    const lists = async () => {
      const { taskList } = await get<{ taskList: Row[] }>(at('getMonthRecheckTaskList'), month)
      const ranking = await get<Ranked[]>(at('getMonthRecheckFailRank'), month)
      const failed = await Promise.all(
        ranking.map(({ jobNumber }) => get<Row[]>(at('getMonthRecheckFailTaskDetail'), { ...month, jobNumber })),
      )
      expect(ranking.map(({ total }) => total)).toEqual(failed.map(rows => rows.length))
      // A rejected row belongs to its mechanic at status 1 or 9; at status 2, for example, the
      // electrician's name is compared instead.
      const menderOf = (row: Row) => [1, 9].includes(row.mechanicStatus!) ? row.mechanicName : row.electricName
      const menders = failed.map(rows => [...new Set(rows.map(menderOf))])
      expect(menders).toEqual(ranking.map(({ userName }) => [userName]))
      return [taskList, failed.flat()] as const
    }
    const [waiting, failed] = await lists()
    expect(await figures()).toEqual([waiting.length, failed.length])

    // Needs two waiting tasks: with one, the expected remainder would be -1.
    const taskIds = waiting.slice(0, 2).map(task => task.taskId)
    await post(at('batchCheck'), { taskIds, recheckStatus: 1 })
    const [left, rejected] = await lists()
    // From 5 waiting and 3 failed, rejecting two must give 3 and 5.
    expect(await figures()).toEqual([waiting.length - 2, failed.length + 2])
    expect([left.length, rejected.filter(({ taskId }) => taskIds.includes(taskId)).length]).toEqual([waiting.length - 2, 2])
  })
