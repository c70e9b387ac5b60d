import { records } from '@/platform'
import type { ApiMeta } from '../requests/call'
import { session } from '../session/current'

const storedUnder = 'api-log/'
const week = 7 * 86_400_000
let count = 0

type Kept = ApiMeta & { user?: string }

const withoutContent = (failed: ApiMeta): ApiMeta =>
  ({ ...failed, url: failed.url.split('?')[0]!, requestBody: undefined, response: undefined })

/**
 * Failed requests of the last week, for support. Secrets are masked. Many phones are shared, so the content of a
 * request and its reply are shown only to the user who sent it.
 */
export const apiLog = {
  record(failed: ApiMeta) {
    console.warn(`[API-LOG] ${failed.method} ${failed.url} → ${failed.statusCode} ${failed.msg}`)
    records
      .set(`${storedUnder}${failed.ts}/${++count}`, { ...failed, user: session.value?.info.userId } satisfies Kept, week)
      .catch(() => undefined)
  },

  /** Returns the entries, oldest first. */
  async getAll(): Promise<ApiMeta[]> {
    const kept = await records.list<Kept>(storedUnder)
    const me = session.value?.info.userId
    return kept.map(({ user, ...failed }) => user && user !== me ? withoutContent(failed) : failed)
  },

  clear: () => records.clear(storedUnder),
}
