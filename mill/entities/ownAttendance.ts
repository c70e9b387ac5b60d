import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { attendanceOf, reads } from './attendance'
import type { Person } from './people'
import { daysOfMonth, shiftOn } from './roster'

type Row = ReturnType<typeof attendanceOf>

/** The tiles above a month's days, by the numbers under which they are asked for. */
const has = (state: string) => ({ status }: Row) => reads(status, state)
const tiles: Record<string, (row: Row) => boolean> = {
  1: ({ status }) => status !== '旷工' && status !== '请假',
  2: has('迟到'),
  3: has('早退'),
  4: has('旷工'),
  5: has('请假'),
}

/** The days of a month on which a person had to come, as far as it has come, newest first. */
const monthOf = (world: World, person: Person, yearMonth: string) =>
  daysOfMonth(yearMonth).filter(day => (shiftOn(world, person, day)?.start ?? Infinity) <= world.now())
    .map(day => attendanceOf(world, person, day)).reverse()

/** What a worker sees of his own attendance. */
export default endpoints({
  'GET mesmultidata/shiftgroupbyuserdateT8/detail': ({ world, user, query: { planTime = '' } }) =>
    attendanceOf(world, user, planTime.slice(0, 10)),

  'GET mesmultidata/shiftgroupbyuserdateT8/details': ({ world, user, query: { planTime = '', status } }) => {
    const rows = monthOf(world, user, planTime.slice(0, 7))
    if (!rows.length) refuse('无排班')
    const [attendance, late, early, missingCard, leave] = Object.values(tiles).map(test => rows.filter(test).length)
    return {
      // Here each day names its own shift, not the kind that the user works.
      shiftGroupByUserDateEntityList: rows
        .filter((status && tiles[status]) || (() => true))
        .map(row => ({ ...row, shiftCodeName: row.shiftCode })),
      shiftGroupByUserDateStatisticsVo: { attendance, late, early, missingCard, leave },
    }
  },
})
