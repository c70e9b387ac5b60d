import { t } from '@/texts'
import { failure } from '../errors'

export interface HttpReply {
  statusCode: number
  header: Record<string, string>
  data: unknown
}

/** Every reply of the back end comes in one. */
export interface ApiEnvelope<T = unknown> {
  /** 0 for success */
  code: number
  ok: boolean
  msg: string
  data: T
}

/** What a caller gets: the envelope's content, with 0 the envelope, with 2 the HTTP reply, whatever the envelope says. */
export type ParseMode = undefined | 0 | 2

export function unwrap(reply: HttpReply, parse: ParseMode): unknown {
  const body = (reply.data ?? {}) as Partial<ApiEnvelope>
  if (reply.statusCode !== 200) throw failure(reasonIn(body) ?? t('request_module.unknownError'))
  if (parse === 2) return reply
  if (parse === 0 && body.ok !== false) return body
  if (body.ok !== true) throw failure(body.msg || t('request_module.badReply'))
  return contentOf(body.data)
}

/** Some endpoints wrap their reply once more in an envelope, or in what is left of one. */
function contentOf(data: unknown) {
  const isWrapped = typeof data === 'object' && data !== null && 'data' in data
    && Object.keys(data).every(name => ['code', 'ok', 'msg', 'data'].includes(name))
  return isWrapped ? data.data : data
}

/** The rows of a list: some endpoints send them bare, others under one of these names. */
export type Rows<Row> = Row[] | { records?: Row[] | null, list?: Row[] | null, data?: Row[] | null } | null

export const rowsOf = <Row>(reply: Rows<Row>): Row[] =>
  Array.isArray(reply) ? reply : reply?.records ?? reply?.list ?? reply?.data ?? []

/** What a record says under the first of several names that says anything. */
export const told = (record: Readonly<Record<string, unknown>>, ...names: string[]) =>
  names.map(name => String(record[name] ?? '').trim()).find(Boolean) ?? ''

function reasonIn(body: object) {
  const { msg, message, error_description, error } = body as Record<string, unknown>
  return [msg, message, error_description, error].find((text): text is string => typeof text === 'string' && text !== '')
}
