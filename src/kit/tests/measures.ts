import type { Page } from '@playwright/test'
import type { Measure } from '../../../tests/measure'

async function openTable(page: Page) {
  await page.goto('tests/gallery/#/gallery/table')
  await page.getByRole('cell').first().waitFor()
}

export default [
  {
    name: 'opening the picker of 1,000 machines',
    gallery: true,
    async prepare(page) {
      await page.goto('tests/gallery/#/gallery/pickers')
      await page.getByText('compare').waitFor()
    },
    run: page => page.getByText('compare').evaluate(async row => {
      const start = performance.now()
      ;(row as HTMLElement).click()
      await new Promise(drawn => requestAnimationFrame(() => setTimeout(drawn)))
      return performance.now() - start
    }),
  },
  {
    name: 'sorting 2,000 rows of nine columns',
    gallery: true,
    prepare: openTable,
    run: page => page.getByRole('columnheader').nth(2).evaluate(async head => {
      const start = performance.now()
      ;(head as HTMLElement).click()
      await new Promise(drawn => requestAnimationFrame(() => setTimeout(drawn)))
      return performance.now() - start
    }),
  },
  {
    name: 'a frame while they are scrolled, of twenty the slowest',
    gallery: true,
    prepare: openTable,
    run: page => page.getByRole('table').evaluate(async table => {
      const frames: number[] = []
      for (let last = performance.now(); frames.length < 120;) {
        table.parentElement!.scrollTop += 40
        await new Promise(requestAnimationFrame)
        frames.push(performance.now() - last)
        last = performance.now()
      }
      return frames.sort((a, b) => a - b)[Math.floor(frames.length * 0.95)]
    }),
  },
] satisfies Measure[]
