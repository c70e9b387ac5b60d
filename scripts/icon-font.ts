import type { Plugin } from 'vite'

/**
 * The controls carry their icon font in their styles, which makes these ten times as heavy. It comes on its own:
 * `import('vant/es/icon/index.css?font')`.
 */
export function iconFont(): Plugin {
  const font = /@font-face\s*\{.*?\}/s
  return {
    name: 'icon-font',
    enforce: 'pre',
    transform(code, id) {
      if (!id.includes('/vant/es/icon/index.css')) return
      return id.endsWith('?font') ? font.exec(code)![0] : code.replace(font, '')
    },
  }
}
