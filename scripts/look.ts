import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium, type Page } from '@playwright/test'
import { createWorld } from '../mill/world'
import buildApp from '../tests/build'
import { openMill } from '../tests/phone'
import { createVisitor, groupByUser, listVisits, type Visit, type Visitor } from '../tests/visits'
import { ensureChromium, findChromium } from './chromium'

// `npm run look [feature]` takes a picture of every page in both languages, and writes a sheet with all pages of a
// feature.

const [only] = process.argv.slice(2)
const size = { width: 390, height: 844 }
const tallest = 4000
const atOnce = 3

ensureChromium()
const removeBuild = await buildApp()
const browser = await chromium.launch({ executablePath: findChromium() })
// The sample addresses of the pages name records of this day.
const mill = await openMill(createWorld({ start: '2025-06-18 14:20:00' }))
/** Each pair of phones shows the same page in both languages. */
const pairs = await Promise.all(Array.from({ length: atOnce }, () =>
  Promise.all((['zh-CN', 'ug-CN'] as const).map(async locale => ({ locale, visitor: await createVisitor(browser, mill, { locale, size }) })))))

const all = await listVisits(mill.world)
const visits = all.filter(({ feature, sample }) => sample && (!only || feature === only))
if (!visits.length) console.log(`No page to look at. Features: ${[...new Set(all.map(({ feature }) => feature))].join(', ')}`)

for (const feature of new Set(visits.map(one => one.feature))) {
  const folder = `look/${feature}`
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  const waiting = groupByUser(visits.filter(one => one.feature === feature)).flat().map((one, place) => ({ one, place }))
  const pictures: string[] = []
  await Promise.all(pairs.map(async pair => {
    for (let next = waiting.shift(); next; next = waiting.shift()) pictures[next.place] = await picture(pair, next.one, folder)
  }))
  await writeSheet(feature, pictures)
  console.log(`look/${feature}.png`)
}

for (const fault of new Set(mill.world.faults)) console.log(fault)
await browser.close()
mill.stop()
removeBuild?.()

/** Takes the pictures of a page in both languages. Returns them as HTML for the sheet, which stands in the same folder. */
async function picture(pair: { locale: string, visitor: Visitor }[], one: Visit, folder: string) {
  const images = await Promise.all(pair.map(async ({ locale, visitor }) => {
    const { page, settled, leave } = await visitor(one)
    await showWhole(page, settled)
    const file = `${one.name.replaceAll('/', '-')}.${locale}.png`
    await page.screenshot({ path: `${folder}/${file}` })
    await page.setViewportSize(size)
    await leave()
    return `<img src="${file}">`
  }))
  return `<figure><figcaption>${one.name}</figcaption>${images.join('')}</figure>`
}

/** Makes the phone as tall as the content that scrolls. */
async function showWhole(page: Page, settled: () => Promise<void>) {
  const hidden = await page.evaluate(() =>
    Math.max(0, ...[...document.querySelectorAll('.page:not([inert]) *')]
      .filter(part => /auto|scroll/.test(getComputedStyle(part).overflowY))
      .map(part => part.scrollHeight - part.clientHeight)))
  if (hidden < 2) return
  await page.setViewportSize({ ...size, height: Math.min(size.height + hidden, tallest) })
  await settled()
}

async function writeSheet(feature: string, pictures: string[]) {
  const sheet = resolve('look', feature, 'index.html')
  writeFileSync(sheet, `<!doctype html><meta charset="utf-8"><style>
    body { display: flex; flex-wrap: wrap; gap: 24px; align-items: start; margin: 24px; background: #ddd; font: 14px sans-serif }
    figure { margin: 0 } figcaption { margin-bottom: 6px } img { width: 230px; vertical-align: top; margin-right: 6px }
  </style>${pictures.join('')}`)
  const page = await browser.newPage({ viewport: { width: 2060, height: 1000 } })
  await page.goto(pathToFileURL(sheet).href)
  await page.screenshot({ path: `look/${feature}.png`, fullPage: true })
  await page.close()
}
