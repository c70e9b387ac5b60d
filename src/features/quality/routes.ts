/*
 * Defines the pages of the quality feature: their addresses, the query parameters they accept and
 * the components they import on demand. Winding and drawing have separate addresses but share the
 * components, which learn the family from their props. Other code passes these definitions to
 * `navigateTo` together with a query.
 */
import { definePage } from '@/core'
import type { Family } from './families'

/**
 * The same names that `getPageQuery` of `useMachineQuality` returns, so one query fits the trend
 * as well as the table.
 */
type Asked = 'shiftSchedule' | 'factoryCode' | 'processCode'

const trend = (path: string, family: Family) =>
  definePage<Asked>(path, { title: 'quality_trend.title', load: () => import('./pages/QualityTrend.vue'), props: { family } })

const machines = (path: string, family: Family) =>
  definePage<Asked>(path, { title: 'home_quality_analysis.title', load: () => import('./pages/MachineQuality.vue'), props: { family } })

export const qualityTrends = {
  winding: trend('mod/quality/qualityTrend', 'winding'),
  drawing: trend('mod/qualityRoving/qualityTrend', 'drawing'),
}
export const machineQualities = {
  winding: machines('mod/quality/qualityCount', 'winding'),
  drawing: machines('mod/qualityRoving/qualityCount', 'drawing'),
}

/** `field` selects the kind of defects: "YF" or "YA", as in the headings of the quality table. */
export const alarmItems = definePage<'machineName' | 'shiftSchedule' | 'factoryCode' | 'field'>('mod/quality/qualityDetail', {
  title: 'quality_detail.yfTitle',
  load: () => import('./pages/AlarmItems.vue'),
})

/**
 * The quality table passes its `machineName` as `machineNo` here.
 */
export const abnormalSpindles = definePage<'machineNo' | 'shiftSchedule' | 'factoryCode'>('mod/quality/qualityDetailLuo', {
  title: 'quality_detail_luotong.title',
  load: () => import('./pages/AbnormalSpindles.vue'),
})

/**
 * `activeTab` takes the name of a report, such as "countReport", not its number.
 */
export const labReports = definePage<'startDate' | 'endDate' | 'processCode' | 'activeTab' | 'factoryCode'>('mod/SYY/qualityReport', {
  title: 'lab_report.title',
  load: () => import('./pages/LabReports.vue'),
})
