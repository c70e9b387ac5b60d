/*
 * Opens the stock page as a user who needs no query.
 */
import type { Samples } from '../../../../tests/pages'

export default { 'mod/InventoryStatistics/InventoryStatistics': { user: 'xswxg' } } satisfies Samples
