import { t } from '@/texts'
import { failure } from '../errors'

export interface HttpReply {
  statusCode: number
  header: Record<string, string>
  data: unknown
}

/** The object that the back end puts around the content of every reply. */
interface ApiEnvelope<T = unknown> {
  /** 0 for success. */
  code: number
  ok: boolean
  msg: string
  data: T
}

/** Whether the back end itself has answered, not a proxy or the login page of a Wi-Fi: its replies have a boolean `ok`. */
export const isOwnReply = (body: unknown) => typeof (body as Partial<ApiEnvelope> | null | undefined)?.ok === 'boolean'

/**
 * The part of a reply that the caller gets. Default: the `data` of the envelope; 0: the whole `ApiEnvelope`; 2: the
 * HTTP reply with its status.
 */
export type ParseMode = undefined | 0 | 2

export function unwrap(reply: HttpReply, parse: ParseMode): unknown {
  const body = (reply.data ?? {}) as Partial<ApiEnvelope>
  if (reply.statusCode !== 200) throw failure(reasonIn(body) ?? t('request_module.unknownError'))
  const envelope = body.data === undefined ? body : { ...body, data: withoutEnvelope(body.data) }
  if (parse === 2) return { ...reply, data: envelope }
  if (parse === 0 && body.ok !== false) return envelope
  if (body.ok !== true) throw failure(reasonIn(body) ?? t('request_module.badReply'))
  return envelope.data
}

/** Some endpoints wrap their reply in a second envelope, which may lack some of the fields. */
function withoutEnvelope(data: unknown) {
  const isWrapped = typeof data === 'object' && data !== null && 'data' in data
    && Object.keys(data).every(name => ['code', 'ok', 'msg', 'data'].includes(name))
  return isWrapped ? data.data : data
}

/** Returns the reason of a refusal. Some endpoints put it into `data`. */
function reasonIn(body: object) {
  const { msg, message, error_description, error, data } = body as Record<string, unknown>
  const inner = Object(data) as Record<string, unknown>
  return [msg, message, error_description, error, inner.msg, inner.message]
    .find((text): text is string => typeof text === 'string' && text.trim() !== '')
}
