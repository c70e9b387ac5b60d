import { createHash } from 'node:crypto'
import { createServer, type IncomingHttpHeaders, type IncomingMessage, type OutgoingHttpHeaders, type ServerResponse } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'
import { answer, type Answer } from './answer'
import { FileAnswer } from './endpoints'
import type { World } from './world'

/** Answers requests outside of `/api/` with the files of the app. */
export type AppServer = (request: IncomingMessage, response: ServerResponse) => void

export const createMillServer = (world: World, app: AppServer) => createServer((request, response) => {
  if (!request.url!.startsWith('/api/')) return app(request, response)
  serveApi(world, request, response).catch((error: unknown) => {
    // If a phone disconnects while it sends a request, that isn't a fault of the simulated back end.
    if (request.complete) world.faults.push(`${request.method} ${request.url} can't be read: ${error}`)
    response.destroy()
  })
})

/**
 * The headers of every response. `date` tells the app the time of the simulated mills. The others let web pages from
 * any origin read the response.
 */
const headersFor = (world: World) => ({
  date: world.now().toUTCString(),
  'access-control-allow-origin': '*',
  'access-control-allow-headers': '*, authorization',
  'access-control-allow-methods': '*',
  'access-control-expose-headers': '*',
})

async function serveApi(world: World, request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url!, 'http://mill')
  const path = url.pathname.slice('/api/'.length)
  if (request.method === 'OPTIONS') return void response.writeHead(204, headersFor(world)).end()

  const body = await readBody(request)
  const trouble = world.switches.for(path)
  if (trouble.delay) await wait(trouble.delay)
  if (trouble.drop) return void request.socket.destroy()

  const { status, content }: Answer = trouble.fail !== undefined
    ? { status: trouble.status!, content: { code: 1, ok: false, msg: trouble.fail, data: null } }
    : await answer(world, {
      method: request.method!,
      path,
      query: url.searchParams,
      headers: request.headers as Record<string, string | undefined>,
      body,
    })
  // A phone that reads the new time before its own clock has moved would take its clock for wrong.
  await world.clock.settled
  if (content instanceof FileAnswer) return sendFile(content, headersFor(world), request.headers, response)
  if (trouble.change && content.ok) {
    // The reply may hold records of the world, which a change mustn't touch.
    const reply: unknown = JSON.parse(JSON.stringify(content.data))
    content.data = trouble.change(reply, path + decodeURIComponent(url.search))
  }
  if (trouble.fields && content.ok) content.data = JSON.parse(JSON.stringify(content.data, [...trouble.fields]))
  response.writeHead(status, { ...headersFor(world), 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' })
  // To lose a response, the connection is cut after the first byte. Browsers would repeat a request whose response
  // never began.
  if (trouble.lose) return void response.write(' ', () => request.socket.destroy())
  response.end(JSON.stringify(content))
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const bytes = Buffer.concat(chunks)
  const type = request.headers['content-type'] ?? ''
  if (!bytes.length) return undefined
  if (type.includes('json')) return JSON.parse(bytes.toString())
  if (type.includes('form')) return Object.fromEntries(await new Response(bytes, { headers: { 'content-type': type } }).formData())
  return bytes.toString()
}

const tags = new WeakMap<Uint8Array, string>()

/** The ETag of a file. With it, the app can resume a download or keep using a cached file. */
function tagOf(bytes: Uint8Array) {
  const tag = tags.get(bytes) ?? `"${createHash('sha1').update(bytes).digest('base64url')}"`
  tags.set(bytes, tag)
  return tag
}

/** Sends a file, or only the requested range of it, since video players load films piece by piece. */
function sendFile(
  { bytes, type, name, allowed }: FileAnswer,
  general: OutgoingHttpHeaders,
  requestHeaders: IncomingHttpHeaders,
  response: ServerResponse,
) {
  const etag = tagOf(bytes)
  const kept = { ...general, etag, 'cache-control': 'private, max-age=86400' }
  if (requestHeaders['if-none-match'] === etag) return void response.writeHead(304, kept).end()

  const range = (requestHeaders['if-range'] ?? etag) === etag ? requestHeaders.range : undefined
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? []
  const first = from ? Number(from) : to ? Math.max(bytes.length - Number(to), 0) : 0
  const last = from && to ? Math.min(Number(to), bytes.length - 1) : bytes.length - 1
  const whole = from === undefined
  if (!whole && first > last) return void response.writeHead(416, { ...general, 'content-range': `bytes */${bytes.length}` }).end()

  response.writeHead(whole ? 200 : 206, {
    ...kept,
    ...(!whole && { 'content-range': `bytes ${first}-${last}/${bytes.length}` }),
    'accept-ranges': 'bytes',
    'content-disposition': `inline; filename*=UTF-8''${encodeURIComponent(name)}`,
    'content-length': last - first + 1,
    'content-type': type,
    'x-content-type-options': 'nosniff',
    // Files have the same origin as the app. The sandbox keeps scripts in a file from acting as the app. PDF files
    // get no sandbox, since browsers wouldn't show them.
    ...(type !== 'application/pdf' && { 'content-security-policy': `sandbox ${allowed}`.trim() }),
  })
  response.end(bytes.subarray(first, last + 1))
}
