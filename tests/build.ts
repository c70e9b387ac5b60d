import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'

/** End-to-end tests run on the built app. APP_DIST names an existing build; without it the app is built for this run. */
export default async function buildApp() {
  if (process.env.APP_DIST) return
  const outDir = mkdtempSync(join(tmpdir(), 'mill-app-'))
  await build({ mode: 'test', build: { outDir, emptyOutDir: true }, logLevel: 'warn' })
  process.env.APP_DIST = outDir
  return () => rmSync(outDir, { recursive: true })
}
