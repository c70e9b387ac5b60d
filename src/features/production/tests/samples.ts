import type { Samples } from '../../../../tests/pages'

export default {
  'mod/production/monthlyProductionDaily': { user: 'yzbz' },
  'mod/SYZG/production/monthlyProductionDaily': { user: 'syzg' },
} satisfies Samples
