/*
 * Takes two kinds of letters, feedback and mail to the chairman, and shows them to those who may
 * read them. New letters are appended and get ids counted from the list's length, so removing one
 * would make ids repeat. Lists are reversed after filtering, which puts the newest first and
 * leaves the stored order alone.
 */
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { letters } from '../world/letters/employeeVoice'
import { isAbout, letterRow, readLetter } from '../world/letters/letter'
import { type Mail, mails } from '../world/letters/mail'
import type { Person } from '../world/people/people'

/**
 * Takes the user first, so that the result can filter the list as well as test a single letter.
 */
const mayRead = (user: Person) => ({ writer, isPublic }: Mail) => isPublic || writer === user
const mailRow = (world: World, mail: Mail) => ({ ...letterRow(world, mail, '董事长'), isPublic: mail.isPublic ? 1 : 0 })

export default endpoints({
  'POST hostel/hostelFeedbackApp': call => {
    const { world, body: { infoFiles } } = call
    const answer = '您反映的情况已收到，后勤部已安排人员处理，感谢您的来信。'
    letters(world).push({ ...readLetter(call, 51_001 + letters(world).length, answer), infoFiles })
  },

  'GET hostel/hostelFeedbackApp/my/page': ({ world, user, query }) => {
    const own = letters(world).filter(letter => letter.writer === user && isAbout(letter, query.keyWord)).reverse()
    return pageOf(own, query, letter => letterRow(world, letter, '后勤部'))
  },

  'GET hostel/hostelFeedbackApp/{id}': ({ world, user, params }) => {
    const letter = letters(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    // Someone else's letter opens only for a reader who has at least one permission and belongs to
    // the writer's park.
    const isForUser = letter.writer === user || (user.permissions?.length && letter.writer.factory.parkCode === user.factory.parkCode)
    if (!isForUser) refuse('您不能查看他人的留言')
    return letterRow(world, letter, '后勤部')
  },

  'POST admin/chairmanMail': call => {
    const { world, body: { isPublic } } = call
    const answer = '您的来信我已认真阅读，相关部门正在落实，有了结果会第一时间告诉您。谢谢您的信任！'
    const letter = readLetter(call, 61_001 + mails(world).length, answer)
    // Only the numbers 0 and 1 pass, so a missing choice or the string '1' is refused before the
    // mail is stored.
    if (isPublic !== 0 && isPublic !== 1) refuse('请选择留言是否公开')
    mails(world).push({ ...letter, isPublic: isPublic === 1 })
  },

  'GET admin/chairmanMail/page': ({ world, user, query }) => {
    const readable = mails(world).filter(mayRead(user)).filter(mail => isAbout(mail, query.keyWord)).reverse()
    return pageOf(readable, query, mail => mailRow(world, mail))
  },

  'GET admin/chairmanMail/{id}': ({ world, user, params }) => {
    const mail = mails(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    if (!mayRead(user)(mail)) refuse('您不能查看他人的留言')
    return mailRow(world, mail)
  },
})
