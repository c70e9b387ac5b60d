import type { ApiMeta } from '../requests/call'

export const apiLog = {
  record(failed: ApiMeta) {
    console.warn(`[API-LOG] ${failed.method} ${failed.url} → ${failed.statusCode} ${failed.msg}`)
  },
}
