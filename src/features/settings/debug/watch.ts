/*
 * Records console messages, requests and page changes as log entries. A console message is
 * complete at once, so it is added and stored directly. A request or page change is added as
 * pending first and replaced when its result is known. The replacement finds the pending entry by
 * identity, so the very object given to addEvent must be given to replaceEvent too.
 */
import { watch } from 'vue'
import { maskBody, maskSecrets, onSessionEnd, openPages, sessionEnded, type OpenPage } from '@/core'
import { followConsole, now, watchSending } from '@/platform'
import type { LogEntry } from '../logs/entry'
import { addEvent, forgetEvents, isPanelOpen, replaceEvent, storeEvent } from './collected'
import { shapeOf } from './shape'

const longest = 20_000

/**
 * Logs the events of the app for the debug panel. They are deleted when the user signs out, since phones are shared.
 */
export function watchApp() {
  onSessionEnd(forgetEvents)
  watchConsole()
  watchRequests()
  watchPages()
}

const tones = { log: 'quiet', info: 'quiet', warn: 'waiting', error: 'alarm' } as const

function watchConsole() {
  followConsole((level, values) => {
    // The values [loom], stuck and 3 give the title "[loom] stuck" and the details 3. The title
    // has to be built before the details are joined, because shift() takes its second part out of
    // them.
    const [title = '', ...details] = values.map(asText)
    const entry: LogEntry = {
      ts: now().getTime(),
      marks: [level.toUpperCase()],
      title: title.startsWith('[') && details.length ? `${title} ${details.shift()}` : title,
      tone: tones[level],
      details: details.length ? { 详情: details.join('\n') } : undefined,
    }
    addEvent('log', entry)
    storeEvent('log', entry)
  })
}

function asText(value: unknown) {
  // JSON usually turns an Error into {}, which would lose its message and stack.
  if (value instanceof Error) return value.stack ?? String(value)
  try {
    return typeof value === 'string' ? value : JSON.stringify(value)
  } catch {
    return String(value) // Objects that contain themselves, such as components, can't be written as JSON.
  }
}

/** The content of a request or reply. While the panel is closed, only its shape is logged: it can hold private data. */
const loggedBody = (body: unknown) => isPanelOpen.value ? maskBody(body) : shapeOf(body)

function watchRequests() {
  watchSending(send => async (address, options) => {
    const began = performance.now()
    // Taken before sending, so that a reply that comes after the end of the session is neither
    // logged nor stored.
    const ended = sessionEnded()
    // Whether the panel is open is checked here for the request and again when the text of the
    // reply has arrived, so one entry can hold a masked body and a mere shape.
    const request = { 请求头: maskSecrets(options.headers), 请求体: loggedBody(options.body) }
    const begun: LogEntry = { ts: now().getTime(), marks: [options.method ?? 'GET', '进行中'], title: maskSecrets(address), details: request }
    addEvent('request', begun)

    const end = (mark: string | number, tone: LogEntry['tone'], reply: object) => {
      if (ended.aborted) return
      replaceEvent('request', begun, {
        ...begun,
        tone,
        marks: [begun.marks[0]!, mark, `${Math.round(performance.now() - began)}ms`],
        details: { ...request, ...reply },
      })
    }
    try {
      const reply = await send(address, options)
      // A body can be read only once, so the log reads a clone and leaves the reply itself to the
      // caller. Nothing waits for the text here, so logging doesn't hold up the caller.
      void reply
        .clone()
        .text()
        .then(
          text => end(reply.status, reply.ok ? 'done' : 'alarm', { 响应: String(loggedBody(text)).slice(0, longest) }),
          () => undefined,
        )
      return reply
    } catch (error) {
      end('失败', 'alarm', { 错误: String(error) })
      // The caller must still see the failure, as if nothing had been logged.
      throw error
    }
  })
}

function watchPages() {
  // The immediate call logs the page that is open at the start, with `before` undefined. Without
  // the sync flush, several changes in a row could arrive as one.
  watch(openPages, (pages, before) => {
    const page = pages.at(-1)!
    if (page === before?.at(-1)) return
    const begun: LogEntry = {
      ts: now().getTime(),
      marks: [describeNavigation(pages, before), '进行中'],
      title: `/${page.page.path}`,
      details: Object.keys(page.query).length ? { 参数: maskSecrets(page.query) } : undefined,
    }
    addEvent('route', begun)
    const end = (mark: string, tone: LogEntry['tone']) => replaceEvent('route', begun, { ...begun, tone, marks: [begun.marks[0]!, mark] })
    // Importing a module again gives the same module, so this call only tells whether the code of
    // the page could be loaded.
    page.page.load!().then(() => end('成功', 'done'), () => end('失败', 'alarm'))
  }, { immediate: true, flush: 'sync' })
}

/**
 * From pages A, B, a change to A gives navigateBack, to A, C redirectTo and to C alone reLaunch.
 * The first page after the start also counts as reLaunch.
 */
function describeNavigation(pages: readonly OpenPage[], before: readonly OpenPage[] = []) {
  if (pages.length > before.length && before.length) return 'navigateTo'
  if (pages.length < before.length && pages.every(page => before.includes(page))) return 'navigateBack'
  return pages.length === 1 ? 'reLaunch' : 'redirectTo'
}
