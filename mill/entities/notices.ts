import { HOUR, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../page'
import { defineEntity, type World } from '../world'
import type { Person } from './people'

interface Notice {
  id: string
  title: string
  content: string
  createTime: string
  createBy: string
  /** User ids */
  readBy: Set<string>
}

const texts: [string, string][] = [
  ['关于调整夏季作息时间的通知', '各车间：自下周一起，常白班上班时间调整为10:00至19:30，运转班时间不变。请各组长通知到每一位员工。'],
  ['本周五进行消防演练', '演练时间为周五16:00，听到警报后请按疏散路线到食堂前广场集合，设备由值班人员统一停车。'],
  ['食堂新增清真窗口', '一楼东侧新增两个清真窗口，供应抓饭、拌面和奶茶，欢迎大家提出意见。'],
  ['上月优秀员工名单', '恭喜各车间评选出的优秀员工，奖金随本月工资发放。'],
  ['宿舍热水供应时间调整', '因锅炉检修，本周三、周四热水供应时间为18:00至23:00。'],
  ['关于规范揩车作业的通知', '揩车前必须停车挂牌，两人以上作业须有人监护。发现违规一次，当月安全奖取消。'],
]

export const notices = defineEntity('notices', (world): Notice[] => texts.map(([title, content], place) => ({
  id: String(9001 + place),
  title,
  content: `<p>${content}</p>`,
  createTime: writeTime(new Date(world.began.getTime() - (place * 70 + 5) * HOUR)),
  createBy: '园区办公室',
  readBy: new Set(),
})))

const noticeRow = ({ readBy, ...notice }: Notice, reader: Person) => ({ ...notice, isRead: readBy.has(reader.userId) ? 1 : 0 })
const noticeOf = (world: World, id: string) => notices(world).find(notice => notice.id === id) ?? refuse('通知不存在')

export default endpoints({
  'GET hostel/hostelNotice/latest': ({ world, user }) => {
    const [latest] = notices(world)
    return latest && { ...noticeRow(latest, user), unreadNum: notices(world).filter(({ readBy }) => !readBy.has(user.userId)).length }
  },
  'GET hostel/hostelNotice/page': ({ world, user, query }) => pageOf(notices(world), query, notice => noticeRow(notice, user)),
  'GET hostel/hostelNotice/read/{id}': ({ world, user, params }) => void noticeOf(world, params.id).readBy.add(user.userId),
  'GET hostel/hostelNotice/{id}': ({ world, user, params }) => noticeRow(noticeOf(world, params.id), user),
})
