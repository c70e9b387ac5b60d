/*
 * Keeps the records of dust clearing that roller foremen submit, and fills the time before the
 * world began with made-up ones. `cleaningsIn` joins both kinds for a month and checks who asks;
 * the list and the single record go through it. Submitted records are held in the world's
 * `recorded` list, while made-up ones are drawn again for each request.
 */
import { HOUR, readTime, writeDay, writeTime } from '../clock'
import { photosOf } from '../data/photos'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { defineEntity, type World } from '../world'
import { people, type Person } from './people'
import { daysOfMonth } from './roster'
import { shop } from './rollers/records'

/** Dust was cleared out of the machines, as photos and films show. */
interface DustCleaning { id: string, day: string, recorder: Person, files: string, written: Date }

const recorded = defineEntity('dust cleanings', (): DustCleaning[] => [])

/** Before the world began it was done twice a week. */
function madeUp(world: World, recorder: Person, day: string): DustCleaning[] {
  const id = `${recorder.workCode}-${day}`
  const chance = world.random(`dust cleaning ${id}`)
  // Between 11 and 18 hours after the moment that `readTime` gives for the day.
  const written = new Date(readTime(day).getTime() + 11 * HOUR + Math.floor(7 * HOUR * chance.next()))
  // A chance of 0.3 a day comes to 2.1 in a week. Days after the world began yield nothing here,
  // as from then on the submitted records count.
  if (written > world.began || !chance.chance(0.3)) return []
  const first = chance.whole(0, 1)
  return [{ id, day, recorder, files: photosOf.belt.slice(first, first + chance.whole(1, 3)).join(), written }]
}

function cleaningsIn({ world, user }: Pick<SignedInCall, 'world' | 'user'>, yearMonth: string | undefined): DustCleaning[] {
  if (user.post.roleCode !== shop.foreman) refuse('您不能查看掏粉尘记录')
  const days = daysOfMonth(yearMonth)
  // Foremen see the records of everybody with the same post in the same park, not just their own.
  const recorders = people(world).filter(({ post, factory }) => post === user.post && factory.parkCode === user.factory.parkCode)
  const before = recorders.flatMap(recorder => days.flatMap(day => madeUp(world, recorder, day)))
  // The latest day comes first, and within a day the one written last. Days are compared as text,
  // which works because the year leads and the parts have fixed widths.
  return [...recorded(world).filter(({ day, recorder }) => days.includes(day) && recorders.includes(recorder)), ...before]
    .sort((one, other) => other.day.localeCompare(one.day) || other.written.getTime() - one.written.getTime())
}

const row = ({ id, day, recorder, files, written }: DustCleaning) =>
  ({ id, recordDate: day, recordUserName: recorder.name, createTime: writeTime(written), attachIds: files })

export default endpoints({
  'GET mesmultidata/dustCleaningRecord/list': call =>
    cleaningsIn(call, call.query.yearMonth).slice(0, Number(call.query.limit) || undefined).map(row),

  'GET mesmultidata/dustCleaningRecord/{id}': call => {
    const { id } = call.params
    // A submitted record knows its day. The id of a made-up one ends in it, so the last ten
    // characters are taken instead.
    const day = recorded(call.world).find(cleaning => cleaning.id === id)?.day ?? id.slice(-10)
    // The pattern keeps a malformed id away from the month's lookup. Searching through
    // `cleaningsIn` applies the same limits on post and park as the list does.
    const cleaning = /^\d{4}-\d{2}-\d{2}$/.test(day) && cleaningsIn(call, day.slice(0, 7)).find(cleaning => cleaning.id === id)
    return cleaning ? row(cleaning) : refuse('未找到该记录')
  },

  /** { recordDate, attachIds } */
  'POST mesmultidata/dustCleaningRecord/save': ({ world, user, body }) => {
    if (user.post.roleCode !== shop.foreman) refuse('只有皮辊工段长可以提交掏粉尘记录')
    // Reading and writing the date again brings it into the form used for comparing and for
    // finding the month.
    const day = writeDay(readTime(String(body.recordDate)))
    const written = world.now()
    if (day > writeDay(written)) refuse('日期不能晚于今天')
    const files = typeof body.attachIds === 'string' && body.attachIds ? body.attachIds : refuse('请上传图片或视频')
    // The id ends in milliseconds, not in a day as with made-up records. `day` may lie before
    // `written`, since work can be recorded later.
    recorded(world).push({ id: `${user.workCode}-${written.getTime()}`, day, recorder: user, files, written })
  },
})
