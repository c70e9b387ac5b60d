import { t } from '@/texts'
import { isShiftPlaceholder } from '../formats/shifts'
import { failure, type Failure } from '../errors'
import { onSessionEnd, session, sessionEnded } from '../session/current'
import { endRefusedSession, isExpired, isTicketRefused, renewTicket } from '../session/tickets'
import { lacksId } from './address'
import { askAnew, askOnce } from './askOnce'
import { call, isWrite, type Call } from './call'
import { onceInFront, returnedLately } from './front'
import type { Reader } from './readers'
import { readOrReport } from './readOrReport'

interface ApiRequestOptions extends Call {
  /**
   * Whether a request that only reads data is also sent while the app is in the background. Default: false. The request
   * then waits until the user returns.
   */
  allowBackground?: boolean
}

type Question = Omit<ApiRequestOptions, 'method' | 'data'>
type Write = Omit<ApiRequestOptions, 'method'>

/**
 * Sends a request. `read` checks the reply and gives it a type. Without `read` the reply is unknown, which is enough
 * if the request only needs to succeed.
 */
interface Send<Request> {
  <T>(request: Request, read: Reader<T>): Promise<T>
  (request: Request): Promise<unknown>
}

const asIs: Reader<unknown> = sent => sent

export const apiGet: Send<string | Question> = (request: string | Question, read = asIs) =>
  apiRequest(typeof request === 'string' ? { url: request } : request, read)
export const apiPost: Send<Write> = (request: Write, read = asIs) => apiRequest({ ...request, method: 'POST' }, read)
export const apiPut = (request: Write) => apiRequest({ ...request, method: 'PUT' }, asIs)
export const apiDelete = (request: Write) => apiRequest({ ...request, method: 'DELETE' }, asIs)

/** Uploads a file with fields that describe it. */
export function apiUpload<T>({ url, file, fields = {} }: { url: string, file: File, fields?: Record<string, string> }, read: Reader<T>) {
  const data = new FormData()
  for (const [name, value] of Object.entries(fields)) data.append(name, value)
  data.append('file', file)
  return apiPost({ url, data }, read)
}

export const apiRequest = async <T>(options: ApiRequestOptions, read: Reader<T>) =>
  readOrReport(read, await request(options), options.url)

async function request(options: ApiRequestOptions): Promise<unknown> {
  const isRead = !isWrite(options)
  const placeholder = shiftPlaceholderIn(options)
  if (placeholder && isRead) return undefined
  if (placeholder) throw failure(placeholder)
  if (!isRead && lacksId(asUser(options))) throw failure(t('request_module.incomplete'))

  const ended = sessionEnded()
  if (isRead) return askOnce(questionOf(options), () => read(options, ended))
  askAnew()
  return signedIn(options, ended).finally(askAnew)
}

/** A text that is equal for equal requests, which can share a reply. The order of the parameters doesn't matter. */
const questionOf = ({ params = {}, ...options }: ApiRequestOptions) =>
  JSON.stringify([options, Object.entries(params).filter(([, value]) => value !== undefined).sort()])

onSessionEnd(askAnew)

/**
 * Finds a parameter that holds a text such as "加载失败" (loading failed) instead of a shift. The back end can't answer
 * such a request, so it isn't sent.
 */
function shiftPlaceholderIn({ params, data }: Call) {
  const values = Object.entries({ ...params, ...data as object })
  return values.find(([name, value]) => /shift|time|date/i.test(name) && isShiftPlaceholder(value))?.[1] as string | undefined
}

async function read(options: ApiRequestOptions, ended: AbortSignal): Promise<unknown> {
  if (!options.allowBackground) await onceInFront()
  try {
    return await signedIn(options, ended)
  } catch (error) {
    // Phones cut the connections of an app in the background, so a request that failed for this reason is sent
    // again.
    if (!(error as Failure).$isNetworkUnavailable || !returnedLately()) throw error
    await onceInFront({ settled: true })
    return signedIn(options, ended)
  }
}

/** The phone may sleep during a renewal, for longer than the new token is valid. One more renewal helps then. */
const mostRenewals = 2

/** Sends a request with the user's token. Renews a token that has expired, or that the back end refuses. */
async function signedIn(options: ApiRequestOptions, ended: AbortSignal, renewals = 0): Promise<unknown> {
  const ticket = session.value?.ticket
  const canRenew = !!ticket?.refreshToken && renewals < mostRenewals
  const sendWithNewToken = async () => {
    if (ticket === session.value?.ticket) await renewTicket() // Otherwise another request has renewed it.
    return signedIn(options, ended, renewals + 1)
  }
  if (canRenew && isExpired(ticket)) return sendWithNewToken()
  try {
    return await call(asUser(options), ended)
  } catch (error) {
    if (!ticket) throw error
    const status = (error as Failure).$apiMeta?.statusCode
    const isRefused = status === 424 || (status === 401 && await isTicketRefused(ticket, ended))
    if (!isRefused) throw error
    if (!canRenew && ticket === session.value?.ticket) throw endRefusedSession(ticket, error as Failure)
    return sendWithNewToken()
  }
}

/** Adds the user's token, and fills the user's job type into paths such as "worktable/{jobType}/break/stat". */
function asUser(options: ApiRequestOptions): Call {
  if (!session.value) return options
  const { ticket, info } = session.value
  return {
    ...options,
    url: options.url.replace('{jobType}', encodeURIComponent(info.jobType)),
    header: {
      Authorization: `Bearer ${ticket.accessToken}`,
      ...info.tenantId && { 'Tenant-Id': info.tenantId },
      ...options.header,
    },
  }
}
