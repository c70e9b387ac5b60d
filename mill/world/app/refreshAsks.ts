import { defineEntity } from '../../world'

/** When each repairer's phone last asked whether something has changed for him, by user id. */
export const lastRefreshAsks = defineEntity('refreshFlags', () => new Map<string, Date>())
