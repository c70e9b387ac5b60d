import { expect, test } from '@playwright/test'
import { findFlaws } from './flaws'

const box = (style: string, text: string) => `<div style="width: 80px; ${style}">${text}</div>`
const long = '一句比它的框长得多的话'
const oneLine = 'white-space: nowrap;'

for (const [name, html, flaw] of [
  ['a wrapped text', box('', long)],
  ['a text that runs over its neighbours', box(oneLine, long), 'is wider than its <div>'],
  ['a text that is cut off', box('', `<p style="${oneLine} overflow: hidden">${long}</p>`), 'is wider than its <p>'],
  ['a text that ends in an ellipsis', box(`${oneLine} overflow: hidden; text-overflow: ellipsis`, long)],
  ['a text in an outer box that cuts it', box('overflow: hidden', `<p style="width: 300px">${long}</p>`), 'is wider than its <div>'],
  ['a text to which one can scroll', box('overflow-x: auto', `<p style="${oneLine} width: max-content">${long}</p>`)],
  ['two lines in a box for one', box('height: 20px', long), 'is higher than its <div>'],
  ['lines cut on purpose', box('display: -webkit-box; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 2', long)],
  ['a slide that waits outside', box('overflow: hidden', `<p style="margin-left: 90px; width: 200px">${long}</p>`)],
  ['a text that only screen readers get', box('position: absolute; width: 1px; height: 1px; overflow: hidden', long)],
  ['a text off the screen', `<p style="position: absolute; left: 340px; width: 200px">${long}</p>`, 'runs off the screen'],
  ['a text of a page below', `<div inert>${box(oneLine, long)}</div>`],
  ['a text key', '<p>repair_module.grab</p>', 'repair_module.grab is shown as it is'],
  ['an address with a dot', '<p>www.example.com</p>'],
  ['a figure that is none', '<p>产量 NaN kg</p>', 'shows NaN'],
  ['a value that was not put in', '<p>共{count}台</p>', 'shows {count}'],
  ['no content', '', 'The page is blank'],
] as const)
  test(`the sweep ${flaw ? 'objects to' : 'accepts'} ${name}`, async ({ page }) => {
    await page.setViewportSize({ width: 360, height: 640 })
    await page.setContent(`<section class="page"><main>${html}</main></section>`)
    expect(await findFlaws(page)).toEqual(flaw ? [expect.stringContaining(flaw)] : [])
  })
