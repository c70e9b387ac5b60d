import '@/home/home'
import '@/home/routes'
import { defineHomeSections } from '@/home/sections'
import type { SectionId } from '@/home/sections/ids'

const load = () => import('./HomeSample.vue')
const table = (title: string, rows = 5) => ({ load, props: { title, rows } })

defineHomeSections({
  HomeFineSpinningBreak: table('细纱断头'),
  HomeAlarmList: table('机器报警', 2),
  HomeHandOver: table('揩车交接', 0),
  HomeHotelRepair: table('公寓报修'),
  HomeResidenceApplication: table('入住申请'),
})

/** The card with outputs. It shows those of a group, or an operator's own. */
const outputs = () => import('@/features/production/cards/ProcessOutputs.vue')
defineHomeSections({
  'HomeTopSection/groupLeader': outputs,
  'HomeTopSection/BTDCG': { load: outputs, props: { own: true, rank: 3 } },
})

/** With these cards the home page of a shift leader has all of its fourteen cards. */
const ofShiftLeader: SectionId[] = [
  'HomeTopSection/YZBZ', 'HomeSchedule/YZBZ', 'HomeRepairStatistics/YZBZ', 'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG',
  'HomewipingPlanAnalysis', 'mod/quality/home', 'mod/energe/home', 'mod/warning/home', 'HomeDailyWorkRecord', 'HomeCheckInByShift',
]
defineHomeSections(Object.fromEntries(ofShiftLeader.map(id => [id, table(id)])))
