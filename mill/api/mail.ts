/*
 * Takes in letters to the chairman and shows them to those who may read them. Both reading
 * endpoints rely on mayRead: the page silently drops private letters of others, while a single one
 * is refused.
 */
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import { isAbout, letterRow, readLetter } from '../world/letters/letter'
import { type Mail, mails } from '../world/letters/mail'
import type { Person } from '../world/people/people'

const office = '董事长'

const mayRead = (user: Person) => ({ writer, isPublic }: Mail) => isPublic || writer === user

export default endpoints({
  'POST admin/chairmanMail': call => {
    const { world, body: { isPublic } } = call
    const answer = '您的来信我已认真阅读，相关部门正在落实，有了结果会第一时间告诉您。谢谢您的信任！'
    // Ids follow the number of stored letters: with two present, the next gets 61003. Removing
    // letters would make ids repeat.
    const letter = readLetter(call, 61_001 + mails(world).length, answer)
    if (isPublic !== 0 && isPublic !== 1) refuse('请选择留言是否公开')
    mails(world).push({ ...letter, isPublic: isPublic === 1 })
  },

  'GET admin/chairmanMail/page': ({ world, user, query }) => {
    // Letters are appended, so reversing puts the newest first. It works on the filtered copy, not
    // the stored list.
    const readable = mails(world).filter(mayRead(user)).filter(mail => isAbout(mail, query.keyWord)).reverse()
    return pageOf(readable, query, mail => ({ ...letterRow(world, mail, office), isPublic: mail.isPublic ? 1 : 0 }))
  },

  'GET admin/chairmanMail/{id}': ({ world, user, params }) => {
    const mail = mails(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    if (!mayRead(user)(mail)) refuse('您不能查看他人的留言')
    return { ...letterRow(world, mail, office), isPublic: mail.isPublic ? 1 : 0 }
  },
})
