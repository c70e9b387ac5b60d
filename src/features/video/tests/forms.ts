/*
 * Samples of what a user can send from the video pages: a comment, likes, a favourite and the
 * removal of one. Each names the user, the page to open, the taps that send it and the path of its
 * request. `held` then asks for a value that the action changes, independently of what the page
 * shows.
 */
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSample, FormSamples } from '../../../../tests/forms'
import { answer, onTop } from '../../../../tests/touch'

/**
 * Reads a count of video 7001, while the taps go to whichever video is current, so the feed has to
 * open with that one.
 */
const count = (field: string) => async (world: World) => (await phoneOf(world, 'zldcg').get('admin/videoCount/7001'))[field] as number
/**
 * Narrows the search to the current section, since Playwright refuses to tap when several buttons
 * match.
 */
const present = 'section[aria-current]'

const mark = (name: string, field: string, path: RegExp): FormSample => ({
  user: 'zldcg',
  at: 'mod/main/video',
  send: phone => onTop(phone).locator(present).getByRole('button', { name }).tap(),
  path,
  held: count(field),
})

export default {
  comment: {
    user: 'zldcg',
    at: 'mod/main/video',
    async fill(phone) {
      await onTop(phone).locator(present).getByRole('button', { name: '评论' }).tap()
      await phone.getByRole('dialog').getByRole('textbox').fill('学到了，明天试试')
    },
    send: phone => answer(phone, '发送'),
    path: /videoComment$/,
    isRepeatable: true,
    held: count('commentCount'),
  },
  like: mark('点赞', 'likeCount', /videoLike$/),
  favourite: mark('收藏', 'collectCount', /videoCollect$/),
  'like of a comment': {
    user: 'zldcg',
    at: 'mod/main/video',
    async send(phone) {
      // The button is tapped only if no dialog is open yet, so sending also works when the
      // comments are already in view.
      if (!await phone.getByRole('dialog').count()) await onTop(phone).locator(present).getByRole('button', { name: '评论' }).tap()
      await phone.getByRole('dialog').getByRole('button', { name: '点赞' }).first().tap()
    },
    path: 'videoCommentLike',
    // The first record has to be the comment whose button was tapped, which is the first in the
    // dialog.
    held: async world =>
      (await phoneOf(world, 'zldcg').get('admin/videoComment/page', { videoId: '7001', parentId: '0', current: '1', size: '20' }))
        .records[0].isLike,
  },
  'removed favourite': {
    user: 'xscoach',
    at: 'mod/video/video-collect',
    async send(phone) {
      await onTop(phone).getByRole('button', { name: '取消收藏' }).first().tap()
      await answer(phone, '确定')
    },
    path: /videoCollect$/,
    // The sign is turned so that a removal raises the value: from 3 favourites to 2, it goes from
    // -3 to -2.
    held: async world => -(await phoneOf(world, 'xscoach').get('admin/videoCollect/page')).total,
  },
} satisfies FormSamples
