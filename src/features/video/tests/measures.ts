/*
 * Measures how soon a video moves after a tap or a flick, and how many frames are lost during
 * flicks. The preparation opens the home page or the feed and lets it settle, so that `run` holds
 * only the steps to be measured.
 */
import type { Page } from '@playwright/test'
import { droppedFrames, type Measure } from '../../../../tests/measure'
import { swipeUp } from '../../../../tests/touch'

/**
 * Waits until the playback position has passed 0, since a player can have its address long before
 * it moves. The check runs on each animation frame, which keeps the delay it adds to a measurement
 * small.
 */
const moves = (page: Page, film: string) =>
  page.waitForFunction(
    film => [...document.querySelectorAll('video')].some(player => player.src.endsWith(film) && player.currentTime > 0),
    film,
    { polling: 'raf' },
  )

async function openHome(page: Page) {
  await page.goto('#/mod/main/home')
  await page.getByRole('button', { name: '视频', exact: true }).waitFor()
  await page.waitForTimeout(2000)
}
async function openFeed(page: Page) {
  await openHome(page)
  await page.getByRole('button', { name: '视频', exact: true }).tap()
  await moves(page, '7001')
  // Gives the next video time to load before the first flick.
  await page.waitForTimeout(4000)
}

export default [
  {
    name: 'films: from the tap on their tab to the first moving picture',
    user: 'xsdcg',
    prepare: openHome,
    async run(page) {
      await page.getByRole('button', { name: '视频', exact: true }).tap()
      await moves(page, '7001')
    },
  },
  {
    name: 'films: from a flick to the next one that moves',
    user: 'xsdcg',
    prepare: openFeed,
    async run(page) {
      await swipeUp(page, 80)
      await moves(page, '7002')
    },
  },
  {
    name: 'films: dropped in ten flicks',
    unit: 'frames',
    user: 'xsdcg',
    prepare: openFeed,
    run: page => droppedFrames(page, async () => {
      // Flicks follow each other after 600 ms, whether or not the new video already plays.
      for (let time = 0; time < 10; time++) {
        await swipeUp(page, 80)
        await page.waitForTimeout(600)
      }
    }),
  },
] satisfies Measure[]
