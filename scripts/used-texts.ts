import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'
import type { Plugin } from 'vite'

/** Files that name texts of the login page, or of dialogs that can open over it. */
const ofLogin =
  /^src\/(platform|core\/(?!formats|feedback\/permissions)|kit\/components\/(Sheet|SearchBox)|features\/account\/(routes|quickLogin|pages\/Login|parts\/(?!PasswordRule|ShareSheet|newPassword|qrCode)))/
/** Where a search for the texts of the home begins: the start of the app, and what features register for the home. */
const startsHome = /^src\/(app\/|(home|features\/\w+)\/(routes|home)\.ts$)/
/** Pages that load texts of their own. */
const isPage = /^src\/features\/\w+\/pages\//

/** Leaves texts out of the catalogs that no page of the build shows: a phone loads a catalog before it can draw anything. */
export function usedTexts(): Plugin {
  const all = (_key: string) => true
  let parts: Record<string, typeof all> = { login: all, home: all, pages: all }
  return {
    name: 'used-texts',
    enforce: 'pre',
    configResolved({ command, root, build: { rolldownOptions: { input } } }) {
      if (command === 'serve') return
      const folders = ['src', ...(typeof input === 'string' ? [dirname(input)] : [])]
      const sources = folders.flatMap(folder => readSources(root, folder))
      const keysIn = (isPart: (file: string) => boolean) => findKeys(sources.filter(({ file }) => isPart(file)).map(({ text }) => text))
      const home = withImports(sources, file => startsHome.test(file))
      const [isUsed, isOfHome] = [keysIn(() => true), keysIn(file => home.has(file))]
      parts = { login: keysIn(file => ofLogin.test(file)), home: isOfHome, pages: key => isUsed(key) && !isOfHome(key) }
    },
    transform(code, id) {
      const part = /src\/texts\/\w+-CN\.json\?(login|home|pages)$/.exec(id)?.[1]
      if (!part) return
      // The Chinese catalog needs no translations of the back end's words, which are Chinese already.
      const isNeeded = (key: string, text: unknown) => parts[part]!(key) && key !== `word.${text}`
      const texts = Object.entries(JSON.parse(code)).filter(([key, text]) => isNeeded(key, text))
      // The module is JavaScript now. Its address, which ends in ".json?home", doesn't tell this.
      return { code: `export default ${JSON.stringify(Object.fromEntries(texts))}`, moduleType: 'js' }
    },
  }
}

/**
 * Returns a function that tells whether a text key is used. It finds keys in quotes, and keys that a template such as
 * `shift.${name}` builds. A gap stands for a text without dots. If a gap holds a template itself, only the text
 * before the gap has to match.
 */
export function findKeys(sources: string[]) {
  const quoted = new Set(sources.flatMap(source => source.split(/['"`]/)))
  const templates = sources.flatMap(source => [...source.matchAll(/`([\w.-]+)(?:((?:\$\{[^`{}]*\}[\w.-]*)+)`|\$\{)/g)])
  const patterns = new Set(
    templates.map(
      ([, beginning, rest]) => beginning!.replaceAll('.', '\\.') + (rest?.replaceAll('.', '\\.').replace(/\$\{.*?\}/g, '[^.]+') ?? '.+'),
    ),
  )
  const template = new RegExp(`^(${[...patterns].join('|')})$`)
  return (key: string) => quoted.has(key) || template.test(key)
}

interface Source { file: string, text: string }

/** Returns the names of the chosen files and of all that they import, at once or later. Imported pages are left out. */
export function withImports(sources: Source[], isChosen: (file: string) => boolean) {
  const texts = new Map(sources.map(({ file, text }) => [file, text]))
  const found = new Set([...texts.keys()].filter(isChosen))
  for (const file of found) {
    for (const [, from] of texts.get(file)!.matchAll(/\b(?:from|import) ?\(?'([@.][^']*)'/g)) {
      const path = from!.startsWith('@/') ? from!.replace('@', 'src') : join(dirname(file), from!).replaceAll('\\', '/')
      const imported = [path, `${path}.ts`, `${path}/index.ts`].find(name => texts.has(name))
      if (imported && !isPage.test(imported)) found.add(imported)
    }
  }
  return found
}

const readSources = (root: string, folder: string): Source[] => readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
  .map(name => relative(root, join(root, folder, name)))
  .filter(file => /\.(ts|vue)$/.test(file) && !/[\\/]tests[\\/]/.test(file))
  .map(file => ({ file: file.replaceAll('\\', '/'), text: readFileSync(join(root, file), 'utf8') }))
