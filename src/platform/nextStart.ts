import { storedForStart } from './earlyStart'
import { storage } from './storage'

/**
 * Data that the next start of the app needs first. index.html reads it while the scripts load, and requests the
 * scripts of the first home card, the user and the shifts (scripts/first-page.ts).
 */
interface NextStart {
  /** Scheme and host of the back end. Empty if the back end serves the app's own files, too. */
  backEnd?: string
  /** The name of the component that shows the first home card. */
  firstCard?: string
}

const storedUnder = storedForStart.next

export function prepareNextStart(known: NextStart) {
  const before = storage.get<NextStart>(storedUnder)
  const next = { ...before, ...known }
  if (JSON.stringify(next) !== JSON.stringify(before)) storage.set(storedUnder, next)
}

/**
 * The back end of the last start, to which the stored session belongs. Undefined on a new phone. Older versions stored
 * it with the "/" at its end.
 */
export const lastBackEnd = () => storage.get<NextStart>(storedUnder)?.backEnd?.replace(/\/$/, '')

declare global {
  /** Replies that index.html has requested, by `Authorization` header and address. */
  interface Window { earlyReplies?: Record<string, Promise<Response>> }
}

/** Milliseconds after the start of the app for which an early reply is current. */
const usableFor = 20_000

/** Returns the reply to a request that index.html has sent already, else undefined. Each reply is returned only once. */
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

/** Removes the `Date` header: the reply has waited too long to set the clock. */
function withoutTime({ body, status, headers }: Response) {
  const others = new Headers(headers)
  others.delete('date')
  return new Response(body, { status, headers: others })
}
