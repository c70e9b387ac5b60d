import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import { defineEntity, type World } from '../world'
import { type Notice, notices } from '../world/app/notices'
import type { Person } from '../world/people/people'
import { recentShifts } from '../world/shifts/shifts'
import { placesOf, tradeOf } from '../world/tasks/scope'
import { tasksOf } from '../world/tasks/store'

/** The sections that each user has folded on the home page, keyed by user id. */
const foldedSections = defineEntity(() => new Map<string, string[]>())

/** The time of the last `isRefresh` request from each repair worker, keyed by user id. */
const lastRefreshRequests = defineEntity(() => new Map<string, Date>())

const noticesFor = (world: World, { factory }: Person) =>
  notices(world).filter(({ parkCode }) => !parkCode || parkCode === factory.parkCode)

const noticeRow = ({ id, title, createTime, readBy }: Notice, reader: Person) =>
  ({ id, title, createTime, isRead: readBy.has(reader.userId) ? 1 : 0 })
const noticeOf = ({ world, user }: SignedInCall, id: string) => noticesFor(world, user).find(notice => notice.id === id) ?? refuse('通知不存在')

export default endpoints({
  'GET admin/app/module/hide': ({ world, user }) => ({ hiddenModuleCodes: foldedSections(world).get(user.userId) ?? [] }),

  // Replaces the list of sections that the user has folded on the home page. The app always sends the state of every
  // section.
  'POST admin/app/module/hide/batch': ({ world, user, body }) => {
    const sections = body.moduleList as { moduleCode: string, hideFlag: 0 | 1 }[]
    if (!Array.isArray(sections)) refuse('请求参数无效')
    foldedSections(world).set(user.userId, sections.filter(section => section?.hideFlag === 1).map(section => section.moduleCode))
  },

  'GET hostel/hostelNotice/latest': ({ world, user }) => {
    const own = noticesFor(world, user)
    return own[0] && { ...noticeRow(own[0], user), unreadNum: own.filter(({ readBy }) => !readBy.has(user.userId)).length }
  },

  'GET hostel/hostelNotice/page': ({ world, user, query }) => {
    const { scope, keyword = '' } = query
    const found = noticesFor(world, user).filter(({ parkCode, title, content }) =>
      (!scope || (scope === 'park') === !!parkCode) && (title.includes(keyword) || content.includes(keyword)))
    return pageOf(found, query, notice => noticeRow(notice, user))
  },
  'GET hostel/hostelNotice/read/{id}': call => void noticeOf(call, call.params.id).readBy.add(call.user.userId),
  'GET hostel/hostelNotice/{id}': call => {
    const notice = noticeOf(call, call.params.id)
    return { ...noticeRow(notice, call.user), content: notice.content, files: notice.files }
  },

  // Whether a repair task has begun to wait for the user's trade since the last request to this endpoint.
  'GET admin/pushApp/isRefresh': ({ world, user }) => {
    const before = lastRefreshRequests(world).get(user.userId) ?? world.began
    lastRefreshRequests(world).set(user.userId, world.now())
    const trade = tradeOf(user)
    const tasks = tasksOf(world, recentShifts(world, 2).map(({ number }) => number), placesOf(user))
    return trade !== undefined && tasks.some(task => task[trade]?.status === 0 && task[trade].called! > before)
  },
})
