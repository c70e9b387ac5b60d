/*
 * Describes how tests fill in and send each forum form, with a user, a page and the path of the
 * request. The held functions read the world and grow by one when a sending has succeeded: they
 * count texts, marked posts or, for a deletion, the negative number of posts.
 */
import { posts } from '@mill/world/forum/posts'
import { phoneOf } from '@mill/phone'
import type { FormSample, FormSamples } from '../../../../tests/forms'
import { answer, choosePhoto, onTop, tap } from '../../../../tests/touch'

const mark = (name: string, path: string, by: 'likedBy' | 'keptBy'): FormSample => ({
  user: 'xsdcg',
  at: 'mod/main/forum',
  send: phone => onTop(phone).getByRole('listitem').first().getByRole('button', { name }).tap(),
  path,
  held: world => posts(world).filter(post => post[by].has(phoneOf(world, 'xsdcg').person)).length,
})

export default {
  post: {
    user: 'xswxg',
    at: 'mod/forum/forumEdit',
    async fill(phone) {
      await tap(phone, '生产专区')
      await onTop(phone).getByPlaceholder('请输入帖子内容').fill('接头快了一倍')
      await choosePhoto(phone, '相册选图片/视频')
    },
    send: phone => tap(phone, '提 交'),
    path: /forum\/post$/,
    isRepeatable: true,
    held: world => posts(world).filter(({ content }) => content === '接头快了一倍').length,
  },
  'offer of a shift': {
    user: 'zldcg',
    at: 'mod/forum/forumEdit?board=shiftHelp',
    async fill(phone) {
      await tap(phone, '请选择')
      await phone.getByRole('dialog').locator('.tile').first().tap()
      await tap(phone, '全班')
      await onTop(phone).getByPlaceholder('请输入换班事由').fill('家里有喜事')
      await choosePhoto(phone, '相册选图片/视频')
    },
    send: phone => tap(phone, '提 交'),
    path: /forum\/post$/,
    isRepeatable: true,
    // Compares the reason, since the content of a swap is a longer text built from its fields.
    held: world => posts(world).filter(({ swap }) => swap?.reason === '家里有喜事').length,
  },
  comment: {
    user: 'xsdcg',
    at: 'mod/main/forum',
    async fill(phone) {
      await onTop(phone).getByRole('listitem').first().getByRole('button', { name: '评论' }).tap()
      // The space at the end is missing from the text that held looks for, so the comment counts
      // only if it was stored trimmed.
      await phone.getByPlaceholder('发表评论...').fill('学到了，明天试试 ')
    },
    send: phone => phone.getByRole('dialog').getByRole('button', { name: '发送' }).tap(),
    path: /forum\/postComment$/,
    isRepeatable: true,
    held: world => posts(world).flatMap(({ comments }) => comments).filter(({ content }) => content === '学到了，明天试试').length,
  },
  like: mark('点赞', 'postLike', 'likedBy'),
  favourite: mark('收藏', 'postCollect', 'keptBy'),
  'deleted post': {
    user: 'xswxg',
    // Creates the post before the page is opened, so that the list of own posts contains something
    // to delete.
    async at(world) {
      await phoneOf(world, 'xswxg').post('forum/post', { board: 'life', content: '食堂的抓饭好吃' })
      return 'mod/forum/userForum'
    },
    async send(phone) {
      await onTop(phone).getByRole('listitem').filter({ hasText: '食堂的抓饭好吃' }).getByRole('button', { name: '删除' }).tap()
      await answer(phone, '确定')
    },
    path: /forum\/post\/\d+$/,
    // Deleting must raise the number like the other sendings: with 5 posts before and 4 after, it
    // goes from -5 to -4.
    held: world => -posts(world).length,
  },
} satisfies FormSamples
