/*
 * Shows leaders the attendance of their team on one day, as rows or as counts, and that of a
 * single person. The team answers go through teamOn, which works the rows out anew at each call;
 * they differ only in what they filter or count.
 */
import { writeDay } from '../clock'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { attendanceOf, reads } from './attendance'
import { personBy, teamOf, type Person } from './people'

const teamOn = (world: World, leader: Person, planTime: string | undefined) => {
  // A time such as "2024-05-01 08:00:00" is cut to its day; without one, today is meant.
  const day = planTime?.slice(0, 10) ?? writeDay(world.now())
  return teamOf(world, leader).map(person => attendanceOf(world, person, day))
}
/**
 * Neither normal nor off the roster. This goes by kqStatus, while the other filters go by status.
 */
const isOpen = ({ kqStatus }: { kqStatus: string }) => kqStatus !== '正常' && kqStatus !== '未排班'

/** What leaders see of the attendance of their people. */
export default endpoints({
  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceDetails': ({ world, user, query }) => ({
    shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime)
      .filter(({ status }) => !query.attendanceStatus || reads(status, query.attendanceStatus)),
  }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceCount': ({ world, user, query }) => {
    const rows = teamOn(world, user, query.planTime)
    // Each state is counted over all rows by itself, so the four numbers need not add up to the
    // size of the team.
    const count = (state: string) => rows.filter(({ status }) => reads(status, state)).length
    return { lateCount: count('迟到'), earlyLeaveCount: count('早退'), personLeaveCount: count('请假'), absentCount: count('旷工') }
  },

  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendance': ({ world, user, query }) =>
    ({ shiftGroupByUserDateEntityList: teamOn(world, user, query.planTime) }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount': ({ world, user, query }) =>
    ({ count: teamOn(world, user, query.planTime).filter(isOpen).length }),

  'GET mesmultidata/shiftgroupbyuserdateT8/getDetailByUser': ({ world, user, query: { workCode = '', planTime = '' } }) => {
    const person = personBy(world, 'workCode', workCode) ?? refuse('未找到该员工')
    // People may look up themselves; anybody else must be in their team.
    if (person !== user && !teamOf(world, user).includes(person)) refuse('您不能查看该员工的考勤')
    return attendanceOf(world, person, planTime.slice(0, 10))
  },
})
