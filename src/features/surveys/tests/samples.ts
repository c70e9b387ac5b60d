/*
 * Opens both survey pages as the same user, the second with a questionnaire's id.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/mylife/survey': { user: 'xswxg' },
  'mod/mylife/surveyDetail': { user: 'xswxg', query: { id: '501' } },
} satisfies Samples
