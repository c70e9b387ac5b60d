/*
 * Maps the addresses of video pages to a sample user, and in one case to a query.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/video': { user: 'xsdcg' },
  'mod/video/theme': { user: 'xsdcg', query: { themeId: '601' } },
  'mod/video/video-list': { user: 'xsdcg' },
  'mod/video/video-theme-list': { user: 'xsdcg' },
  'mod/video/video-collect': { user: 'xscoach' },
} satisfies Samples
