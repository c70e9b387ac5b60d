import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/video': { user: 'xswxg' },
} satisfies Samples
