/*
 * Maps the form and the monthly list to sample users.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/KCDZ/materialConsumption/fillMaterialConsumption': { user: 'xskczz' },
  'mod/KCG/materialConsumption/materialConsumption': { user: 'xskcg' },
} satisfies Samples
