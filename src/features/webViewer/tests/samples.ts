import type { Samples } from '../../../../tests/pages'

export default {
  'mod/common/webViewer': { user: 'xszz', query: { url: 'https://example.com/', title: '网页' } },
} satisfies Samples
