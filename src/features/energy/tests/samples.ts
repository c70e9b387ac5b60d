/*
 * Gives the user, and where needed the query, with which each energy page is opened in the shared
 * page tests. `satisfies` checks the entries against `Samples` but keeps their exact type.
 */
import type { Samples } from '../../../../tests/pages'

/**
 * Lists of machines travel as text with commas. The two selected machines, 2 and 7, are among the
 * twelve of the whole list.
 */
const frames = { machineNos: '2,7', allMachineNos: '1,2,3,4,5,6,7,8,9,10,11,12' }

export default {
  'mod/energe/energeList': { user: 'yzbz' },
  'mod/YQZ/energe/energeList': { user: 'yqz' },
  'mod/energe/percentage': { user: 'yzbz' },
  'mod/YQZ/energe/percentage': { user: 'yqz' },
  'mod/YQZ/energe/trendCurve': { user: 'yqz' },
  'mod/energe/detailList': { user: 'yzbz', query: { processType: '1', currentShift: '2025-06-17 22:00:00' } },
  'mod/YQZ/energe/detailList': { user: 'yqz', query: { processType: '11' } },
  'mod/energe/powerAnalysis': { user: 'yzbz', query: { processType: '1', machineNos: '2,7' } },
  'mod/YQZ/energe/powerAnalysis': { user: 'yqz' },
  'mod/XSZZ/production/shiftPowerConsumption': { user: 'xszz' },
  'mod/XSZZ/production/powerAnalysis': { user: 'xszz', query: frames },
  'mod/ZLZZ/production/powerAnalysis': { user: 'zlzz', query: frames },
} satisfies Samples
