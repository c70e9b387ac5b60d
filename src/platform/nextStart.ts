import { storage } from './storage'

/**
 * What the next start of the app needs first. index.html reads it while the scripts are still loading, and asks for the
 * scripts of the home's first card, the user and the shifts (scripts/first-page.ts).
 */
interface NextStart {
  /** Scheme and host of the back end; empty when it is the host that serves the app. */
  backEnd?: string
  /** The component that draws the first card of the home. */
  firstCard?: string
}

const storedUnder = 'zel-next-start'

export function prepareNextStart(known: NextStart) {
  const before = storage.get<NextStart>(storedUnder)
  const next = { ...before, ...known }
  if (JSON.stringify(next) !== JSON.stringify(before)) storage.set(storedUnder, next)
}

declare global {
  /** Replies that index.html has asked for, by the `Authorization` header and the address of their request. */
  interface Window { earlyReplies?: Record<string, Promise<Response>> }
}

/** Milliseconds after the start. An older reply could be outdated. */
const usableFor = 20_000

/** Returns the reply that index.html has asked for, once; undefined for any other request. */
export function takeEarlyReply(address: string, { method = 'GET', headers, signal }: RequestInit) {
  const key = `${new Headers(headers).get('authorization')} ${address}`
  const reply = method === 'GET' ? window.earlyReplies?.[key] : undefined
  if (!reply) return undefined
  delete window.earlyReplies![key]
  if (performance.now() > usableFor) return undefined
  const stopped = new Promise<never>((_, reject) => {
    signal?.addEventListener('abort', () => reject(new DOMException('The request was stopped', 'AbortError')))
  })
  return Promise.race([reply.then(withoutTime), stopped])
}

/** The time of a reply sets the clock, for which this one has waited too long. */
function withoutTime({ body, status, headers }: Response) {
  const others = new Headers(headers)
  others.delete('date')
  return new Response(body, { status, headers: others })
}
