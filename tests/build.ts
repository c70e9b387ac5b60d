import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'
import { findPages } from './pages'

/** Journeys run on the built app. APP_DIST names a build that is there already; else one is made for this run. */
export default async function buildApp() {
  const pages = findPages()
  if (process.env.APP_DIST) {
    process.env.APP_PAGES = JSON.stringify(await pages)
    return
  }
  const outDir = mkdtempSync(join(tmpdir(), 'mill-app-'))
  await build({ build: { outDir, emptyOutDir: true }, logLevel: 'warn' })
  process.env.APP_DIST = outDir
  process.env.APP_PAGES = JSON.stringify(await pages)
  return () => rmSync(outDir, { recursive: true })
}
