/*
 * Gives, for each page path on yarn breaks, the user who opens it and the query it is opened with.
 * `satisfies` checks the entries against `Samples` but keeps their exact keys.
 */
import type { Samples } from '../../../../tests/pages'

/**
 * The moment is shared by the queries below, so that these pages are opened for the same time.
 */
const morning = '2025-06-18 10:00:00'
const ofMorning = { selectedShiftValue: morning, shiftSource: 'generated' }

/**
 * Values in a query are strings, so the list of machines is sent as JSON. An entry without `query`
 * opens its page with the path alone.
 */
export default {
  'mod/XSZZ/break/fineSpinningBreakList': { user: 'xszz', query: { shiftSource: 'generated' } },
  'mod/YQZ/break/fineSpinningBreakList': { user: 'yqz' },
  'mod/WXGDZ/break/fineSpinningBreakList': { user: 'xsgdz' },
  'mod/HSG/break/fineSpinningBreakList': { user: 'xshsg' },
  'mod/XSZZ/break/emptySpindleDetail': { user: 'xszz', query: ofMorning },
  'mod/XSZZ/break/laggingSpindleDetail': { user: 'yqz', query: { selectedShiftValue: morning } },
  'mod/XSZZ/break/weakTwistSpindleDetail': { user: 'xszz', query: { ...ofMorning, machineNum: '4' } },
  'mod/XSZZ/break/startBreakDetail': { user: 'xszz', query: ofMorning },
  'mod/XSZZ/break/startBreakSpindleDetail': { user: 'xszz', query: { ...ofMorning, machineNum: '4' } },
  'mod/spindle/laggingSpindleHistory': {
    user: 'xswxg', query: { machines: JSON.stringify([{ id: '7', number: '7' }]), workStartTime: morning },
  },
  'mod/XSZZ/break/dayBreakStat': { user: 'xszz', query: { ...ofMorning, field: 'jointCount' } },
  'mod/YQZ/break/dayBreakStat': { user: 'yqz' },
  'mod/XSZZ/break/thousandBreakStat': { user: 'xszz', query: ofMorning },
  'mod/YQZ/break/thousandBreakStat': { user: 'yqz' },
  'mod/XSZZ/break/fineSpinningBreakHistory': { user: 'xszz' },
  'mod/XSZZ/break/breakTrend': { user: 'xszz', query: { workStartTime: morning } },
  'mod/YQZ/break/breakTrend': { user: 'yqz' },
} satisfies Samples
