/*
 * Tells the page tests which user opens each roving change page and, for the two pages that need
 * one, how to build the query from the test world. Both queries start from the same shared change,
 * found by the factory of user xshsg and the shift that shiftAt gives.
 */
import { personBy } from '@mill/world/people/people'
import { changesOf } from '@mill/world/rovingChanges/store'
import { shiftAt } from '@mill/world/shifts/shifts'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/** A roving change that several workers have joined. */
const sharedChange = (world: World) =>
  changesOf(world, personBy(world, 'username', 'xshsg')!.factory, shiftAt(world)).find(({ members }) => members.length > 1)!

export default {
  'mod/HSG/rovingChange/rovingChangeList': { user: 'xshsg' },
  'mod/HSG/rovingChange/rovingChangeDetail': { user: 'xshsg', query: world => ({ taskId: sharedChange(world).id }) },
  'mod/HSG/rovingChange/rovingChangeHistory': { user: 'xshsg' },
  'mod/HSG/rovingChange/rovingChangeRank': { user: 'xshsg' },
  'mod/HSG/rovingChange/rovingChangeRankDetail': {
    user: 'xshsg',
    // There is certainly a first member, since sharedChange only accepts changes with more than
    // one.
    query: world => ({ jobNumber: sharedChange(world).members[0]!.person.workCode }),
  },
  'mod/HSG/rovingChange/rovingChangeInterval': { user: 'xszz' },
  'mod/YQZ/rovingChange/rovingChangeInterval': { user: 'yqz' },
} satisfies Samples
