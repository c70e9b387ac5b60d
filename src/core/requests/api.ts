import { isShiftPlaceholder } from '../formats/shifts'
import { failure, type Failure } from '../errors'
import { onSessionEnd, session, sessionEnded } from '../session/current'
import { renewTicket } from '../session/tickets'
import { askAnew, askOnce } from './askOnce'
import { call, type Call } from './call'
import { onceInFront, returnedLately } from './front'
import type { Reader } from './readers'

interface ApiRequestOptions extends Call {
  /** Also runs while the app is in the background. Other reads wait. */
  allowBackground?: boolean
}

type Question = Omit<ApiRequestOptions, 'method' | 'data'>
type Write = Omit<ApiRequestOptions, 'method'>

export const apiGet = <T>(request: string | Question, read?: Reader<T>) =>
  apiRequest<T>(typeof request === 'string' ? { url: request } : request, read)
export const apiPost = <T = unknown>(request: Write, read?: Reader<T>) => apiRequest<T>({ ...request, method: 'POST' }, read)
export const apiPut = <T = unknown>(request: Write) => apiRequest<T>({ ...request, method: 'PUT' })
export const apiDelete = <T = unknown>(request: Write) => apiRequest<T>({ ...request, method: 'DELETE' })

/** Uploads a file with fields that describe it. */
export function apiUpload<T>({ url, file, fields = {} }: { url: string, file: File, fields?: Record<string, string> }) {
  const data = new FormData()
  for (const [name, value] of Object.entries(fields)) data.append(name, value)
  data.append('file', file)
  return apiPost<T>({ url, data })
}

export async function apiRequest<T>(options: ApiRequestOptions, read?: Reader<T>): Promise<T> {
  const content = await request<T>(options)
  return read ? read(content) : content
}

async function request<T>(options: ApiRequestOptions): Promise<T> {
  const isRead = (options.method ?? 'GET') === 'GET'
  const placeholder = shiftPlaceholderIn(options)
  if (placeholder && isRead) return undefined as T
  if (placeholder) throw failure(placeholder)

  const ended = sessionEnded()
  if (isRead) return askOnce(questionOf(options), () => read<T>(options, ended))
  askAnew()
  return signedIn<T>(options, ended).finally(askAnew)
}

/** Identifies a request for sharing its reply. The order of the parameters doesn't count. */
const questionOf = ({ params = {}, ...options }: ApiRequestOptions) =>
  JSON.stringify([options, Object.entries(params).filter(([, value]) => value !== undefined).sort()])

onSessionEnd(askAnew)

/** Finds a placeholder in place of a shift. The back end knows none, so such a request isn't sent. */
function shiftPlaceholderIn({ params, data }: Call) {
  const values = Object.entries({ ...params, ...data as object })
  return values.find(([name, value]) => /shift|time|date/i.test(name) && isShiftPlaceholder(value))?.[1] as string | undefined
}

async function read<T>(options: ApiRequestOptions, ended: AbortSignal): Promise<T> {
  if (!options.allowBackground) await onceInFront()
  try {
    return await signedIn<T>(options, ended)
  } catch (error) {
    // Phones cut the connections of an app in the background.
    if (!(error as Failure).$isNetworkUnavailable || !returnedLately()) throw error
    await onceInFront({ settled: true })
    return signedIn<T>(options, ended)
  }
}

async function signedIn<T>(options: ApiRequestOptions, ended: AbortSignal): Promise<T> {
  const ticket = session.value?.ticket
  try {
    return await call<T>(asUser(options), ended)
  } catch (error) {
    const { statusCode = 0 } = (error as Failure).$apiMeta ?? {}
    if (!ticket || ![401, 424].includes(statusCode)) throw error
    if (ticket === session.value?.ticket) await renewTicket()
    return call<T>(asUser(options), ended)
  }
}

/** Fills the user's job type into paths such as "worktable/{jobType}/break/stat". */
function asUser(options: ApiRequestOptions): Call {
  if (!session.value) return options
  const { ticket, info } = session.value
  return {
    ...options,
    url: options.url.replace('{jobType}', encodeURIComponent(info.jobType)),
    header: { Authorization: `Bearer ${ticket.accessToken}`, 'Tenant-Id': info.tenantId, ...options.header },
  }
}
