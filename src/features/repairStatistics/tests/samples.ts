import { writeTime } from '../../../../mill/clock'
import { shiftAt } from '../../../../mill/entities/shifts'
import type { World } from '../../../../mill/world'
import type { Samples } from '../../../../tests/pages'

const thisShift = (world: World) => ({ selectedShiftValue: writeTime(shiftAt(world).start) })

const stateLists = ['repairTotalList', 'manualRepairList', 'alarmRepairList', 'pendingGrabList', 'repairingList', 'repairedList']

const samplesOf = (job: string, user: string, pages: readonly string[]): Samples =>
  Object.fromEntries(pages.map(page => [`mod/${job}/repair/${page}`, { user, query: thisShift }]))

export default {
  ...samplesOf('YZBZ', 'yzbz', stateLists),
  ...samplesOf('YQZ', 'yqz', stateLists),
  ...samplesOf('DQGDZ', 'eleforeman', stateLists.slice(0, 3)),
  'mod/YZBZ/repair/repairFinishedCount': { user: 'yzbz' },
  'mod/YQZ/repair/repairFinishedCount': { user: 'yqz' },
} satisfies Samples
