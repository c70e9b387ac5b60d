import { isInShell } from './device'
import { partOfShell } from './shell'
import { storage } from './storage'
import { reloadApp } from './version'

/**
 * The reply to a numbered call of the phone shell, such as 430 for biometrics. In a browser, `browserSupport` answers
 * those calls that a browser can.
 */
interface Reply { ok: boolean, data?: unknown, msg?: string }
interface BackEnd { env?: string, apiBaseUrl?: string }
interface Answer { recognized: boolean, async: boolean, result?: Reply }
interface SupportModule {
  /** Returns the back end that the phone shell was built for. Some shells lack this function. */
  backEnd?(): BackEnd
  syscall0ByJs(call: { magic: number, args: unknown[], complete: (reply: Reply) => void }): Answer
}

declare global {
  interface Window { zelSupport?: SupportModule }
}

export async function syscall<T>(number: number, ...args: unknown[]): Promise<T> {
  const support = await partOfShell('zelSupport') ?? browserSupport
  let complete!: (reply: Reply) => void
  const later = new Promise<Reply>(resolve => { complete = resolve })

  const answer = support.syscall0ByJs({ magic: number, args, complete })
  if (!answer.recognized) throw new Error(`Unknown syscall ${number}`)
  if (answer.async) return dataOf<T>(await later)
  if (!answer.result) throw new Error(`Syscall ${number} returned no result`)
  return dataOf<T>(answer.result)
}

const toldUnder = 'zel-shell-back-end'

/**
 * Returns the back end that the phone shell was built for. The very first start waits for the shell, which may add
 * its functions late. Later starts use the stored answer. If the shell then names another back end, the app restarts.
 * A shell that stays silent changes nothing.
 */
export async function backEndOfShell(): Promise<BackEnd> {
  if (!isInShell) return {}
  const earlier = storage.get<BackEnd>(toldUnder)
  const answer = partOfShell('zelSupport').then(support => {
    const backEnd = (support ? support.backEnd?.() : earlier) ?? {}
    storage.set(toldUnder, backEnd)
    return backEnd
  })
  if (!earlier || window.zelSupport) return answer
  void answer.then(backEnd => { if (JSON.stringify(backEnd) !== JSON.stringify(earlier)) reloadApp() })
  return earlier
}

/** Like `syscall`, for dialogs of the phone. Cancelling returns undefined and is no error. */
export async function askPhone<T>(number: number, ...args: unknown[]): Promise<T | undefined> {
  try {
    return await syscall<T>(number, ...args)
  } catch (error) {
    if (/cancel/i.test((error as Error).message)) return undefined
    throw error
  }
}

function dataOf<T>(reply: Reply) {
  if (!reply.ok) throw new Error(reply.msg)
  return reply.data as T
}

const browserCalls: Record<number, (...args: never[]) => unknown> = {
  430: () => false, // Biometrics aren't available in a browser.
  588: (document: string) => { open(document, '_blank', 'noopener') },
  900: () => location.reload(),
}

const browserSupport: SupportModule = {
  syscall0ByJs({ magic, args }) {
    const call = browserCalls[magic]
    if (!call) return { recognized: false, async: false }
    return { recognized: true, async: false, result: { ok: true, data: call(...args as never[]) } }
  },
}
