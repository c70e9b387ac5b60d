/*
 * Maps page paths to the user who opens them and, where a page needs one, to a function that
 * builds its query from the world, so that work codes are looked up there instead of written down.
 */
import { personBy } from '@mill/world/people/people'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

const codeOf = (world: World, username: string) => personBy(world, 'username', username)!.workCode
/**
 * The entry fixes person and process first; the world comes later, when the query is built.
 */
const records = (username: string, workProcedures: string) => (world: World) => ({
  planTime: '2025-06-18',
  workProcedures,
  shiftGroupName: '甲',
  employeeNum: codeOf(world, username),
  shiftStartTime: '2025-06-18 10:00:00',
  shiftEndTime: '2025-06-18 22:00:00',
})

export default {
  'mod/YZBZ/shiftManagement/shiftManagement': { user: 'zlzz' },
  'mod/WXGDZ/shiftManagement/shiftManagement': { user: 'eleforeman', query: world => ({ mode: 'yz', workCode: codeOf(world, 'dqwxg') }) },
  'mod/YZBZ/shiftManagement/assignCoefficientWeight': { user: 'zlzz' },
  'mod/YZBZ/shiftManagement/shiftSwapRecord': { user: 'zlzz', query: records('zldcg', '络筒工序') },
  'mod/WXGDZ/shiftManagement/shiftSwapRecord': { user: 'eleforeman', query: records('dqwxg', '细纱工序') },
} satisfies Samples
