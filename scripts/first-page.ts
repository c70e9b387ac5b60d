import type { Plugin } from 'vite'

/** What a start shows first, by a part of the path of its modules. */
const parts = {
  'zh-CN': ['/texts/zh-CN.json'],
  'ug-CN': ['/texts/uyghur.ts'],
  login: ['/account/pages/Login.vue'],
  home: ['/home/pages/Home.vue', '/repair/cards/'],
}

type Files = Record<keyof typeof parts, string[]>

/** Lets index.html ask at once for the files of the page that will be the first: they would wait until the app has arrived and run. */
export function firstPage(): Plugin {
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { path, bundle = {}, chunk: start }) {
        if (path !== '/index.html') return html // the pages of the kit begin otherwise
        const filesOf = (name: string): string[] => {
          const chunk = bundle[name]
          if (chunk?.type !== 'chunk' || chunk === start) return []
          return [name, ...chunk.viteMetadata?.importedCss ?? [], ...chunk.imports.flatMap(filesOf)]
        }
        const files = Object.fromEntries(Object.entries(parts).map(([part, modules]) => {
          const chunks = Object.values(bundle).filter(one => one.type === 'chunk' && one.moduleIds.some(id => modules.some(module => id.includes(module))))
          return [part, [...new Set(chunks.flatMap(({ fileName }) => filesOf(fileName)))]]
        })) as Files
        return html.replace('<script type="module"', start => `<script>(${askForFirst})(${JSON.stringify(files)})</script>\n    ${start}`)
      },
    },
  }
}

/** Runs in the browser, before anything of the app. */
function askForFirst(files: Files) {
  const kept = (name: string) => { try { return localStorage.getItem(name) } catch { return null } }
  const language = /ug-CN/.test(kept('currentLang') ?? '') ? files['ug-CN'] : files['zh-CN']
  const page = !kept('zel-session-state') ? files.login : /^(#\/?(mod\/main\/home)?)?$/.test(location.hash) ? files.home : []
  for (const file of language.concat(page)) {
    const link = document.createElement('link')
    const isStyle = /css$/.test(file)
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    link.href = file
    document.head.appendChild(link)
  }
}
