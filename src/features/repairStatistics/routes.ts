import { definePage } from '@/core'

// Rankings of those who report and of those who mend

const ranking = { title: 'home_repair_statistics.repairRanking' } as const

export const repairRanking = definePage<'rankingType' | 'selectedShiftValue'>('mod/repairRank/repairRanking', ranking)
export const millRepairRanking = definePage<'rankingType' | 'selectedShiftValue'>('mod/YZBZ/repair/repairRanking', ranking)
export const parkRepairRanking = definePage<'rankingType' | 'selectedShiftValue' | 'factoryCode'>('mod/YQZ/repair/repairRanking', ranking)

// Finished repairs of a day or month

const finished = { title: 'repair_module.taskCompletedStatsTitle' } as const

export const repairFinishedCount =
  definePage<'dayTime' | 'yearMonth' | 'hideWorkProcedureFilter' | 'repairRole'>('mod/YZBZ/repair/repairFinishedCount', finished)
export const parkRepairFinishedCount =
  definePage<'dayTime' | 'yearMonth' | 'selectedShiftValue' | 'factoryCode'>('mod/YQZ/repair/repairFinishedCount', finished)

// The tasks of a shift by their state: for the leaders of a mill, of the park, and for the foreman of the electricians

const titles = {
  repairTotalList: 'home_repair_statistics.totalRepair',
  manualRepairList: 'repair_module.repairStatisticsTitle',
  alarmRepairList: 'repair_module.alarmStatisticsTitle',
  pendingGrabList: 'home_repair_statistics.pendingGrab',
  repairingList: 'home_repair_statistics.repairing',
  repairedList: 'home_repair_statistics.repaired',
} as const

type ListName = keyof typeof titles

const stateList = (job: 'YZBZ' | 'YQZ' | 'DQGDZ', name: ListName) =>
  definePage<'selectedShiftValue'>(`mod/${job}/repair/${name}`, { title: titles[name] })

const stateLists = (job: 'YZBZ' | 'YQZ') => ({
  repairTotalList: stateList(job, 'repairTotalList'),
  manualRepairList: stateList(job, 'manualRepairList'),
  alarmRepairList: stateList(job, 'alarmRepairList'),
  pendingGrabList: stateList(job, 'pendingGrabList'),
  repairingList: stateList(job, 'repairingList'),
  repairedList: stateList(job, 'repairedList'),
})

export const millLists = stateLists('YZBZ')
export const parkLists = stateLists('YQZ')
export const electricLists = {
  repairTotalList: stateList('DQGDZ', 'repairTotalList'),
  manualRepairList: stateList('DQGDZ', 'manualRepairList'),
  alarmRepairList: stateList('DQGDZ', 'alarmRepairList'),
}

export const repairTrend = definePage('mod/YQZ/repair/repairTrend', { title: 'repair_module.repairTrendTitle' })

// The foremen's recheck

export const recheckList = definePage<'yearMonth'>('mod/WXGDZ/repair/recheckList', { title: 'repair_module.recheckListTitle' })
export const recheckFailedRank = definePage<'yearMonth'>('mod/WXGDZ/repair/recheckFailedRank', { title: { text: '复核未通过排名' } })
