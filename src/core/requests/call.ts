import { now, online, send } from '@/platform'
import { t } from '@/texts'
import { failure, type Failure } from '../errors'
import { apiLog } from '../logs/apiLog'
import { maskBody, maskSecrets } from '../logs/maskSecrets'
import { apiBaseUrl } from '../settings'
import { withQuery, type Params } from './address'
import { unwrap, type HttpReply, type ParseMode } from './unwrap'

export interface Call {
  /** Below "/api/". */
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  params?: Params
  /** Sent as JSON, a form as a form. */
  data?: unknown
  header?: Readonly<Record<string, string>>
  parse?: ParseMode
}

/** A failed request as logs show it, without secrets. */
export interface ApiMeta {
  ts: number
  url: string
  method: string
  /** 0 without a reply */
  statusCode: number
  msg: string
  durationMs: number
  headers: unknown
  requestBody: unknown
  response: unknown
  error: unknown
}

const timeLimit = 30_000
const timeLimitOfForms = 300_000

/** One request over the wire. `ended` tells when nobody waits for its reply any more. */
export async function call<T>(request: Call, ended?: AbortSignal): Promise<T> {
  const { url, method = 'GET', params, data, header, parse } = request
  const address = `${apiBaseUrl}/api/${withQuery(url, params)}`
  const sent = performance.now()
  let reply: HttpReply | undefined
  try {
    reply = await exchange(address, { method, ...written(data, header) }, ended)
    return unwrap(reply, parse) as T
  } catch (error) {
    const told = error as Failure
    told.$apiMeta = {
      ts: now().getTime(),
      url: maskSecrets(address),
      method,
      statusCode: reply?.statusCode ?? 0,
      msg: told.message,
      durationMs: Math.round(performance.now() - sent),
      headers: maskSecrets(header),
      requestBody: maskBody(data),
      response: maskSecrets(reply?.data),
      error: told.rawMessage,
    }
    if (online.value && !told.$isSessionInvalidated) apiLog.record(told.$apiMeta)
    throw told
  }
}

const isForm = (data: unknown) => data instanceof FormData || data instanceof URLSearchParams

function written(data: unknown, headers: Call['header']): RequestInit {
  if (data === undefined || isForm(data)) return { body: data as BodyInit, headers }
  return { body: JSON.stringify(data), headers: { 'Content-Type': 'application/json', ...headers } }
}

async function exchange(address: string, options: RequestInit, ended?: AbortSignal): Promise<HttpReply> {
  if (ended?.aborted) throw signedOut()
  if (!online.value) throw networkFailure('offline')

  const stopper = new AbortController()
  const stop = () => stopper.abort()
  const timer = setTimeout(stop, isForm(options.body) ? timeLimitOfForms : timeLimit)
  ended?.addEventListener('abort', stop)
  try {
    const response = await send(address, { ...options, signal: stopper.signal })
    const text = await response.text()
    return { statusCode: response.status, header: Object.fromEntries(response.headers), data: parsed(text) }
  } catch (error) {
    if (ended?.aborted) throw signedOut()
    throw networkFailure(stopper.signal.aborted ? 'timeout' : String(error))
  } finally {
    clearTimeout(timer)
    ended?.removeEventListener('abort', stop)
  }
}

const signedOut = () => failure(t('request_module.sessionEnded'), { $isSessionInvalidated: true })

const networkFailure = (rawMessage: string) =>
  failure(t('request_module.offline'), { $isNetworkUnavailable: true, rawMessage })

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
