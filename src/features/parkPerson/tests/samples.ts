/*
 * Opens the park's page with one mill requested by `factoryCode`.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/YQZ/leader/parkPerson': { user: 'yqz', query: { factoryCode: '10020102' } },
} satisfies Samples
