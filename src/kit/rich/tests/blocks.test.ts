import { expect, it } from 'vitest'
import { linesToHtml, toHtml, type Block } from '../blocks'

const text = (text: string) => ({ text })
const item = (word: string, ordered?: boolean): Block => ({ type: 'list-item', ordered, children: [text(word)] })

it.each<[string, Block[], string]>([
  [
    'items of one kind make a list',
    [item('a'), item('b'), item('c', true), item('d')],
    '<ul><li>a</li><li>b</li></ul><ol><li>c</li></ol><ul><li>d</li></ul>',
  ],
  ['lists of their own keep their items', [{ type: 'numbered-list', children: [item('a')] }], '<ol><li>a</li></ol>'],
  [
    'marks, colour and blanks',
    [{ text: 'a   b', bold: true, color: 'red' }],
    '<strong><span style="color:red">a\u00a0\u00a0\u00a0b</span></strong>',
  ],
  [
    'an indent in letters',
    [{ type: 'header3', textAlign: 'center', textIndent: 2, children: [text('a')] }],
    '<h3 style="text-align:center;text-indent:2em">a</h3>',
  ],
  ['an indent in points', [{ type: 'paragraph', indent: '12pt' }], '<p style="text-indent:calc(32 * var(--rpx))"></p>'],
  ['a picture as wide as on the editor\'s screen', [{ type: 'image', src: '/a.png', style: { width: 150 } }], '<img src="/a.png" style="width:calc(300 * var(--rpx))">'],
  ['texts are no HTML', [{ type: 'link', href: '"><b>', children: [text('<script>&')] }], '<a href="&quot;&gt;&lt;b&gt;">&lt;script&gt;&amp;</a>'],
  ['what is nothing', [{}, { children: [text('a')] }, { type: 'paragraph', children: null }, { type: 'unheard-of', children: [text('b')] }], '<p></p><div>b</div>'],
])('%s', (_, blocks, html) => {
  expect(toHtml(blocks)).toBe(html)
})

it('keeps the lines of a plain text', () => {
  expect(linesToHtml('1. 修复\n2. 温度<5度')).toBe('<p>1. 修复</p><p>2. 温度&lt;5度</p>')
})
