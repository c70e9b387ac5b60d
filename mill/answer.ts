import { readdirSync } from 'node:fs'
import { createRouter, FileAnswer, refuse, Refusal, type Call, type Endpoint, type SignedInCall } from './endpoints'
import { userOfToken } from './world/session/accounts'
import type { World } from './world'

interface Question {
  method: string
  /** Path of the request, without "/api/" and the query string. */
  path: string
  query?: URLSearchParams
  headers?: Record<string, string | undefined>
  body?: unknown
}

export interface Answer {
  status: number
  content: Envelope | FileAnswer
}

export interface Envelope {
  code: number
  ok: boolean
  msg: string
  data: unknown
}

const folder = new URL('./api/', import.meta.url)
const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.ts'))
const modules = await Promise.all(files.map(file => import(new URL(file, folder).href) as Promise<{ default: Endpoint[] }>))
export const allEndpoints = modules.flatMap(module => module.default)
const findEndpoint = createRouter(allEndpoints)

const createSuccess = (data: unknown): Answer => ({ status: 200, content: { code: 0, ok: true, msg: '', data: data ?? null } })
const createRefusal = (msg: string, status: number): Answer => ({ status, content: { code: 1, ok: false, msg, data: null } })

/**
 * Names of request fields that hold text typed by a user, in all endpoints. `evaluationContent` is excluded, since it
 * holds the list of items of a score sheet.
 */
const textFields = /^(title|info|content|description|errorText|keyword)$|(remark|desc|description|reason|(?<!evaluation)content|opinion)$/i

/**
 * Refuses requests with an object or a number in a text field. If it were stored, every search through these texts
 * would fail.
 */
function checkTexts(body: unknown) {
  if (typeof body !== 'object' || body === null || body instanceof Blob) return
  for (const [name, value] of Object.entries(body)) {
    if (textFields.test(name) && value != null && typeof value !== 'string') refuse('请求参数无效')
    checkTexts(value)
  }
}

export async function answer(world: World, { method, path, query = new URLSearchParams(), headers = {}, body }: Question): Promise<Answer> {
  const found = findEndpoint(method === 'HEAD' ? 'GET' : method, path)
  if (!found) {
    world.faults.push(`The mill doesn't know ${method} ${path}`)
    return createRefusal(`${method} ${path}: 接口不存在`, 404)
  }

  const call: Call = {
    world,
    params: found.params,
    query: Object.fromEntries(query),
    all: key => query.getAll(key),
    body: body ?? {},
    headers,
  }
  try {
    if (found.endpoint.needsUser) Object.assign(call, { user: userOfToken(world, headers.authorization) })
    checkTexts(body)
    const content = await found.endpoint.answer(call as SignedInCall)
    return content instanceof FileAnswer ? { status: 200, content } : createSuccess(content)
  } catch (error) {
    if (error instanceof Refusal) return createRefusal(error.message, error.status)
    world.faults.push(`${method} ${path} broke: ${error instanceof Error ? error.stack : error}`)
    return createRefusal('系统异常', 500)
  }
}
