import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Plugin } from 'vite'

/** Where the texts of the login page are named, and of all that can stand over it. */
const beforeHome = ['src/platform', 'src/texts', 'src/core', 'src/kit', 'src/features/account']

/** Leaves out of the catalogs what no page of the build shows: a phone loads one before it can draw anything. */
export function usedTexts(): Plugin {
  let isUsed = (_key: string) => true
  let isFirst = isUsed
  return {
    name: 'used-texts',
    enforce: 'pre',
    configResolved({ command, root, build: { rolldownOptions: { input } } }) {
      if (command === 'serve') return
      const folders = ['src', ...(typeof input === 'string' ? [dirname(input)] : [])]
      const keysIn = (sources: string[]) => findKeys(sources.flatMap(folder => readSources(join(root, folder))))
      isUsed = keysIn(folders)
      isFirst = keysIn(beforeHome)
    },
    transform(code, id) {
      const catalog = /src\/texts\/\w+-CN\.json(\?first)?$/.exec(id)
      if (!catalog) return
      const [, first] = catalog
      const texts = JSON.stringify(Object.fromEntries(Object.entries(JSON.parse(code)).filter(([key]) => (first ? isFirst : isUsed)(key))))
      return first ? { code: `export default ${texts}`, moduleType: 'js' } : texts // only a plain address is read as JSON
    },
  }
}

/** A key stands in quotes, or begins with what stands before the first gap of a template. */
export function findKeys(sources: string[]) {
  const quoted = new Set(sources.flatMap(source => source.split(/['"`]/)))
  const beginnings = sources.flatMap(source => [...source.matchAll(/`([\w.-]+)\$\{/g)].map(([, beginning]) => beginning!))
  return (key: string) => quoted.has(key) || beginnings.some(beginning => key.startsWith(beginning))
}

const readSources = (folder: string) => readdirSync(folder, { recursive: true, encoding: 'utf8' })
  .filter(file => /\.(ts|vue)$/.test(file) && !/[\\/]tests[\\/]/.test(file))
  .map(file => readFileSync(join(folder, file), 'utf8'))
