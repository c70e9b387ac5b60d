import type { Samples } from '../../../../tests/pages'

export default {
  'mod/energe/energeList': { user: 'yzbz' },
  'mod/YQZ/energe/energeList': { user: 'yqz' },
} satisfies Samples
