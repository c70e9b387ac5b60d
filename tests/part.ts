import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'

/** Builds the pages of a folder beside this file, for tests of components without a page in the app. */
export async function buildPart(name: 'stage' | 'gallery', settings: Record<string, string> = {}) {
  Object.assign(process.env, settings)
  const folder = mkdtempSync(join(tmpdir(), `${name}-`))
  await build({ build: { outDir: folder, emptyOutDir: true, rolldownOptions: { input: `tests/${name}/index.html` } }, logLevel: 'warn' })
  return { folder, remove: () => rmSync(folder, { recursive: true }) }
}
