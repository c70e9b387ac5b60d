/*
 * Names the user who opens each canteen page, with a query where one is passed.
 */
import { personBy } from '@mill/world/people/people'
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/mylife/weeklyMenu': { user: 'xswxg' },
  'mod/mylife/menuTime': { user: 'xswxg' },
  'mod/mylife/mealCardDetail': { user: 'xswxg' },
  'mod/mylife/rechargeRecord': { user: 'xswxg' },
  'mod/HQGLY/inspection/inspectionMealCardDetail': {
    user: 'hqgly_inspect',
    // A function, since the work number is known only once the world exists.
    query: world => ({ personPin: personBy(world, 'username', 'xswxg')!.workCode }),
  },
} satisfies Samples
