import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/chairmanMail': { user: 'xswxg' },
} satisfies Samples
