import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from '@playwright/test'

/** The names of Chromium on the system's path. The first one can't open windows and starts in a quarter of the time. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** Returns the browser that the variable CHROMIUM names, else the system's, else one that Playwright has installed. */
export function findChromium(): string | undefined {
  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap(folder => names.map(name => join(folder, name)))
  return [process.env.CHROMIUM ?? '', ...onPath, chromium.executablePath()].find(file => file && existsSync(file))
}

/** Installs a browser where none is found: with fonts through the system's packages, else only for Playwright. */
export function ensureChromium() {
  if (findChromium()) return
  console.log('Installing Chromium…')
  const run = (command: string) => spawnSync(command, { shell: true, stdio: ['ignore', 'ignore', 'inherit'] }).status === 0
  if (process.getuid?.() === 0) {
    const install = 'apt-get install -y fonts-noto-cjk fonts-noto-core'
    run(`apt-get update && (${install} chromium-headless-shell || ${install} chromium)`)
  }
  if (!findChromium()) run('npx playwright install chromium')
  if (findChromium()) return
  console.error('No browser for the journeys. Install Chromium or Chrome, or name one: CHROMIUM=/path/to/chrome npm test')
  process.exit(1)
}
