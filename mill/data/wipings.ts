/** The workers who wipe the machines of a workshop. */
export interface WipingCrew {
  department: string
  /** Role codes of the people who can start a wiping, lead it and give it the first score. */
  leaders: string[]
  /** Role codes of the people who can join a wiping, besides the leaders and the electricians. */
  helpers: string[]
  /** Role codes of the people who score a wiped machine at its hand-over. */
  checkers: string[]
  /** Role codes of the people who can move a wiping to another day. */
  planners: string[]
  /** Number of days between two wipings of a machine, keyed by process. */
  days: Record<string, number>
}

export const wipingCrews: WipingCrew[] = [
  {
    department: '细纱车间',
    leaders: ['XSKCZZ_USER', 'XSGDZ_USER'],
    helpers: ['XSKCG_USER'],
    checkers: ['XSCOACH_USER'],
    planners: ['XSGDZ_USER'],
    days: { WP_Spinning: 15 },
  },
  {
    department: '自络车间',
    leaders: ['ZLWXG_USER'],
    helpers: [],
    checkers: ['ZLCOACH_USER'],
    planners: ['ZLGDZ_USER'],
    days: { WP_Winding: 10 },
  },
  {
    department: '并粗车间',
    leaders: ['BCWXG_USER'],
    helpers: [],
    checkers: ['BCCOACH_USER'],
    planners: ['BCGDZ_USER'],
    days: { WP_Roving: 12, WP_TailYarn: 8, WP_EndDraw: 10, WP_PreDraw: 12, WP_Combing: 16, WP_Lap: 8 },
  },
  {
    department: '清梳联车间',
    leaders: ['QSLWXG_USER'],
    helpers: [],
    checkers: ['QSLJL_USER'],
    planners: ['QSLGDZ_USER'],
    days: { WP_Card: 20, WP_BL: 4, WP_Auxiliary: 6 },
  },
  {
    department: '空调工段',
    leaders: ['KTWXG_USER'],
    helpers: [],
    checkers: ['KTGDZ_USER'],
    planners: [],
    days: { WP_AirConditioner: 8 },
  },
]

/**
 * An item that is checked at the hand-over of a wiped machine: text, unit, highest score. The highest scores of all
 * items add up to 100.
 */
type CheckItem = [text: string, unit: string, score: number]

const frame: CheckItem[] = [
  ['车头、车尾无积花', '处', 15],
  ['牵伸区罗拉、皮圈清洁', '锭', 20],
  ['锭子、锭带盘无缠花', '锭', 15],
  ['钢领板、导纱钩无飞花', '锭', 15],
  ['吸棉笛管畅通', '锭', 15],
  ['车底、车弄无散落物', '处', 10],
  ['生头后无空锭', '锭', 10],
]
const other: CheckItem[] = [
  ['机身外表无积花、油污', '处', 20],
  ['牵伸、传动部位清洁', '处', 25],
  ['滤网、风道畅通', '处', 20],
  ['防护罩、安全门复位', '处', 20],
  ['机台周围无散落物', '处', 15],
]
export const checkItemsOf = (processCode: string) => processCode === 'WP_Spinning' ? frame : other

/** Remarks that people add to the score of a wiped machine. */
export const remarks = {
  good: ['优秀，机台洁净', '生头及时，配合好', '优秀，牵伸区无积花', '按时完成'],
  bad: ['车尾仍有积花，需返工', '笛管未通，重新清洁', '地面有散落物，请及时清理'],
}
