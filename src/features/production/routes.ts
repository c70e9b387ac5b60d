/*
 * Defines the pages of this feature as objects that tie a path to a title, a component and the
 * names of its query keys. Other modules pass these objects to `navigateTo` or `usePageQuery`, so
 * the type parameter decides which keys both sides may use. Where several paths share a component,
 * a small factory keeps their definitions alike, and `props` tell the component what differs.
 * Components are imported inside `load`, so importing a route doesn't pull in its page.
 */
import { definePage } from '@/core'

// Pages with the output of one shift

type ShiftKeys = 'processName' | 'currentShift'

/**
 * `factoryCode` is among the keys because `useProcessGrid` adds the parameters of the chosen mill
 * to the process and the shift when a tile is tapped.
 */
const shiftOutput = (path: string) => definePage<ShiftKeys | 'factoryCode'>(path, {
  title: 'production_module.shiftOutputStatistics',
  load: () => import('./pages/ShiftOutput.vue'),
})

export const millShiftOutput = shiftOutput('mod/YZBZ/production/shiftProductionDetail')
export const directorsShiftOutput = shiftOutput('mod/YYCZ/production/shiftProductionDetail')
export const grantedShiftOutput = shiftOutput('mod/SYZG/production/shiftProductionDetail')

/** The machines of a work process, with their operators or with their speed, breaks and stops. */
const shiftMachines = (path: string, props?: { ofSpinners: true }) => definePage<ShiftKeys | 'viewType'>(path, {
  title: 'production_module.shiftOutputStatistics',
  load: () => import('./pages/ShiftMachines.vue'),
  props,
})

/**
 * Opens the same component as `processMachines`, which gets no props, so `ofSpinners` is what
 * tells the two apart.
 */
export const spinningMachines = shiftMachines('mod/XSZZ/production/shiftProductionDetail', { ofSpinners: true })
/**
 * `useShiftMachines` reads its query through this definition. It turns `viewType` into a number:
 * '1' shows speed, breaks and stops, while '0' or a missing value shows the operators.
 */
export const processMachines = shiftMachines('mod/ZLZZ/production/shiftProductionDetail')

const forecast = (path: string) => definePage<'factoryCode'>(path, { title: 'output.forecast', load: () => import('./pages/Forecast.vue') })

export const shiftForecast = forecast('mod/production/shiftProductionPredict')
export const grantedShiftForecast = forecast('mod/SYZG/production/shiftProductionPredict')

export const outputRanking = definePage<'currentShift'>('mod/production/productionRank', {
  title: 'production_module.outputRankingStatistics',
  load: () => import('./pages/OutputRanking.vue'),
})

// Pages with the output of a month, day by day

const dailyOutput = (path: string) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'production_module.monthlyProductionDaily',
  load: () => import('./pages/DailyOutput.vue'),
})

export const millDailyOutput = dailyOutput('mod/production/monthlyProductionDaily')
export const grantedDailyOutput = dailyOutput('mod/SYZG/production/monthlyProductionDaily')

/**
 * `processes` carries several codes in one query value, beside the single code in `processName`.
 */
const groupMonth = (path: string, props?: { ofSpinners: true }) => definePage<'yearMonth' | 'processName' | 'processes'>(path, {
  title: 'production_module.monthlyProductionDaily',
  load: () => import('./pages/GroupMonth.vue'),
  props,
})

export const spinningMonth = groupMonth('mod/XSZZ/production/monthlyProductionDaily', { ofSpinners: true })
export const processesMonth = groupMonth('mod/ZLZZ/production/monthlyProductionDaily')

/**
 * Opened from a user's own shift figure with the process and the month of the current shift, such
 * as '2025-06' cut from '2025-06-17 22:00:00'.
 */
export const ownMonth = definePage<'yearMonth' | 'processName' | 'tabsInNavbar'>('mod/production/productionHistory', {
  title: 'productionHistoryTitle',
  load: () => import('./pages/OwnMonth.vue'),
})

export const parkMonth = definePage<'yearMonth'>('mod/YQZ/production/monthlyProductionDaily', {
  title: 'production_module.tenThousandSpindleDailyOutput',
  load: () => import('./pages/ParkMonth.vue'),
})
export const millMonth = definePage<'factoryCode' | 'factoryName' | 'yearMonth'>('mod/YQZ/production/monthlyProductionDailyDetail', {
  title: 'production_module.dailyOutputDetail',
  load: () => import('./pages/MillMonth.vue'),
})

// Pages with the output of a year, month by month

const yearOutput = (path: string, of: 'user' | 'spinners' | 'process') => definePage<'processName' | 'processes' | 'yearMonth'>(path, {
  title: 'production_module.monthlyOutputStatistics',
  load: () => import('./pages/YearOutput.vue'),
  props: { of },
})

/**
 * The three pages of a year differ only in their path and in `of`, which reaches the component as
 * a prop and not through the query.
 */
export const ownYear = yearOutput('mod/production/monthlyOutputStatistics', 'user')
export const spinningYear = yearOutput('mod/XSZZ/production/monthlyOutputStatistics', 'spinners')
/**
 * Needs `processes` as well as `processName` when opened from the figures of a process: the codes
 * of the whole list, joined by commas.
 */
export const processesYear = yearOutput('mod/ZLZZ/production/monthlyOutputStatistics', 'process')

export const parkTrend = definePage<'startDate' | 'endDate'>('mod/YQZ/production/productionDataTrend', {
  title: 'production_module.productionDataTrendTitle',
  load: () => import('./pages/ParkTrend.vue'),
})

export const problemSheets = definePage('mod/productionCorrection/mainPage', {
  title: 'production_correction.title',
  load: () => import('./pages/ProblemSheets.vue'),
})
