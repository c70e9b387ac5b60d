/*
 * Compares exact HTML strings with what the converters return for small inputs, so attribute
 * order, spacing and escaping all count. The first table goes through `toHtml` block by block, the
 * next test adds the line splitting of `linesToHtml`, and the last table checks the tag pattern.
 */
import { expect, it } from 'vitest'
import { isHtml, keepLessThan, linesToHtml, toHtml, type Block } from '../blocks'

const text = (text: string) => ({ text })
/**
 * Without `ordered` the item lands in a `ul`, since only `true` selects an `ol`.
 */
const item = (word: string, ordered?: boolean): Block => ({ type: 'list-item', ordered, children: [text(word)] })

// Numbers in the expected styles come from `lengthOf`: "12pt" gives 12 * 2.67 = 32.04, rounded to
// 32, while the plain number 150 is doubled to 300.
it.each<[string, Block[], string]>([
  [
    'items of one kind make a list',
    [item('a'), item('b'), item('c', true), item('d')],
    '<ul><li>a</li><li>b</li></ul><ol><li>c</li></ol><ul><li>d</li></ul>',
  ],
  ['lists of another kind keep their items', [{ type: 'numbered-list', children: [item('a')] }], '<ol><li>a</li></ol>'],
  [
    'formats, colours and spaces are kept',
    [{ text: 'a   b', bold: true, color: 'red' }],
    '<strong><span style="color:red">a\u00a0\u00a0\u00a0b</span></strong>',
  ],
  [
    'an indent can be given in letters',
    [{ type: 'header3', textAlign: 'center', textIndent: 2, children: [text('a')] }],
    '<h3 style="text-align:center;text-indent:2em">a</h3>',
  ],
  ['of two indents the first one counts', [{ type: 'paragraph', indent: 2, textIndent: 4 }], '<p style="text-indent:2em"></p>'],
  [
    'fonts of computers are replaced',
    [{ text: 'a', fontFamily: '楷体' }],
    '<span style="font-family:&quot;楷体&quot;,&quot;KaiTi&quot;,&quot;STKaiti&quot;,&quot;SimSun&quot;,serif">a</span>',
  ],
  [
    'the readable parts of a malformed document are kept',
    [null, 7, { type: 7 }, { type: 'paragraph', children: 'a' }, { type: 'paragraph', children: [null, { text: 7 }, text('b')] }] as Block[],
    '<p></p><p>b</p>',
  ],
  ['an indent can be given in points', [{ type: 'paragraph', indent: '12pt' }], '<p style="text-indent:calc(32 * var(--rpx))"></p>'],
  ['a picture has the same relative width as in the editor', [{ type: 'image', src: '/a.png', style: { width: 150 } }], '<img src="/a.png" style="width:calc(300 * var(--rpx))">'],
  ['an address that isn\'t a text is left out', [{ type: 'image', src: { url: '/a.png' } }], '<img>'],
  ['texts aren\'t read as HTML', [{ type: 'link', href: '"><b>', children: [text('<script>&')] }], '<a href="&quot;&gt;&lt;b&gt;">&lt;script&gt;&amp;</a>'],
  ['unknown content is left out', [{}, { children: [text('a')] }, { type: 'paragraph', children: null }, { type: 'unheard-of', children: [text('b')] }], '<p></p><div>b</div>'],
])('%s', (_, blocks, html) => {
  expect(toHtml(blocks)).toBe(html)
})

// Escaping first turns each "&" into "&amp;". Only where a name and a semicolon follow is that
// undone, so "&nbsp;" survives and "A&B" stays escaped.
it('a plain text keeps its lines, and its entities are decoded', () => {
  expect(linesToHtml('1.&nbsp;修复 A&B\n2. 温度<a5')).toBe('<p>1.&nbsp;修复 A&amp;B</p><p>2. 温度&lt;a5</p>')
})

// In the second row "<b" is followed by a quote instead of a space or ">", so it is no tag even
// though the "<p" around it is one.
it.each([
  ['温度<a5', false, '温度&lt;a5'],
  ['<p title="a<b">温度<a5</p>', true, '<p title="a&lt;b">温度&lt;a5</p>'],
  ['好<br/>的<!-- x -->', true, '好<br/>的<!-- x -->'],
])('a tag differs from a comparison: %s', (text, hasTags, kept) => {
  expect([isHtml(text), keepLessThan(text)]).toEqual([hasTags, kept])
})
