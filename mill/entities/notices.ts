/*
 * Holds the notices of the group and its parks and shows people those meant for them. Every
 * endpoint goes through the same filter by park, so a notice of another park can be neither
 * listed, opened nor marked as read. Who has read what is kept in a set on the notice itself;
 * opening a notice does not add to it, as marking has its own endpoint.
 */
import { HOUR, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../page'
import { defineEntity, type World } from '../world'
import type { Person } from './people'

interface Notice {
  id: string
  title: string
  content: string
  createTime: string
  createBy: string
  /** Only its people read it; without one it is for the whole group. */
  parkCode?: string
  /** Ids of stored files, joined by commas. */
  files?: string
  /** User ids */
  readBy: Set<string>
}

/** Title, text, whose it is, files */
const texts: [string, string, 'group' | 'park', string?][] = [
  ['关于调整夏季作息时间的通知', '各车间：自下周一起，常白班上班时间调整为10:00至19:30，运转班时间不变。请各组长通知到每一位员工。', 'park'],
  ['本周五进行消防演练', '演练时间为周五16:00，听到警报后请按疏散路线到食堂前广场集合，设备由值班人员统一停车。', 'park'],
  ['食堂新增清真窗口', '一楼东侧新增两个清真窗口，供应抓饭、拌面和奶茶，欢迎大家提出意见。', 'park'],
  ['上月优秀员工名单', '恭喜各车间评选出的优秀员工，奖金随本月工资发放。', 'group'],
  ['宿舍热水供应时间调整', '因锅炉检修，本周三、周四热水供应时间为18:00至23:00。', 'park'],
  ['关于规范揩车作业的通知', '揩车前必须停车挂牌，两人以上作业须有人监护。发现违规一次，当月安全奖取消。', 'group', 'photo-10,photo-12'],
]

/**
 * A group text becomes one notice, a park text one for each of two parks with its own set of
 * readers. The third text, at place 2, gets the ids 9003 and 9103, which stay distinct while there
 * are at most 100 texts. Each place lies 70 hours further back than the one before, so the list
 * runs from newest to oldest.
 */
export const notices = defineEntity('notices', (world): Notice[] => texts.flatMap(([title, content, whose, files], place) =>
  (whose === 'group' ? [undefined] : ['100201', '100301']).map((parkCode, copy) => ({
    id: String(9001 + place + 100 * copy),
    title,
    content: `<p>${content}</p>`,
    createTime: writeTime(new Date(world.began.getTime() - (place * 70 + 5) * HOUR)),
    createBy: whose === 'group' ? '集团办公室' : '园区办公室',
    parkCode,
    files,
    readBy: new Set<string>(),
  }))))

const noticesFor = (world: World, { factory }: Person) =>
  notices(world).filter(({ parkCode }) => !parkCode || parkCode === factory.parkCode)
/**
 * Takes the set of readers and the park out of the row, so that a reader learns only whether he
 * himself has read it.
 */
const noticeRow = ({ readBy, parkCode: _, ...notice }: Notice, reader: Person) => ({ ...notice, isRead: readBy.has(reader.userId) ? 1 : 0 })
const noticeOf = ({ world, user }: SignedInCall, id: string) => noticesFor(world, user).find(notice => notice.id === id) ?? refuse('通知不存在')

export default endpoints({
  'GET hostel/hostelNotice/latest': ({ world, user }) => {
    const own = noticesFor(world, user)
    // The first is the newest by the order in which the notices are built. Without any notice the
    // result is undefined; the unread count covers all of the reader's notices, not just this one.
    return own[0] && { ...noticeRow(own[0], user), unreadNum: own.filter(({ readBy }) => !readBy.has(user.userId)).length }
  },
  'GET hostel/hostelNotice/page': ({ world, user, query }) => {
    const { scope, keyword = '' } = query
    // Without a scope both kinds pass; 'park' keeps those with a park code, and another value
    // those without.
    const asked = noticesFor(world, user).filter(({ parkCode, title, content }) =>
      (!scope || (scope === 'park') === !!parkCode) && (title.includes(keyword) || content.includes(keyword)))
    return pageOf(asked, query, notice => noticeRow(notice, user))
  },
  'GET hostel/hostelNotice/read/{id}': call => void noticeOf(call, call.params.id).readBy.add(call.user.userId),
  'GET hostel/hostelNotice/{id}': call => noticeRow(noticeOf(call, call.params.id), call.user),
})
