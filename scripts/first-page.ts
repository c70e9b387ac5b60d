import type { Plugin } from 'vite'

/** The modules that a start needs first. */
const parts = {
  login: /account\/pages\/Login\.vue/,
  'login zh-CN': /texts\/zh-CN\.json\?login/,
  'login ug-CN': /texts\/(ug-CN\.json\?login|uyghur\.ts)/,
  home: /home\/pages\/Home\.vue|repair\/cards\//,
  'zh-CN': /texts\/zh-CN\.json\?home|app\/features\.ts/,
  'ug-CN': /texts\/(ug-CN\.json\?home|uyghur\.ts)$|app\/features\.ts/,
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
          const chunks = Object.values(bundle).filter(one => one.type === 'chunk' && one.moduleIds.some(id => modules.test(id)))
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
  const language = /ug-CN/.test(kept('currentLang') ?? '') ? 'ug-CN' : 'zh-CN'
  const isHome = /^(#\/?(mod\/main\/home)?)?$/.test(location.hash)
  const first = kept('zel-session-state')
    ? files[language].concat(isHome ? files.home : [])
    : files[`login ${language}` as const].concat(files.login)
  for (const file of first) {
    const link = document.createElement('link')
    const isStyle = /css$/.test(file)
    link.rel = isStyle ? 'preload' : 'modulepreload'
    if (isStyle) link.as = 'style'
    link.crossOrigin = ''
    link.href = file
    document.head.appendChild(link)
  }
}
