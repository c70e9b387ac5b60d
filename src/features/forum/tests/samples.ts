/*
 * Names the user, and the board where needed, for opening each forum page.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/forum': { user: 'xsdcg' },
  'mod/forum/forumEdit': { user: 'xsdcg', query: { board: 'shiftHelp' } },
  'mod/forum/userForum': { user: 'xscoach' },
} satisfies Samples
