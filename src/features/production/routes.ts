import { definePage } from '@/core'

const dailyOutput = (path: string, byMill: boolean) => definePage<'yearMonth' | 'factoryCode'>(path, {
  title: 'production_module.monthlyProductionDaily',
  load: () => import('./pages/DailyOutput.vue'),
  props: { byMill },
})

export const millDailyOutput = dailyOutput('mod/production/monthlyProductionDaily', false)
export const grantedDailyOutput = dailyOutput('mod/SYZG/production/monthlyProductionDaily', true)
