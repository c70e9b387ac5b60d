import { definePage } from '@/core'

const dailyOutput = (path: string) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'production_module.monthlyProductionDaily',
  load: () => import('./pages/DailyOutput.vue'),
})

export const millDailyOutput = dailyOutput('mod/production/monthlyProductionDaily')
export const grantedDailyOutput = dailyOutput('mod/SYZG/production/monthlyProductionDaily')
