/*
 * Declares the three pages of the forum, each with a path, a title and a dynamic import. Only the
 * edit page takes a parameter, the board.
 */
import { definePage } from '@/core'

export const forum = definePage('mod/main/forum', { title: 'forum', load: () => import('./pages/Forum.vue'), entry: true })
export const forumEdit = definePage<'board'>('mod/forum/forumEdit', {
  title: 'forum_module.publishTitle',
  load: () => import('./pages/PostForm.vue'),
})
export const userForum = definePage('mod/forum/userForum', {
  title: 'forum_module.myForumTitle',
  load: () => import('./pages/OwnForum.vue'),
})
