/*
 * Counts the reported and finished tasks of each of the user's factories for the months of one
 * year. The months run newest first up to that of the current shift, and each becomes a list of
 * shifts that are counted over the factory's workshops.
 */
import { writeDay } from '../clock'
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { factoriesFor } from './people'
import { shiftAt, shiftsOfMonth } from './shifts'
import { workshopsIn } from './tasks/scope'
import { countTasks } from './tasks/store'

/** Newest first, such as "2025-06". */
function monthsOf(world: World, year = '') {
  const today = writeDay(shiftAt(world).start)
  // As text "2025-06" sorts before "2025-06-18", so the current month stays in and "2025-07" drops
  // out.
  return Array.from({ length: 12 }, (_, back) => `${year}-${String(12 - back).padStart(2, '0')}`).filter(month => month <= today)
}

export default endpoints({
  'GET admin/mesMaintenanceTask/getFactoryMonthTaskTrend': ({ world, user, query }) =>
    factoriesFor(user).map(factory => ({
      factoryName: factory.factoryName,
      taskMonthVoList: monthsOf(world, query.year).map(yearMonth => {
        const { reported, finished } = countTasks(world, shiftsOfMonth(yearMonth), workshopsIn([factory]))
        return { month: Number(yearMonth.slice(5)), reportTotal: reported, finishedTotal: finished }
      }),
    })),
})
