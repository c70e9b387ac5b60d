import type { Measure } from '../../../tests/measure'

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
] satisfies Measure[]
