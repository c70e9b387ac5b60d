/*
 * Gives the user and query for opening each notification page.
 */
import type { Samples } from '../../../tests/pages'

export default {
  'mod/message/notificationList': { user: 'xsdcg' },
  'mod/message/notificationDetail': { user: 'xsdcg', query: { id: '9006' } },
} satisfies Samples
