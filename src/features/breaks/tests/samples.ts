import type { Samples } from '../../../../tests/pages'

export default {
  'mod/XSZZ/break/fineSpinningBreakList': { user: 'xszz', query: { shiftSource: 'generated' } },
  'mod/YQZ/break/fineSpinningBreakList': { user: 'yqz' },
  'mod/WXGDZ/break/fineSpinningBreakList': { user: 'xsgdz' },
  'mod/HSG/break/fineSpinningBreakList': { user: 'xshsg' },
} satisfies Samples
