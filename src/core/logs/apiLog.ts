import { records } from '@/platform'
import type { ApiMeta } from '../requests/call'

const storedUnder = 'api-log/'
const week = 7 * 86_400_000
let count = 0

/** The failed requests of the last week, for whoever has to find out why. They hold no secrets. */
export const apiLog = {
  record(failed: ApiMeta) {
    console.warn(`[API-LOG] ${failed.method} ${failed.url} → ${failed.statusCode} ${failed.msg}`)
    records.set(`${storedUnder}${failed.ts}/${++count}`, failed, week).catch(() => undefined)
  },

  /** Oldest first */
  getAll: () => records.list<ApiMeta>(storedUnder),

  clear: () => records.clear(storedUnder),
}
