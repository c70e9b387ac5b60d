/*
 * Gives the efficiency pages their sample user and query. The overview and the band page share one
 * mill and shift; the trend page gets no query.
 */
import type { Samples } from '../../../../tests/pages'

const shift = { factoryCode: '10020101', shiftSchedule: '2025-06-17 22:00:00' }

export default {
  'mod/YQZ/efficiency/efficiencyOverview': { user: 'yqz', query: { type: 'efficiency', ...shift } },
  'mod/YQZ/efficiency/rangeDetail': { user: 'yqz', query: { type: 'speed', rangeKey: '185', ...shift }, hasEmptyColumns: true },
  'mod/YQZ/efficiency/efficiencyTrend': { user: 'yqz' },
} satisfies Samples
