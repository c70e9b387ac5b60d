import type { Plugin } from 'vite'
import { earlyRequests, storedForStart } from '../src/platform/earlyStart.ts'

/** The modules that the login page and the home page need first. */
const parts = {
  login: /account\/pages\/Login\.vue/,
  'login zh-CN': /texts\/zh-CN\.json\?login/,
  'login ug-CN': /texts\/(ug-CN\.json\?login|uyghur\.ts)/,
  home: /home\/pages\/Home\.vue/,
  'zh-CN': /texts\/zh-CN\.json\?home|app\/features\.ts/,
  'ug-CN': /texts\/(ug-CN\.json\?home|uyghur\.ts)$|app\/features\.ts/,
}

/** The components that can be the first card of a home page. */
const firstCard = /topCards\/(?:cards|outputs)\/(\w+)\.vue$/

/** The files of the build. `of` holds the indexes of the files that each part and each first card needs. */
interface Files {
  all: string[]
  of: Record<string, number[]>
}

/**
 * Makes index.html request the files of the first page, and the data that its home shows first, at once. Otherwise
 * these requests would wait until the app has loaded and run.
 */
export function firstPage(): Plugin {
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { path, bundle = {}, chunk: start }) {
        // Only the app itself starts with these files. The pages of tests/gallery start with others.
        if (path !== '/index.html') return html
        const chunks = Object.values(bundle).filter(one => one.type === 'chunk')
        const filesOf = (name: string, seen = new Set<string>()): Set<string> => {
          const chunk = bundle[name]
          if (chunk?.type !== 'chunk' || chunk === start || seen.has(name)) return seen
          for (const file of [name, ...chunk.viteMetadata?.importedCss ?? []]) seen.add(file)
          for (const imported of chunk.imports) filesOf(imported, seen)
          return seen
        }
        const all: string[] = []
        const placesOf = (isPart: (id: string) => boolean) => {
          const files = new Set(chunks.filter(one => one.moduleIds.some(isPart)).flatMap(({ fileName }) => [...filesOf(fileName)]))
          return [...files].map(file => all.includes(file) ? all.indexOf(file) : all.push(file) - 1)
        }
        const cards = chunks.flatMap(({ moduleIds }) => moduleIds).flatMap(id => firstCard.exec(id)?.[1] ?? [])
        const of = Object.fromEntries([
          ...Object.entries(parts).map(([part, modules]) => [part, placesOf(id => modules.test(id))]),
          ...cards.map(card => [card, placesOf(id => firstCard.exec(id)?.[1] === card)]),
        ])
        const needed = [{ all, of }, storedForStart, earlyRequests].map(one => JSON.stringify(one)).join()
        return html.replace('<script type="module"', start => `<script>(${askForFirst})(${needed})</script>\n    ${start}`)
      },
    },
  }
}

/** Runs in the browser, before any script of the app. */
function askForFirst({ all, of }: Files, stored: typeof storedForStart, requests: typeof earlyRequests) {
  const kept = (name: string) => {
    try {
      return JSON.parse(localStorage.getItem(name)!)
    } catch {
      return null
    }
  }
  const language = /ug-CN/.test(kept(stored.language)) ? 'ug-CN' : 'zh-CN'
  const isHome = /^(#\/?(mod\/main\/home)?)?$/.test(location.hash)
  const { ticket, info } = kept(stored.session) ?? {}
  const { backEnd, firstCard } = kept(stored.next) ?? {}

  const needed = !ticket ? [`login ${language}`, 'login'] : isHome ? [language, 'home', firstCard] : [language]
  for (const place of new Set(needed.flatMap(part => of[part] ?? []))) {
    const file = all[place]!
    const link = document.createElement('link')
    const isStyle = /css$/.test(file)
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    link.href = file
    document.head.appendChild(link)
  }

  if (!ticket || !isHome || typeof backEnd !== 'string') return
  // Makes the browser load its Chinese dictionary while the phone waits for the scripts. The first card needs it.
  if ('Segmenter' in Intl) setTimeout(() => [...new Intl.Segmenter('zh', { granularity: 'word' }).segment('当班工资')])
  const headers = {
    Authorization: `Bearer ${ticket.accessToken}`,
    'Content-Type': 'application/json',
    ...info.tenantId && { 'Tenant-Id': info.tenantId },
  }
  const replies: Record<string, Promise<Response>> = {}
  for (const path of Object.values(requests)) {
    const address = `${backEnd}/api/${path}`
    // Reads the body at once: later the phone is busy drawing.
    const reply = fetch(address, { headers }).then(async response =>
      new Response(await response.text(), { status: response.status, headers: response.headers }))
    reply.catch(() => {}) // If this request fails, the app sends it again.
    replies[`${headers.Authorization} ${address}`] = reply
  }
  Object.assign(window, { earlyReplies: replies })
}
