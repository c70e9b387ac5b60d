import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import { isAbout, letterRow } from '../world/letters/letter'
import { type Mail, mails } from '../world/letters/mail'
import type { Person } from '../world/people/people'

const office = '董事长'

const mayRead = (user: Person) => ({ writer, isPublic }: Mail) => isPublic || writer === user

export default endpoints({
  'POST admin/chairmanMail': ({ world, user, body: { title, info, isPublic } }) => {
    if (!String(title ?? '').trim() || !String(info ?? '').trim()) refuse('请填写标题和内容')
    if (isPublic !== 0 && isPublic !== 1) refuse('请选择留言是否公开')
    const answer = '您的来信我已认真阅读，相关部门正在落实，有了结果会第一时间告诉您。谢谢您的信任！'
    mails(world).push({
      id: String(61_001 + mails(world).length),
      writer: user,
      at: world.now(),
      title,
      info,
      answer,
      isPublic: isPublic === 1,
    })
  },

  'GET admin/chairmanMail/page': ({ world, user, query }) => {
    const readable = mails(world).filter(mayRead(user)).filter(mail => isAbout(mail, query.keyWord)).reverse()
    return pageOf(readable, query, mail => ({ ...letterRow(world, mail, office), isPublic: mail.isPublic ? 1 : 0 }))
  },

  'GET admin/chairmanMail/{id}': ({ world, user, params }) => {
    const mail = mails(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    if (!mayRead(user)(mail)) refuse('您不能查看他人的留言')
    return { ...letterRow(world, mail, office), isPublic: mail.isPublic ? 1 : 0 }
  },
})
