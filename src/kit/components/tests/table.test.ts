/*
 * Checks how a table gets its texts and widths, without a browser. cellText and headOf give the
 * texts, measure turns columns and rows into needs with the help of a function for text widths,
 * share places these needs into the tracks of a room, and layOut gives the tracks and the width
 * for CSS. Needs and rooms are in ems, and the font size turns them into pixels. Many tests write
 * the needs by hand, so that their sums can be followed.
 */
import { expect, it } from 'vitest'
import { now } from '@/platform/clock'
import { cellText, headOf, type Column, type ColumnOptions } from '../table/column'
import { layOut, measure, share, getCellPositions } from '../table/widths'
import { addWordBreaks } from '../words'

/** Measures texts as the browser would, with typical widths of letters. */
const widthOf = (text: string) =>
  [...text].reduce((width, letter) => width + (/[\u2e80-\ufaff]/.test(letter) ? 1 : /[\s/.,:|()-]/.test(letter) ? 0.35 : 0.58), 0)
interface Row { name?: string | null, count?: number | null }

const measured = (columns: readonly Column<Row>[], rows: readonly Row[]) => measure(columns, rows, widthOf)

/**
 * Times of the current year are shown without it, so the examples take the year from the clock and
 * hold in any year.
 */
const thisYear = now().getFullYear()

it.each<[string, Partial<ColumnOptions<Row>>, Row, string]>([
  ['the value 0 is shown', { key: 'count' }, { count: 0 }, '0'],
  ['a number has separators', { key: 'count' }, { count: 17665 }, '17,665'],
  ['a missing value isn\'t shown as 0', { key: 'count' }, { count: null }, '--'],
  ['an empty text counts as missing', { key: 'name' }, { name: '' }, '--'],
  ['a badge stands alone, also without a text', { key: 'name', badge: () => undefined }, { name: 'true' }, ''],
  ['a badge stands below a text that the column asks for', { value: row => row.name, badge: () => undefined }, { name: '101' }, '101'],
  ['a figure has its decimals', { key: 'count', figure: 2 }, { count: 0 }, '0.00'],
  ['a missing figure has no decimals', { key: 'count', figure: 2 }, { count: null }, '--'],
  ['a time is shown as day and minute', { key: 'name', time: true }, { name: `${thisYear}-06-18 10:41:07` }, '06-18 10:41'],
  ['a time of another year has its year', { key: 'name', time: true }, { name: `${thisYear - 1}-12-31 10:41:07` }, `${thisYear - 1}-12-31 10:41`],
  ['a rank counts the rows', { format: (_, place) => `${place}` }, {}, '3'],
  ['a column can have its own format', { key: 'count', format: row => `${row.count}天前` }, { count: 0 }, '0天前'],
])('%s', (_, column, row, text) => {
  // The case comes last and overrides the empty key and title. The place 3 matters only to the
  // rank.
  expect(cellText({ key: '', title: '', ...column }, row, 3)).toBe(text)
})

// Brackets at the end of a title become its second line, unless a unit is given or nothing would
// be left before them, as in (L/R).
it.each([
  ['产量(kg)', undefined, ['产量', 'kg']],
  ['ئۈنۈم (%)', undefined, ['ئۈنۈم', '%']],
  ['产量(kg)', '(班)', ['产量(kg)', '班']],
  ['(L/R)', undefined, ['(L/R)', undefined]],
])('the header %s with the unit %s has the lines %j', (title, unit, lines) => {
  expect(Object.values(headOf({ key: '', title, unit }))).toEqual(lines)
})

it.each<[string, number, Record<string, string>]>([
  ['eight columns of figures', 336, { 机台: '120', 实时断头: '13 / 12', 当班断头: '149', 启动断头: '7', 空锭: '10', 落后锭: '2', 弱捻锭: '3', 上次揩车: '13天前' }],
  ['reports within a card', 314, { 机台: '88', 故障描述: '粗纱架不转', 报修时间: '06-12 15:52', 抢单时间: '06-12 15:59', 抢单人: '阿孜古丽·吐尔逊', 状态: '已完成' }],
])('a small phone shows %s side by side', (_, room, texts) => {
  const columns = Object.entries(texts).map(([title, text]): Column<Row> => ({
    key: title,
    title,
    prose: title === '故障描述',
    format: () => text,
  }))
  const font = 14
  // A width of 100% means that the table fits its room; otherwise layOut gives pixels and the
  // table is wider than the view.
  expect(layOut(measured(columns, [{}]), room / font, font).width).toBe('100%')
})

it('a long word without spaces is broken if the columns wouldn\'t fit otherwise', () => {
  // The number has 31 characters of 0.58, about 18 ems. With 4 and 2 ems for the other two headers
  // that is more than the 22.4 ems of the room, so the columns fit only if it breaks.
  const columns = ['批次', '检验批号', '包数'].map((title, place): Column<Row> => ({
    key: title, title, format: () => place ? '12' : 'CN20250618XJ0000471182230099XYZ',
  }))
  expect(layOut(measured(columns, [{}]), 314 / 14, 14).width).toBe('100%')
})

it('a column of a given width shows whole words as long as all columns fit', () => {
  const texts = { machineNo: '103', taskDesc: 'شامالدۇرغۇچ ئايلانمايدۇ', reporterTime: '06-18 13:43', isStop: 'توختىمىغان', state: 'رېمونتتا' }
  const columns = Object.entries(texts).map(([key, text]): Column<Row> => ({
    key, title: '', format: () => text, joins: key === 'isStop', ...key === 'taskDesc' && { prose: true, width: 3.6 },
  }))
  const widthIn = (room: number) => share(measured(columns, [{}]), room).needs[1]!.squeezed
  expect(widthIn(26)).toBeGreaterThan(widthOf('شامالدۇرغۇچ'))
  // In the narrow room the column falls back to its given width, 3.6 ems and the 0.52 added around
  // the text.
  expect(widthIn(19)).toBeCloseTo(4.12)
})

it('a short word stays whole where the browser draws each character wider than an em', () => {
  const widened = (text: string) => 1.04 * widthOf(text)
  const [state] = measure<Row>([{ key: 'name', title: '类型' }], [{ name: '未停车' }], widened)
  // Three characters measure 3 × 1.04 = 3.12 ems here. Counting an em for each would be too
  // little, and the word would break.
  expect(state!.squeezed).toBeGreaterThan(widened('未停车') + 0.5)
})

it('a column has room for the bold letters of coloured texts, also before a text gets its colour', () => {
  const widthWith = (tone?: () => undefined) => {
    const columns: Column<Row>[] = [{ key: 'name', title: '' }, { key: 'count', title: '', format: () => '10:03', tone }]
    return measure(columns, [{}], (text, isBold) => text.length * (isBold ? 0.7 : 0.6))[1]!.squeezed
  }
  // Five characters take 5 × 0.7 = 3.5 ems in bold and 3 otherwise. The tone returns undefined, so
  // having the function is enough to reserve the room, and the width doesn't jump when a colour
  // appears.
  expect(widthWith(() => undefined) - widthWith()).toBeCloseTo(0.5)
})

it('columns share a place only as far as needed to show all of them', () => {
  const need = { isProse: false, stays: false, squeezed: 4, least: 4, wish: 4 }
  // The columns take 4 + 4 + 4 + 6 + 4 = 22 ems side by side. In 21 the first one marked with
  // joins goes below its neighbour, which leaves 18. In 14 the second does too, and the shared
  // place is as wide as its widest column: 4 + 6 + 4.
  const needs = [need, { ...need, joins: true }, need, { ...need, squeezed: 6, joins: true }, need]
  const shared = (room: number) => share(needs, room)
  expect(shared(22).tracks).toEqual([0, 1, 2, 3, 4])
  expect(shared(21).tracks).toEqual([0, 0, 1, 2, 3])
  expect(shared(14)).toMatchObject({ tracks: [0, 0, 1, 1, 2], needs: [{ squeezed: 4 }, { squeezed: 6 }, { squeezed: 4 }] })
  expect(share(needs, 22, [0, 0, 1, 2, 3]).tracks).toEqual([0, 0, 1, 2, 3]) // Columns that share a place keep it.
  // A shared place has two rows with a column in each, while a column alone spans both of them.
  expect(getCellPositions([0, 0, 1])).toEqual([
    { gridArea: '1 / 1 / span 1', side: 'above' },
    { gridArea: '2 / 1 / span 1', side: 'below' },
    { gridArea: '1 / 2 / span 2' },
  ])
})

// A track takes 4 ems, so a room of 24 holds six and one of 8 holds two. Once the column marked
// with joins is below its neighbour, others have to share as well, but the last one keeps its
// track to itself.
it.each([
  [24, [0, 1, 2, 3, 4, 5]],
  [20, [0, 0, 1, 2, 3, 4]],
  [16, [0, 0, 1, 2, 2, 3]],
  [12, [0, 0, 1, 1, 1, 2]],
  [8, [0, 0, 0, 0, 0, 1]],
])('a column that stays in view doesn\'t cover the others in a room of %i ems, and machines stand alone if possible', (room, tracks) => {
  const need = { isProse: false, stays: false, squeezed: 4, least: 4, wish: 4 }
  expect(share([need, { ...need, joins: true }, need, need, need, { ...need, stays: true }], room).tracks).toEqual(tracks)
})

it('a column above one that stays in view also stays apart from the columns before it', () => {
  const need = { isProse: false, stays: false, squeezed: 4, least: 4, wish: 4 }
  expect(share([need, need, need, need, { ...need, stays: true, joins: true }], 12).tracks).toEqual([0, 1, 1, 2, 2])
})

// A time needs 6 ems to stay on one line. With the times below each other the tracks take 4 + 4 +
// 6 + 4 = 18. In 17 the description moves above them, which leaves 4 + 6 + 4 = 14. Without a
// column that stays in view, the four tracks are kept even in 17.
it('a description goes above two times that would each take two lines below each other', () => {
  const need = { isProse: false, stays: false, squeezed: 4, least: 4, wish: 4 }
  const time = { ...need, line: 6 }
  const needs = [need, need, time, { ...time, joins: true }, { ...need, stays: true }]
  expect(share(needs, 18).tracks).toEqual([0, 1, 2, 2, 3])
  expect(share(needs, 17).tracks).toEqual([0, 1, 1, 1, 2])
  expect(share(needs.map(({ stays, ...others }) => ({ ...others, stays: false })), 17).tracks).toEqual([0, 1, 2, 2, 3])
})

it('each word below a check box has room beside it', () => {
  const below = (name: string, text: string): Column<Row> => ({ key: name, title: name, format: () => text, joins: true })
  const machine: Column<Row> = { key: 'name', title: '机台', check: () => false }
  const needs = measured([machine, below('工序', '细纱'), below('车间', '纺二厂')], [{ name: '56' }])
  // All three columns share one place. Its width adds 1.6 for the check box to the 3 of the widest
  // word, 纺二厂, although that word stands below the box's own row.
  expect(share(needs, 5).needs.map(({ squeezed }) => squeezed)).toEqual([expect.closeTo(0.52 + 1.6 + 3)])
})

it('words are broken before a day is separated from its time', () => {
  const need = { isProse: false, stays: false, squeezed: 4, least: 4, wish: 4 }
  const needs = [need, { ...need, line: 7, isInWords: true, joins: true }, need, { ...need, line: 6, joins: true }]
  // In 13 ems both lines stay whole, 7 + 6. In 11 the words give way first, 4 + 6, and only in 9
  // does the time shrink to 4 too.
  expect([13, 11, 9].map(room => share(needs, room).needs.map(({ squeezed }) => squeezed))).toEqual([[7, 6], [4, 6], [4, 4]])
})

it('columns share a place before a cell becomes a stack of single words', () => {
  const columns: Column<Row>[] = [
    { key: 'name', title: 'ماشىنا' },
    { key: 'item', title: 'ئاسراش تۈرى', prose: false, format: () => '吸棉风机轴承加油', badge: () => ({ text: 'ۋاقتى ئاز قالدى' }) },
    { key: 'kind', title: 'ئاسراش تىپى', prose: false, format: () => 'زاپچاس ئالماشتۇرۇش', joins: true },
    { key: 'state', title: 'ھالەت', format: () => 'قوشۇلۇش' },
  ]
  const needs = measured(columns, [{ name: '109' }])
  const sideBySide = needs.reduce((room, { squeezed }) => room + squeezed, 0)
  // This room would just hold the four columns at their narrowest, with their texts broken as far
  // as possible. Two of them share a place instead, and 4 more ems are enough to set all side by
  // side.
  expect(share(needs, sideBySide).tracks).toEqual([0, 1, 1, 2])
  expect(share(needs, sideBySide + 4).tracks).toEqual([0, 1, 2, 3])
})

// Squeezed to 0.7, the columns take 18.55 ems and fit into 20. In 17 the staying column leaves 13,
// which the first three fill, so the width is 13 + 6.5 + 4 = 23.5 ems. In 15 the first two leave 4
// ems, nearly half of the third, and the sum of 26.5 is kept. In 12 only 1 em would be left, so it
// goes to the first two: 27.5.
it.each([
  [20, '100%', 'all fit'],
  [17, '235.0px', 'narrower texts bring one more column into view'],
  [15, '265.0px', 'half a column shows that there is more'],
  [12, '275.0px', 'less than that gives its room to the columns before it'],
])('a table %i ems wide has the width %s: %s', (room, width) => {
  const need = (least: number, stays = false) => ({ isProse: false, stays, squeezed: least * 0.7, least, wish: least })
  expect(layOut([need(4), need(3), need(9), need(6.5), need(4, true)], room, 10).width).toBe(width)
})

it('the last visible column is cut off if no other sign shows that there are more', () => {
  const figures = { isProse: false, stays: false, squeezed: 5, least: 5, wish: 5 }
  // Three columns of 5 ems would end 1 em before the edge and look complete. The first two are
  // widened to 6.25, so 3.5 ems remain for the third and it is visibly cut.
  expect(layOut([figures, figures, figures, figures], 16, 10)).toEqual({ tracks: '62.5px 62.5px 50.0px 50.0px', width: '225.0px', isCut: true })
})

// The bars mark where a zero-width space is expected, at which a browser may break the line. A
// case without bars must come back in one piece.
it.each([
  '计划|揩车|时间', '生头前|清洁|用时', '牵伸|部位|保养', '千锭时|断头', '点开始人', '当班|接头数', '1.95|万转', '机台|绑定|报错|审批', '完成率', '2小时|24分',
  '吸棉|风机|(台)', '条并卷|(吨)',
  '细纱|挡车工', '抓棉|当班|上盘', '半熟条|g/5m', '条干|CV%', '1号A抓棉机', '37×|28×|0.8',
])('a line breaks only between the words of %s', parts => {
  expect(addWordBreaks(parts.replaceAll('|', '')).split('\u200b')).toEqual(parts.split('|'))
})

// Width doesn't decide: زاپچاس ئالماشتۇرۇش takes about 10 ems by widthOf and is no sentence, while
// the 7 ems of 皮辊表面有划痕 are one.
it.each([
  ['皮辊表面有划痕', true],
  ['دەسلەپكى قوشۇش', false],
  ['زاپچاس ئالماشتۇرۇش', false],
  ['ماشىنا توختاپ قالدى، تەكشۈرۈپ بېقىڭ', true],
])('the text %s is a sentence: %s', (text, isProse) => {
  expect(measured([{ key: 'name', title: '' }], [{ name: text }])[0]!.isProse).toBe(isProse)
})

it('sentences get the space that figures leave', () => {
  const columns: Column<Row>[] = [{ key: 'count', title: '数量' }, { key: 'name', title: '故障描述' }]
  const [figures, sentences] = measured(columns, [{ count: 12, name: '右侧12号锭子不转，锭带脱落' }])
  expect(sentences!.wish / figures!.wish).toBeGreaterThan(3)
  expect([figures!.isProse, sentences!.isProse]).toEqual([false, true])
})

it('a column is wide enough for its state in bold, also after its width was rounded', () => {
  const [plain, bold, padding] = [5, 5.634, 0.5]
  const columns: Column<Row>[] = [{ key: 'name', title: '' }, { key: 'count', title: '', badge: () => ({ text: 'ئوڭشالمىغان' }) }]
  const needs = measure(columns, [{ name: '1' }], (text, isStrong) => text && (isStrong ? bold : plain) || 0)
  // The state needs 5.634 + 0.5 = 6.134 ems, or 110.412 pixels at a font size of 18. Rounded down
  // to 110.4 that would be slightly too narrow, and the bold word would no longer fit.
  const widths = layOut(needs, 40, 18).tracks.match(/[\d.]+(?=px)/g)!.map(width => Number(width) / 18)
  expect(widths[1]).toBeGreaterThanOrEqual(bold + padding)
})
