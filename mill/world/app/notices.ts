import { addTime, HOUR, writeTime } from '../../clock'
import { defineEntity } from '../../world'

export interface Notice {
  id: string
  title: string
  content: string
  createTime: string
  /** The park whose users get the notice. Without it, all users get it. */
  parkCode?: string
  /** Ids of the attached files, joined by commas. */
  files?: string
  /** Ids of the users who have read the notice. */
  readBy: Set<string>
}

/** Notices that exist when the simulation begins: title, text, readers (all users, or those of each park), attached files. */
const texts: [string, string, 'group' | 'park', string?][] = [
  ['关于调整夏季作息时间的通知', '各车间：自下周一起，常白班上班时间调整为10:00至19:30，运转班时间不变。请各组长通知到每一位员工。', 'park'],
  ['本周五进行消防演练', '演练时间为周五16:00，听到警报后请按疏散路线到食堂前广场集合，设备由值班人员统一停车。', 'park'],
  ['食堂新增清真窗口', '一楼东侧新增两个清真窗口，供应抓饭、拌面和奶茶，欢迎大家提出意见。', 'park'],
  ['上月优秀员工名单', '恭喜各车间评选出的优秀员工，奖金随本月工资发放。', 'group'],
  ['宿舍热水供应时间调整', '因锅炉检修，本周三、周四热水供应时间为18:00至23:00。', 'park'],
  ['关于规范揩车作业的通知', '揩车前必须停车挂牌，两人以上作业须有人监护。发现违规一次，当月安全奖取消。', 'group', 'photo-10,photo-12'],
]

export const notices = defineEntity((world): Notice[] => texts.flatMap(([title, content, whose, files], place) =>
  (whose === 'group' ? [undefined] : ['100201', '100301']).map((parkCode, copy) => ({
    id: String(9001 + place + 100 * copy),
    title,
    content: `<p>${content}</p>`,
    createTime: writeTime(addTime(world.began, -(place * 70 + 5) * HOUR)),
    parkCode,
    files,
    readBy: new Set<string>(),
  }))))
