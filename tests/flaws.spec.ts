/*
 * Tests `findFlaws` itself on small pages written by hand, without the app or the mill, and so
 * with Playwright's own `test`. A row of the list holds a name, the HTML and, if the sweep has to
 * object, a part of its message. Rows without a message are cases close to a flaw that must pass,
 * so that a stricter check doesn't start to raise false alarms.
 */
import { expect, test } from '@playwright/test'
import { findFlaws } from './flaws'

const box = (style: string, text: string) => `<div style="width: 80px; ${style}">${text}</div>`
/**
 * Each argument becomes one row under a single head. The head stands outside the rows, and the
 * sweep matches cells to heads by their place.
 */
const tableOf = (...rows: string[]) =>
  `<div role="table"><b role="columnheader">修完时间</b>${rows.map(row => `<p role="row">${row}</p>`).join('')}</div>`
/**
 * Eleven characters of the usual 16 px take about 176 px on one line. In the 80 px of `box` five
 * fit side by side, so the text wraps into three lines.
 */
const long = '一句比它的框长得多的话'
const oneLine = 'white-space: nowrap;'

// Many sizes lie close to the limits in `findFlaws`, so a changed limit can turn a row. The low
// button is 30 px high, and the sweep probes 21 px above and below its middle: 6 px beyond its
// edges, where it hits something else. In the scrolling box the inner element adds 10 px on each
// side. The upper probe, 19 px below the top of the box, hits it, and the lower one, at 61 px,
// lies outside the 50 px in view and is left out.
for (const [name, html, flaw] of [
  ['a wrapped text', box('', long)],
  ['a text that runs over its neighbours', box(oneLine, long), 'is wider than its <div>'],
  ['a text that is cut off', box('', `<p style="${oneLine} overflow: hidden">${long}</p>`), 'is wider than its <p>'],
  ['a text that ends in an ellipsis', box(`${oneLine} overflow: hidden; text-overflow: ellipsis`, long)],
  ['a text in an outer box that cuts it', box('overflow: hidden', `<p style="width: 300px">${long}</p>`), 'is wider than its <div>'],
  ['a text to which one can scroll', box('overflow-x: auto', `<p style="${oneLine} width: max-content">${long}</p>`)],
  ['a machine number that is broken', '<div style="width: 20px; overflow-wrap: anywhere">109</div>', '"109" is broken'],
  ['a title that breaks between its words', '<div style="width: 40px; word-break: keep-all">当班\u200b产量</div>'],
  [
    'figures that run into each other',
    '<div style="display: grid; grid-template-columns: 30px 30px; justify-items: center"><p>5,140</p><p>4,930</p></div>',
    '"5,140" runs into "4,930"',
  ],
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
  ['small letters', '<p style="font-size: 11px">已评价</p>', 'is set in 11 px'],
  ['small letters in a cell', '<div role="cell" style="font-size: 12px">断头多</div>', 'less than 14'],
  ['a remark in a cell', '<div role="cell">88 <small style="font-size: 12px">本人</small></div>'],
  ['pale letters', '<p style="color: #8a95a7">暂无数据</p>', 'has a contrast of 3.0'],
  ['pale letters of what can not be tapped now', '<button style="color: #8a95a7" disabled>提交</button>'],
  ['letters on a picture', '<div style="background: linear-gradient(#000, #333)"><p style="color: #fff">细纱车间</p></div>'],
  [
    'a small button that is half out of sight',
    '<div style="height: 50px; overflow-y: auto"><button style="height: 30px; margin: 25px; position: relative">抢单<i style="position: absolute; inset: -10px"></i></button></div>',
  ],
  ['a low button', '<button style="height: 30px; margin: 20px">抢单</button>', 'is 30 px high to tap'],
  [
    'a low button in a label that takes its taps',
    '<label style="display: block; padding: 20px"><input style="height: 20px; font-size: 14px" aria-label="记住"></label>',
  ],
  [
    'a table that is too wide',
    '<div style="overflow: auto"><div role="table" style="width: 400px"><div role="columnheader">机台</div></div></div>',
    'is wider than the screen',
  ],
  ['heads that leave no room for rows', '<div role="table"><div role="row" style="height: 140px">机台</div></div>', 'are 140 px high'],
  ['a table that lacks one value', tableOf('<i role="cell">--</i>', '<i role="cell">13:40</i>')],
  ['a table with a single row', tableOf('<i role="cell">--</i>')],
  ['a column without any value', tableOf('<i role="cell">--</i>', '<i role="cell">--</i>'), '"修完时间" is "--" in all rows'],
  ['a Uyghur word after its number', '<p dir="auto">3 كۈن بۇرۇن</p>'],
  ['a Uyghur word before its number', '<p>细纱挡车工 · 3 كۈن بۇرۇن</p>', 'stands on the wrong side of "3"'],
  ['an icon that is not there yet', '<p>首页</p><svg class="icon"><path /></svg>', 'An icon has no picture'],
  ['no content', '', 'The page is blank'],
] as const)
  test(`the sweep ${flaw ? 'objects to' : 'accepts'} ${name}`, async ({ page }) => {
    // Some rows depend on this width: a text from 340 to about 516 px runs off the screen, and a
    // table of 400 px is too wide.
    await page.setViewportSize({ width: 360, height: 640 })
    // The sweep looks for `main` inside `.page` and would call the page blank without it. It
    // compares the width of tables only if the language is zh-CN.
    await page.setContent(`<html lang="zh-CN"><section class="page"><main>${html}</main></section>`)
    // The list has to match as a whole, so a second, unexpected objection fails the test too.
    // `findFlaws` checks a flawed page three more times, a second apart, so each row with a
    // message takes at least three seconds.
    expect(await findFlaws(page)).toEqual(flaw ? [expect.stringContaining(flaw)] : [])
  })
