/*
 * Supplies a list of measures whose `run` returns one number: milliseconds, or a count of frames
 * where `unit` says so. Each `prepare` opens a gallery page and does the work that mustn't count,
 * so `run` holds only the action of interest. The last measure also needs the picture file that
 * its `prepare` writes to the temporary folder.
 */
import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Locator, Page } from '@playwright/test'
import { droppedFrames, type Measure } from '../../../tests/measure'
import { fling } from '../../../tests/touch'

async function openTable(page: Page) {
  await page.goto('tests/gallery/#/gallery/table')
  await page.getByRole('cell').first().waitFor()
}

/** Returns the longest time in milliseconds for which the page was blocked during an action. */
async function longestStall(page: Page, work: () => Promise<unknown>) {
  // The handle keeps the array alive in the page, where the observer goes on filling it while
  // `work` runs.
  const stalls = await page.evaluateHandle(() => {
    // The 0 is the answer when nothing blocked the page; `Math.max` of an empty list would give
    // -Infinity. Tasks under 50 milliseconds aren't reported as long tasks and leave it at 0.
    const found = [0]
    new PerformanceObserver(list => found.push(...list.getEntries().map(task => task.duration))).observe({ type: 'longtask' })
    return found
  })
  await work()
  return stalls.evaluate(found => Math.max(...found))
}

async function openPickers(page: Page) {
  await page.goto('tests/gallery/#/gallery/pickers')
  await page.getByText('compare').waitFor()
}

/** Measures the time from a tap to the next frame. */
const timeTap = (target: Locator) => target.evaluate(async element => {
  // Both times are read inside the page, so the way between test and browser isn't counted.
  const start = performance.now()
  ;(element as HTMLElement).click()
  // The frame callback runs before the page is painted, so the timeout inside it lets the time end
  // after that.
  await new Promise(drawn => requestAnimationFrame(() => setTimeout(drawn)))
  return performance.now() - start
})

/** Counts the frames in which a table stood still or had gaps in place of rows while a finger flung it. */
async function countPoorFrames(page: Page) {
  const table = page.getByRole('table')
  const gaps = await table.evaluateHandle(({ parentElement: scroller, lastElementChild: rows }) => {
    const found = { count: 0 }
    scroller!.addEventListener('scroll', () => {
      // Counts a gap when the last row ends above the lower edge of the scroller, such as at 580
      // with the edge at 600.
      if (rows!.lastElementChild!.getBoundingClientRect().bottom < scroller!.getBoundingClientRect().bottom) found.count++
    }, { capture: true }) // Runs before the table receives the event.
    return found
  })
  const dropped = await droppedFrames(page, async () => {
    for (let time = 0; time < 6; time++) {
      await fling(page)
      await page.waitForTimeout(150)
    }
  })
  return dropped + await gaps.evaluate(({ count }) => count)
}

const photo = join(tmpdir(), 'photo-of-12-megapixels.jpg')

/** Stores a picture with as much detail as a photo. */
async function takePhoto(page: Page) {
  const data = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 })
    const paper = canvas.getContext('2d')!
    for (let spot = 0; spot < 40_000; spot++) {
      // The remainders spread the spots without chance, so each run gets the same picture. Spot
      // 400 has hue 40 and lightness 50% and lies at 2800, 400.
      paper.fillStyle = `hsl(${spot % 360} 40% ${spot % 70}%)`
      paper.fillRect(spot * 397 % 4000, spot * 211 % 3000, 60, 40)
    }
    // Cuts off the data URL's head, since `writeFileSync` decodes bare base64.
    return canvas.toDataURL('image/jpeg').split(',')[1]!
  })
  writeFileSync(photo, data, 'base64')
}

export default [
  {
    name: 'picker: opening it with 1,000 machines for the first time',
    isInGallery: true,
    prepare: openPickers,
    run: page => timeTap(page.getByText('compare')),
  },
  {
    name: 'picker: opening it with 1,000 machines again',
    isInGallery: true,
    async prepare(page) {
      await openPickers(page)
      await page.getByText('compare').tap()
      await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
      // Waits until the first dialog is gone, so that its closing doesn't fall into the measured
      // time.
      await page.getByRole('dialog').waitFor({ state: 'detached' })
    },
    run: page => timeTap(page.getByText('compare')),
  },
  {
    name: 'table: sorting 2,000 rows of nine columns',
    isInGallery: true,
    prepare: openTable,
    run: page => timeTap(page.getByRole('columnheader').nth(2)),
  },
  {
    name: 'table: dropped, or not full of rows, while a finger flings 2,000 rows',
    unit: 'frames',
    isInGallery: true,
    prepare: openTable,
    run: countPoorFrames,
  },
  {
    name: 'the longest stall while a photo of 12 megapixels is marked, cropped and sent',
    user: 'xswxg',
    isInGallery: true,
    async prepare(page) {
      await page.goto('tests/gallery/#/gallery/media')
      // Drawing the picture can block the page itself, so it happens before `longestStall` starts
      // to observe.
      await takePhoto(page)
    },
    run(page) {
      const tap = (name: string) => page.getByRole('button', { name }).tap()
      const tapInEditor = (name: string) => page.getByRole('dialog').getByRole('button', { name }).tap()
      return longestStall(page, async () => {
        // Waits from before the taps, or the event could pass unnoticed.
        const chooser = page.waitForEvent('filechooser')
        await tap('相册选图片/视频')
        await tap('选择图片')
        await (await chooser).setFiles(photo)
        await tapInEditor('标记')
        await page.mouse.move(100, 400)
        await page.mouse.down()
        await page.mouse.move(300, 450, { steps: 40 })
        await page.mouse.up()
        await tapInEditor('裁剪')
        await tapInEditor('旋转')
        await tapInEditor('完成')
        await tapInEditor('完成')
        await page.locator('canvas').waitFor({ state: 'detached' })
        // The measure ends when the upload is requested, not when it is answered.
        await Promise.all([page.waitForRequest('**/sys-file/upload'), tap('submit')])
      })
    },
  },
] satisfies Measure[]
