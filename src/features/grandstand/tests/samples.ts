/*
 * Names the user and process for opening the page of tended machines.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/myWatch/myWatchList': { user: 'xsdcg', query: { selectedProcess: 'WP_Spinning' } },
} satisfies Samples
