/*
 * Gives each page of the roller shop a user to open it with and, for the regrind pages, a roller
 * type.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/roller/abnormalList': { user: 'pkgdz' },
  'mod/roller/submitAbnormal': { user: 'pkkxg' },
  'mod/roller/regrindList': { user: 'pkzzg', query: { type: '1' }, hasEmptyColumns: true },
  'mod/roller/submitRegrind': { user: 'pkzzg', query: { type: '2' } },
  'mod/PGGDZ/dustClean/dustCleaningRecordList': { user: 'pkgdz' },
} satisfies Samples
