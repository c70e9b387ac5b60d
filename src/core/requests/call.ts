import { awaitTime, noteAnswer, now, online, send } from '@/platform'
import { t } from '@/texts'
import { failure, type Failure } from '../errors'
import { apiLog } from '../logs/apiLog'
import { maskBody, maskSecrets } from '../logs/maskSecrets'
import { apiBaseUrl } from '../settings'
import { withQuery, type Params } from './address'
import { isOwnReply, unwrap, type HttpReply, type ParseMode } from './unwrap'

export interface Call {
  /** The path below "/api/". */
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  params?: Params
  /** The body. Sent as JSON, unless it is form data. */
  data?: unknown
  header?: Readonly<Record<string, string>>
  parse?: ParseMode
  /** Whether the request changes data. Default: true, except for GET requests. */
  changesData?: boolean
}

/** A failed request as the logs keep it, without secrets. */
export interface ApiMeta {
  ts: number
  url: string
  method: string
  /** The HTTP status; 0 without a reply. */
  statusCode: number
  msg: string
  /** `network`: nothing answered. `http`: the server refused by its status. `business`: the back end refused in its reply. */
  type: 'network' | 'http' | 'business'
  durationMs: number
  headers: unknown
  responseHeaders: unknown
  requestBody: unknown
  response: unknown
  error: unknown
}

/** Time-outs in milliseconds. Writes wait longer: a late answer still counts, and giving up doesn't undo a change. */
const timeLimits = { read: 30_000, write: 120_000, files: 300_000 }

/** `ended` aborts the request when the user signs out. */
export async function call<T>(request: Call, ended?: AbortSignal): Promise<T> {
  const { url, method = 'GET', params, data, header, parse } = request
  const address = `${apiBaseUrl}/api/${withQuery(url, params)}`
  const sent = performance.now()
  let reply: HttpReply | undefined
  try {
    reply = await exchange(address, { method, ...written(data, header) }, limitOf(request), ended)
    return unwrap(reply, parse) as T
  } catch (error) {
    const told = error as Failure
    if (isWrite(request) && isUnanswered(told, reply)) told.$mayHaveArrived = true
    told.$apiMeta = {
      ts: now().getTime(),
      url: maskSecrets(address),
      method,
      statusCode: reply?.statusCode ?? 0,
      msg: told.message,
      type: !reply ? 'network' : reply.statusCode === 200 ? 'business' : 'http',
      durationMs: Math.round(performance.now() - sent),
      headers: maskSecrets(header),
      responseHeaders: maskSecrets(reply?.header),
      requestBody: maskBody(data),
      response: maskSecrets(reply?.data),
      error: told.rawMessage,
    }
    if (online.value && !told.$isSessionInvalidated) apiLog.record(told.$apiMeta)
    throw told
  }
}

const isForm = (data: unknown) => data instanceof FormData || data instanceof URLSearchParams

export const isWrite = ({ method = 'GET', changesData = method !== 'GET' }: Call) => changesData

/** Whether no response of the back end itself has come. A status from 400 to 499 counts as a refusal. */
function isUnanswered({ rawMessage }: Failure, reply?: HttpReply) {
  if (!reply) return rawMessage !== notSent
  return !isOwnReply(reply.data) && (reply.statusCode < 400 || reply.statusCode >= 500)
}

/** The message of a request that never left the phone. */
const notSent = 'offline'

function written(data: unknown, headers: Call['header']): RequestInit {
  if (isForm(data)) return { body: data as BodyInit, headers }
  return { body: JSON.stringify(data), headers: { 'Content-Type': 'application/json', ...headers } }
}

function limitOf(request: Call) {
  if (request.data instanceof FormData) return timeLimits.files
  return isWrite(request) ? timeLimits.write : timeLimits.read
}

async function exchange(address: string, options: RequestInit, timeLimit: number, ended?: AbortSignal): Promise<HttpReply> {
  if (ended?.aborted) throw signedOut(notSent)
  if (!online.value) throw networkFailure(notSent)

  const stopper = new AbortController()
  const stop = () => stopper.abort()
  const timer = setTimeout(stop, timeLimit)
  ended?.addEventListener('abort', stop)
  try {
    const learnTime = awaitTime()
    const response = await send(address, { ...options, signal: stopper.signal })
    learnTime(response.headers)
    const text = await response.text()
    noteAnswer(true)
    return { statusCode: response.status, header: Object.fromEntries(response.headers), data: parsed(text) }
  } catch (error) {
    if (ended?.aborted) throw signedOut()
    noteAnswer(false)
    throw networkFailure(stopper.signal.aborted ? 'timeout' : String(error))
  } finally {
    clearTimeout(timer)
    ended?.removeEventListener('abort', stop)
  }
}

const signedOut = (rawMessage?: string) => failure(t('request_module.sessionEnded'), { $isSessionInvalidated: true, rawMessage })

const networkFailure = (rawMessage: string) =>
  failure(t('request_module.offline'), { $isNetworkUnavailable: true, rawMessage })

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
