/*
 * Passes requests straight to `answer`, with no HTTP in between, and unwraps what comes back:
 * callers get the data itself, and a refusal becomes a thrown error. The person is looked up once,
 * and the returned methods share one `send`.
 */
import { answer } from './answer'
import { FileAnswer } from './endpoints'
import { issueTokens } from './world/session/tokens'
import { personBy } from './world/people/people'
import type { World } from './world'

type Values = Record<string, string | number>

/** Returns functions that send requests as a signed-in user, without a browser. Tests check the responses with them. */
export function phoneOf(world: World, username: string) {
  const person = personBy(world, 'username', username)
  if (!person) throw new Error(`Nobody signs in as ${username}`)
  const send = async (method: string, path: string, query: Values = {}, body?: unknown) => {
    // A token is issued for each request, so a phone never keeps one that could run out while a
    // test moves the clock.
    const authorization = `Bearer ${issueTokens(world, person).access_token}`
    const texts = Object.entries(query).map(([key, value]) => [key, String(value)])
    const { content } = await answer(world, { method, path, query: new URLSearchParams(texts), headers: { authorization }, body })
    // A file has no envelope to unwrap, so it must leave before `ok` is read.
    if (content instanceof FileAnswer) return content
    if (!content.ok) throw new Error(content.msg)
    return content.data
  }
  return {
    person,
    get: <T = any>(path: string, query?: Values) => send('GET', path, query) as Promise<T>, // eslint-disable-line @typescript-eslint/no-explicit-any
    put: <T = any>(path: string, body?: unknown, query?: Values) => send('PUT', path, query, body) as Promise<T>, // eslint-disable-line @typescript-eslint/no-explicit-any
    delete: (path: string) => send('DELETE', path),
    post: <T = any>(path: string, body?: unknown, query?: Values) => send('POST', path, query, body) as Promise<T>, // eslint-disable-line @typescript-eslint/no-explicit-any
  }
}
