import { defineEntity } from '../../world'

/** Time of the last `isRefresh` request of each repair worker's phone, keyed by user id. */
export const lastRefreshRequests = defineEntity('refreshFlags', () => new Map<string, Date>())
