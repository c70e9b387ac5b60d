/*
 * Pairs each web viewer route with a sample user and query; `satisfies` checks their shape without
 * widening the type.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/common/webViewer': { user: 'xszz', query: { url: 'https://example.com/', title: '网页' } },
  'mod/mylife/serviceVoiceWebview': { user: 'xszz', query: { url: 'https://example.com/', title: '意见箱' } },
  'mod/mylife/gameWebview': { user: 'xszz', query: { url: 'https://example.com/' } },
} satisfies Samples
