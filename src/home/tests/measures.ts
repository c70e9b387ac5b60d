import type { Measure } from '../../../tests/measure'

export default [
  {
    name: 'start of somebody signed in, until the first card has its figures',
    user: 'xswxg',
    async run(page) {
      await page.goto('')
      await page.locator('.tiles:not([aria-busy=true]) .figure').first().waitFor()
    },
  },
  {
    name: 'a home of fourteen cards, until its first ones and the tab bar answer',
    user: 'yzbz',
    gallery: true,
    async run(page) {
      await page.goto('tests/gallery/#/mod/main/home')
      const [top, last] = ['HomeTopSection/YZBZ', 'HomeCheckInByShift'].map(id => page.locator(`[data-section="${id}"]`))
      await top!.getByRole('row').nth(1).waitFor()
      if (await last!.getByRole('heading').count()) throw new Error('The last card was loaded before anybody needed it')
      await page.getByRole('button', { name: '我的' }).tap()
      await page.getByText('退出登录').waitFor()
    },
  },
] satisfies Measure[]
