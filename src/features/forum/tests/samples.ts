import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/forum': { user: 'xswxg' },
} satisfies Samples
