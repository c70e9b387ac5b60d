/*
 * Times each selected measure on a slowed phone and prints the median with the fastest and slowest
 * run. All runs share one browser, while `time` opens and closes a new phone for each. With
 * BENCH_BEFORE, a second mill serves the other build, and its median is the base of the printed
 * ratio.
 */
import { chromium } from '@playwright/test'
import { createWorld } from '../mill/world'
import buildApp from '../tests/build'
import type { Measure } from '../tests/measure'
import { buildPart } from '../tests/part'
import { newPhone, openMill, type Mill } from '../tests/phone'
import { importFromRooms } from '../tests/rooms'
import { ensureChromium, findChromium } from './chromium'

// `npm run bench [part of a name]` measures times on a cheap phone with a weak connection.
//     BENCH_BEFORE=/path/to/another/dist npm run bench      measures another build as well, in turns with this one

const [only = ''] = process.argv.slice(2)
const runs = 5
const slowerBy = 6
/**
 * Throughputs are in bytes per second: 200,000 × 8 = 1.6 Mbit/s, as the heading says.
 */
const connection = { offline: false, latency: 100, downloadThroughput: 200_000, uploadThroughput: 100_000 }

ensureChromium()
const removeBuild = await buildApp()
const browser = await chromium.launch({ executablePath: findChromium() })
const mill = await openMill(createWorld())
const millBefore = process.env.BENCH_BEFORE ? await openMill(createWorld(), process.env.BENCH_BEFORE) : undefined
const measures = (await importFromRooms<Measure[]>('tests/measures.ts')).flatMap(({ content }) => content)
  .filter(({ name }) => name.includes(only))
/**
 * Built only if a selected measure needs it, so `galleryMill` is set whenever the loop uses it.
 */
const part = measures.some(({ isInGallery }) => isInGallery) ? await buildPart('gallery') : undefined
const galleryMill = part && await openMill(createWorld(), part.folder)

console.log(`Processor ${slowerBy} times slower, ${connection.latency} ms and 1.6 Mbit/s to the mill; median of ${runs} runs\n`)
for (const measure of measures) {
  const times: number[] = []
  const timesBefore: number[] = []
  try {
    for (let run = 0; run < runs; run++) {
      // Taking turns within each run spreads changes in the computer's load over both builds.
      if (millBefore && !measure.isInGallery) timesBefore.push(await time(measure, millBefore))
      times.push(await time(measure, measure.isInGallery ? galleryMill! : mill))
    }
  } catch (error) {
    // Sets the code without exiting, so the other measures still run and the clean-up is reached.
    process.exitCode = 1
    console.log(`failed     ${measure.name}: ${(error as Error).message}`)
    continue
  }
  const unit = measure.unit ?? 'ms'
  const [before, after] = [medianOf(timesBefore), medianOf(times)]
  const change = before ? `; before ${before} ${unit}, now ${(after / before).toFixed(2)} of it` : ''
  console.log(`${String(after).padStart(6)} ${unit}  ${measure.name}  (${Math.min(...times)} to ${Math.max(...times)}${change})`)
}

await browser.close()
mill.stop()
millBefore?.stop()
galleryMill?.stop()
part?.remove()
removeBuild?.()

function medianOf(times: number[]) {
  // Five times give index 2, the third smallest. An empty list gives 0, which leaves out the
  // comparison.
  return [...times].sort((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0
}

async function time({ user, prepare, run }: Measure, mill: Mill) {
  const phone = await newPhone(browser, mill, { user })
  try {
    const page = await phone.newPage()
    const tools = await phone.newCDPSession(page)
    await tools.send('Emulation.setCPUThrottlingRate', { rate: slowerBy })
    await tools.send('Network.emulateNetworkConditions', connection)
    await prepare?.(page)
    // `prepare` isn't timed, though it already runs on the slowed phone.
    const start = performance.now()
    const told = await run(page)
    // A number that the measure returns replaces the elapsed time, which allows units other than
    // ms.
    return Math.round(typeof told === 'number' ? told : performance.now() - start)
  } finally {
    await phone.close()
  }
}
