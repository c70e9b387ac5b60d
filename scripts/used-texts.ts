import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Plugin } from 'vite'

/** Leaves out of the catalogs what no page of the build shows: a phone loads one before it can draw anything. */
export function usedTexts(): Plugin {
  let isUsed = (_key: string) => true
  return {
    name: 'used-texts',
    apply: 'build',
    enforce: 'pre',
    configResolved({ root, build: { rolldownOptions: { input } } }) {
      const folders = ['src', ...(typeof input === 'string' ? [dirname(input)] : [])]
      isUsed = findKeys(folders.flatMap(folder => readSources(join(root, folder))))
    },
    transform(code, id) {
      if (!/src\/texts\/\w+-CN\.json$/.test(id)) return
      return JSON.stringify(Object.fromEntries(Object.entries(JSON.parse(code)).filter(([key]) => isUsed(key))))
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
