import { definePage } from '@/core'

// What was turned out in one shift

type ShiftKeys = 'processName' | 'currentShift'

const shiftOutput = (path: string) => definePage<ShiftKeys | 'factoryCode'>(path, { title: 'production_module.shiftOutputStatistics' })

export const millShiftOutput = shiftOutput('mod/YZBZ/production/shiftProductionDetail')
export const directorsShiftOutput = shiftOutput('mod/YYCZ/production/shiftProductionDetail')
export const grantedShiftOutput = shiftOutput('mod/SYZG/production/shiftProductionDetail')

/** The machines of one process: what they have turned out, or how they have run. */
const shiftMachines = (path: string) => definePage<ShiftKeys | 'viewType'>(path, { title: 'production_module.shiftOutputStatistics' })

export const spinningMachines = shiftMachines('mod/XSZZ/production/shiftProductionDetail')
export const processMachines = shiftMachines('mod/ZLZZ/production/shiftProductionDetail')

const forecast = (path: string) => definePage(path, { title: 'output.forecast' })

export const shiftForecast = forecast('mod/production/shiftProductionPredict')
export const grantedShiftForecast = forecast('mod/SYZG/production/shiftProductionPredict')

export const outputRanking = definePage<'currentShift'>('mod/production/productionRank', { title: 'production_module.outputRankingStatistics' })

// In a month, day by day

const dailyOutput = (path: string) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'production_module.monthlyProductionDaily',
  load: () => import('./pages/DailyOutput.vue'),
})

export const millDailyOutput = dailyOutput('mod/production/monthlyProductionDaily')
export const grantedDailyOutput = dailyOutput('mod/SYZG/production/monthlyProductionDaily')

const groupMonth = (path: string) =>
  definePage<'yearMonth' | 'processName' | 'processes'>(path, { title: 'production_module.monthlyProductionDaily' })

export const spinningMonth = groupMonth('mod/XSZZ/production/monthlyProductionDaily')
export const processesMonth = groupMonth('mod/ZLZZ/production/monthlyProductionDaily')

export const ownMonth = definePage<'yearMonth' | 'processName' | 'tabsInNavbar'>('mod/production/productionHistory', { title: 'productionHistoryTitle' })

export const parkMonth = definePage('mod/YQZ/production/monthlyProductionDaily', { title: 'production_module.tenThousandSpindleDailyOutput' })
export const millMonth = definePage<'factoryCode' | 'factoryName' | 'yearMonth'>('mod/YQZ/production/monthlyProductionDailyDetail', {
  title: 'production_module.dailyOutputDetail',
})

// In a year, month by month

const yearOutput = (path: string) => definePage<'processName' | 'processes'>(path, { title: 'production_module.monthlyOutputStatistics' })

export const ownYear = yearOutput('mod/production/monthlyOutputStatistics')
export const spinningYear = yearOutput('mod/XSZZ/production/monthlyOutputStatistics')
export const processesYear = yearOutput('mod/ZLZZ/production/monthlyOutputStatistics')

export const parkTrend = definePage<'startDate' | 'endDate'>('mod/YQZ/production/productionDataTrend', { title: 'production_module.productionDataTrendTitle' })
