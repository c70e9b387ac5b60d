import { refuse } from './refusal'
import type { World } from './world'
import type { Person } from './world/people/people'

export { refuse, Refusal } from './refusal'

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

/** The names of the parameters in a path: "taskId" for "tasks/{taskId}/files". */
type ParameterOf<Path> = Path extends `${string}{${infer Name}}${infer Rest}` ? Name | ParameterOf<Rest> : never

export interface Call<Path = string> {
  world: World
  /** Parameters of the path, decoded. */
  params: Record<ParameterOf<Path>, string>
  /** Parameters of the query string. If a name appears several times, its last value counts. */
  query: Record<string, string | undefined>
  /** Returns all values of a query parameter that appears several times. */
  all(key: string): string[]
  /** The parsed JSON body, or the fields and files of a form. An empty object if the request has no body. */
  body: any // eslint-disable-line @typescript-eslint/no-explicit-any -- each endpoint says what it expects
  headers: Record<string, string | undefined>
}

export interface SignedInCall<Path = string> extends Call<Path> {
  user: Person
}

type Handler<Path> = (call: SignedInCall<Path>) => unknown
interface OpenHandler { open: (call: Call) => unknown }

export interface Endpoint {
  method: string
  path: string
  needsUser: boolean
  answer: (call: SignedInCall) => unknown
}

/** Declares an endpoint that needs no login. */
export const open = (answer: (call: Call) => unknown): OpenHandler => ({ open: answer })

/** Declares endpoints. Each key is a method and a path, such as "GET admin/user/{id}", and its function returns the response. */
export function endpoints<Route extends `${Method} ${string}`>(
  handlers: { [R in Route]: Handler<R> | OpenHandler },
): Endpoint[] {
  return Object.entries<Handler<string> | OpenHandler>(handlers).map(([route, handler]) => {
    const [method, path] = route.split(' ') as [string, string]
    const needsUser = typeof handler === 'function'
    return { method, path, needsUser, answer: needsUser ? handler : handler.open }
  })
}

/** Returns `sent` if it is one of the offered values. Otherwise refuses the request. */
export const chosen = <Value>(sent: unknown, ...offered: Value[]): Value =>
  offered.find(value => value === sent) ?? refuse('请求参数无效')

/** A response that consists of a file instead of JSON. */
export class FileAnswer {
  constructor(
    readonly bytes: Uint8Array,
    readonly type: string,
    readonly name: string,
    /** Permissions that browsers give to scripts in the file, such as "allow-scripts". */ readonly allowed = '',
  ) {}
}

/**
 * Returns a function that finds the endpoint for a path. If several endpoints match, fixed words in the path win over
 * parameters, from left to right.
 */
export function createRouter(all: Endpoint[]) {
  const table = all.map(endpoint => {
    const segments = `${endpoint.method}/${endpoint.path}`.split('/')
    return { endpoint, segments, openness: segments.map(segment => (isParameter(segment) ? 1 : 0)).join('') }
  }).sort((a, b) => a.openness.localeCompare(b.openness))

  const shapes = table.map(({ segments }) => segments.map(segment => (isParameter(segment) ? '{}' : segment)).join('/'))
  const twice = shapes.find((shape, place) => shapes.indexOf(shape) !== place)
  if (twice) throw new Error(`Two endpoints answer ${twice}`)

  return (method: string, path: string) => {
    const requested = `${method}/${path}`.split('/')
    const found = table.find(({ segments }) => segments.length === requested.length
      && segments.every((segment, place) => isParameter(segment) || segment === requested[place]))
    if (!found) return undefined
    const params = Object.fromEntries(found.segments.flatMap((segment, place) =>
      isParameter(segment) ? [[segment.slice(1, -1), decodeURIComponent(requested[place]!)]] : []))
    return { endpoint: found.endpoint, params }
  }
}

const isParameter = (segment: string) => segment.startsWith('{')
