/*
 * Gives each sample page its user; the report form opens with a withdrawn `P008` request of that
 * user, the detail page with a finished one.
 */
import { Status } from '@mill/world/workflow/request'
import type { Samples } from '../../../../tests/pages'
import { requestOf } from '../../../../tests/requests'

export default {
  'mod/report/errorReport': { user: 'xsdcg', query: requestOf('xsdcg', 'P008', Status.withdrawn) },
  'mod/repair/errorReport': { user: 'zldcg' },
  'mod/report/errorHistory': { user: 'qhdcg' },
  'mod/report/errorDetail': { user: 'xsdcg', query: requestOf('xsdcg', 'P008', Status.done) },
} satisfies Samples
