import { defineEntity } from '../../world'

/** The time of the last `isRefresh` request from each repair worker, keyed by user id. */
export const lastRefreshRequests = defineEntity(() => new Map<string, Date>())
