/*
 * Names a user and, where needed, a query for each inspection page to be opened in tests.
 */
import type { Samples } from '../../../../tests/pages'
import { startInspection, inspectionsFor, today } from './inspections'

export default {
  'mod/checkPoint/checkPointList': { user: 'bcwxg', hasEmptyColumns: true },
  'mod/checkPoint/checkDetailForm': { user: 'xswxg', query: world => startInspection(world) },
  'mod/checkPoint/checkDetail': {
    user: 'xsgdz',
    query(world) {
      // Prefers a finished inspection, so that there are results to show, and otherwise takes the
      // first one.
      const { machine } = inspectionsFor(world, 'xsgdz').find(({ ended }) => ended) ?? inspectionsFor(world, 'xsgdz')[0]!
      return { selectedShiftValue: today(world), machineNo: machine.machineNo, workProcedureId: machine.process.id }
    },
  },
  'mod/checkPoint/checkRanking': { user: 'xswxg' },
} satisfies Samples
