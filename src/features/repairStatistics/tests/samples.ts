/*
 * Lists a user and, where needed, a query for each page of the repair statistics, keyed by the
 * page's path. Queries are functions of the world, so shift times and job numbers come from the
 * simulated data when a page is opened and aren't fixed here. The helpers build the entries that
 * differ only in role, page or person.
 */
import { writeTime } from '@mill/clock'
import { personBy } from '@mill/world/people/people'
import { shiftAt } from '@mill/world/shifts/shifts'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/**
 * The start of the shift at the world's present time, written as text for the address.
 */
const thisShift = (world: World) => ({ selectedShiftValue: writeTime(shiftAt(world).start) })

/**
 * The order matters: the `DQGDZ` entries below take only the first three.
 */
const stateLists = ['repairTotalList', 'manualRepairList', 'alarmRepairList', 'pendingGrabList', 'repairingList', 'repairedList']

/**
 * For `YQZ` and `repairedList` the key is "mod/YQZ/repair/repairedList". `thisShift` is passed
 * uncalled, as the query.
 */
const samplesOf = (job: string, user: string, pages: readonly string[]): Samples =>
  Object.fromEntries(pages.map(page => [`mod/${job}/repair/${page}`, { user, query: thisShift }]))

/**
 * Takes the person first and the world later. The post isn't derived from the person, so the two
 * must be kept in step by hand, and an unknown username throws.
 */
const tasksOf = (username: string, rankingType: string, postName: string) => (world: World) =>
  ({ ...thisShift(world), rankingType, postName, jobNumber: personBy(world, 'username', username)!.workCode })

export default {
  'mod/repairRank/repairRanking': { user: 'xszz', query: world => ({ ...thisShift(world), rankingType: 'complete' }) },
  'mod/YZBZ/repair/repairRanking': { user: 'yzbz', query: world => ({ ...thisShift(world), rankingType: 'repair' }) },
  'mod/YQZ/repair/repairRanking': { user: 'yqz', query: world => ({ ...thisShift(world), rankingType: 'grab' }) },
  'mod/repairRank/rankingDetail': { user: 'xszz', query: tasksOf('xswxg', 'complete', '细纱维修工') },
  'mod/YZBZ/repair/rankingDetail': { user: 'yzbz', query: tasksOf('xsdcg', 'repair', '细纱挡车工') },
  'mod/repairRank/monthRankingDetail': { user: 'yzbz', query: tasksOf('dqwxg', 'complete', '电气维修工') },
  'mod/YQZ/repair/rankingDetail': { user: 'yqz', query: tasksOf('dqwxg', 'grab', '电气维修工') },
  'mod/YQZ/repair/monthRankingDetail': { user: 'yqz', query: tasksOf('xswxg', 'grab', '细纱维修工') },
  ...samplesOf('YZBZ', 'yzbz', stateLists),
  ...samplesOf('YQZ', 'yqz', stateLists),
  ...samplesOf('DQGDZ', 'eleforeman', stateLists.slice(0, 3)),
  'mod/YZBZ/repair/repairFinishedCount': { user: 'yzbz' },
  'mod/YQZ/repair/repairFinishedCount': { user: 'yqz' },
  'mod/YQZ/repair/repairTrend': { user: 'yqz' },
  'mod/WXGDZ/repair/recheckList': { user: 'zlgdz' },
  'mod/WXGDZ/repair/recheckFailedRank': { user: 'xsgdz' },
  'mod/WXGDZ/repair/recheckFailedDetail': {
    user: 'xsgdz',
    // This page gets a person but no shift.
    query: world => ({ jobNumber: personBy(world, 'username', 'xswxg')!.workCode }),
  },
  'mod/WXGDZ/leader/staffList': { user: 'xsgdz' },
  'mod/WXGDZ/repair/repairRanking': {
    user: 'xsgdz',
    // Uses `type` where the other rankings use `rankingType`.
    query: world => ({ ...thisShift(world), type: 'fix', jobNumber: personBy(world, 'username', 'xswxg')!.workCode }),
  },
} satisfies Samples
