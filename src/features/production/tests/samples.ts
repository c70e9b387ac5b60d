/*
 * Maps page paths to the user who opens each page and, where the page needs one, to its query. A
 * query is either a plain object or a function that derives it from the test world. `satisfies
 * Samples` checks the entries without widening their keys.
 */
import { factoriesFor, personBy } from '@mill/world/people/people'
import type { Samples } from '../../../../tests/pages'

/**
 * Used in shorthand below, so the name of this constant is also the name of the query parameter.
 */
const currentShift = '2025-06-17 22:00:00'
const winding = { processName: 'WP_Winding', processes: 'WP_Winding,WP_Package' }

export default {
  'mod/YZBZ/production/shiftProductionDetail': { user: 'yzbz', query: { processName: 'WP_Spinning', currentShift } },
  'mod/YYCZ/production/shiftProductionDetail': { user: 'yycz', query: { processName: 'WP_Winding', currentShift } },
  'mod/SYZG/production/shiftProductionDetail': { user: 'syzg', query: { processName: 'WP_Combing', currentShift } },
  'mod/XSZZ/production/shiftProductionDetail': { user: 'xszz', query: { viewType: '1', processName: 'WP_Spinning', currentShift } },
  'mod/ZLZZ/production/shiftProductionDetail': { user: 'zlzz', query: { viewType: '0', processName: 'WP_Winding', currentShift } },
  'mod/production/shiftProductionPredict': { user: 'yqz' },
  'mod/SYZG/production/shiftProductionPredict': { user: 'syzg' },
  'mod/production/productionRank': { user: 'xsdcg' },
  'mod/production/monthlyProductionDaily': { user: 'yzbz' },
  'mod/SYZG/production/monthlyProductionDaily': { user: 'syzg' },
  'mod/XSZZ/production/monthlyProductionDaily': { user: 'xszz' },
  'mod/ZLZZ/production/monthlyProductionDaily': { user: 'zlzz', query: winding },
  'mod/production/productionHistory': { user: 'btdcg' },
  'mod/YQZ/production/monthlyProductionDaily': { user: 'yqz' },
  'mod/YQZ/production/monthlyProductionDailyDetail': { user: 'yqz', query: world => {
    // The codes come from the world's own data, so they follow it when it changes. The user must
    // exist there and have at least one factory: an empty list would make this destructuring
    // throw.
    const { factoryCode, factoryName } = factoriesFor(personBy(world, 'username', 'yqz')!)[0]!
    return { factoryCode, factoryName, yearMonth: '2025-06' }
  } },
  'mod/production/monthlyOutputStatistics': { user: 'btdcg' },
  'mod/XSZZ/production/monthlyOutputStatistics': { user: 'xszz' },
  'mod/ZLZZ/production/monthlyOutputStatistics': { user: 'zlzz', query: winding },
  'mod/productionCorrection/mainPage': { user: 'tjwy' },
  'mod/YQZ/production/productionDataTrend': { user: 'yqz' },
} satisfies Samples
