/*
 * Feeds samples of what the back end may send to the readers and compares the results. A reader is
 * a function from a sent value to a value of the app, and functions such as `listOf` and `record`
 * build a reader from others, so the tables can treat plain and composed readers alike. The last
 * test passes a reader to `readOrReport` instead and checks what reaches the console.
 */
import { describe, expect, it, vi } from 'vitest'
import {
  alsoNamed, amount, byName, contentOf, dateOnly, dayFrom, fileIds, filledText, firstText, flag, idAsSent, listOf, number, oneOf,
  oneOrMoreOf, orElse, pageOf, record, seriesOf, text, textOrEmpty, time, typedText, withReceived,
} from '../readers'
import { readOrReport } from '../readOrReport'

describe('a value is read alike in every notation of the back end', () => {
  // A row holds a reader, several notations and the one value they must share. For `time` that is
  // the clock time at UTC+8: 1750227600 seconds is 06:20 UTC and becomes 14:20, while a text
  // without an offset keeps its hour.
  it.each([
    [text, [7, '7', '7  ', ' 7'], '7'],
    [typedText, ['　各位同事：\n'], '　各位同事：\n'],
    [number, [1.5, '1.5'], 1.5],
    [number, [0, '0'], 0],
    [amount, [1035.6, '1035.60', '1,035.60', '1035.60元', '1,035.60 元'], 1035.6],
    [amount, ['待核算', ' 待核算 '], '待核算'],
    [amount, [false, '', ' '], undefined],
    [time, ['2025-06-18 14:20:00', '2025-06-18T14:20:00', '2025-06-18T14:20:00.000'], '2025-06-18 14:20:00'],
    [time, [1750227600, 1750227600000, '1750227600', '1750227600000'], '2025-06-18 14:20:00'],
    [time, ['2025-06-18T14:20:00.000+08:00', '2025-06-18T06:20Z', '2025-06-18 06:20:00.0 +0000', '2025-06-17T23:20:00-07'], '2025-06-18 14:20:00'],
    [filledText, [0, '0', ' 0', false, 'false'], null],
    [time, ['14:20:00.0000000'], '14:20:00'],
    [time, [0, '0', ''], ''],
    [fileIds, ['7,8', [7, '8'], [{ id: 7, fileName: 'a.jpg' }, { id: '8' }]], '7,8'],
    [flag, [true, 1, '1', 'true'], true],
    [flag, [false, 0, '0', 'false'], false],
    [oneOf(0, 1), [1, '1'], 1],
    [oneOf('0', '1'), [1, '1'], '1'],
    [dateOnly, ['2025-06-08', '2025-06-08 00:00:00', '2025-06-08T00:00:00', '2025-06-07T16:00:00Z', 1749312000000, '2025-6-8', '2025/6/8'], '2025-06-08'],
    [dateOnly, ['06-18 14:20'], '06-18 14:20'],
    [listOf(number), [[1, 2], ['1', 2, null, '']], [1, 2]],
    [seriesOf(number), [[1, null, 2], ['1', '--', '2']], [1, undefined, 2]],
    [listOf(text), [['a'], { records: ['a'] }, { total: 1, details: ['a'] }, { page: { list: ['a'] } }, { machines: ['b'], taskList: ['a'] }], ['a']],
    [byName(number), [{ a: 1 }, { a: '1', b: null }], { a: 1 }],
    [contentOf(record({ id: text })), [{ id: 7 }, { success: true, data: { id: 7 } }], { id: '7' }],
    [pageOf(text), [
      { records: ['a'], total: 3 }, { orders: [], records: ['a'], total: '3' }, { page: { records: ['a'], total: 3 } },
      { success: true, data: { records: ['a'], total: 3 } }, { page: 1, data: ['a'], total: 3 },
    ], { records: ['a'], total: 3 }],
  ])('%s', (read, sent, value) => {
    // `toEqual` distinguishes null from undefined, but takes an undefined property for a missing
    // one.
    for (const one of sent) expect(read(one)).toEqual(value)
  })
})

// Digits alone don't make a timestamp: ten or thirteen of them are converted in the table above,
// but the eight and twelve here must stay.
it.each([
  '2025-06-18', '2025-06-18 14:20', '2025-06-18 10:00-12:00', '10:00-22:00', '14:20', '20250618', '202506181420', '06-18 早', '2025年6月18日',
])('%s isn\'t a date with a time, and stays as it is', sent => {
  expect(time(sent)).toBe(sent)
})

// The function stands for a type that no reader here accepts. `filledText` has two empty results:
// null for 0 or false in the first table, undefined here.
it.each([text, number, amount, flag, oneOf(0, 1), filledText, listOf(text), seriesOf(number), record({})])(
  'a missing value, null and a value of another type are read as nothing: %#',
  read => {
    for (const sent of [undefined, null, () => {}]) expect(read(sent)).toBeUndefined()
  },
)

// The first day supplies the missing month or year, and the result isn't before it: from
// 2025-06-28 on, "2日" can only be in July, and from 2024-12-28 on, "01-02" is in 2025.
it.each([
  ['2025-06-11', ['06月17日', '06-17', '17日', 17, '2025-06-17 00:00:00', '2025/6/17', '2025年6月17日'], '2025-06-17'],
  ['2025-06-28', ['2日', '07-02'], '2025-07-02'],
  ['2024-12-28', ['01-02'], '2025-01-02'],
  ['2025-06-11', ['', null, undefined, '合计'], undefined],
])('in figures from %s on, each of %j is the day %s', (first, sent, day) => {
  for (const one of sent) expect(dayFrom(first)(one)).toBe(day)
})

it('ids and whole records can be sent back as they came', () => {
  const read = withReceived(record({ id: idAsSent, group: text }))
  const sent = { id: 7, group: 3, remark: null }
  // `group` has a reader and becomes a text, `remark` has none and stays null, and `received`
  // holds the record as it came.
  expect(read(sent)).toEqual({ id: 7, group: '3', remark: null, received: sent })
  expect(read({ id: '7' })).toMatchObject({ id: '7' })
})

it('a record leaves out missing fields and keeps those without a reader', () => {
  const read = record({ id: textOrEmpty, kg: number, result: orElse(oneOf(0, 1), null), rows: listOf(record({ name: text })) })
  // Null is dropped as a field with a reader and as an element of `rows`, whereas the missing
  // `result` gets its default.
  expect(read({ id: 7, kg: null, rows: [{ name: 5 }, null], version: 3 }))
    .toEqual({ id: '7', result: null, rows: [{ name: '5' }], version: 3 })
  // `toEqual` would also accept `kg: undefined`, so the absence of the key needs its own check.
  expect('kg' in read({ kg: null })!).toBe(false)
})

it.each([
  [{ completeTime: '2025-06-18 14:20', finishTime: '2025-06-18 15:00' }, '2025-06-18 14:20'],
  [{ completeTime: null, endTime: 0, finishTime: '2025-06-18 15:00' }, '2025-06-18 15:00'],
  [{ completeTime: '' }, ''],
  [{}, undefined],
])('a field with several names is read from the first that has a value: %j', (sent, value) => {
  // The field's own name comes first, then the others in this order. In the second row null and 0
  // count as no value, so `finishTime` is used.
  const read = record({ completeTime: alsoNamed(time, 'endTime', 'finishTime') })
  expect(read(sent)?.completeTime).toBe(value)
  // `firstText` searches the sent record itself and returns an empty text where the reader leaves
  // the field undefined.
  expect(firstText(sent, 'completeTime', 'endTime', 'finishTime')).toBe(value ?? '')
})

it('a value that cannot be read is reported with its place, but not one that is empty or has another accepted shape', () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const read = listOf(record({ kg: number, name: textOrEmpty, state: orElse(oneOf(0, 1), null), people: oneOrMoreOf(text), isOpen: flag }))
  readOrReport(read, [
    { kg: '', name: null, people: 'a', state: '0' },
    { kg: '60S', name: {}, people: ['a'], state: 2, isOpen: 'no' },
  ], 'mesmultidata/frames')
  // The number in a place is the index in the list, from 0. The first record causes no report: its
  // empty values, the single text for `people`, the state "0" and the missing `isOpen` are all
  // acceptable.
  expect(report.mock.calls.flat()).toEqual([
    'Unreadable: mesmultidata/frames 1 kg: "60S"',
    'Unreadable: mesmultidata/frames 1 name: {}',
    'Unreadable: mesmultidata/frames 1 state: 2',
    'Unreadable: mesmultidata/frames 1 isOpen: "no"',
  ])
  report.mockRestore()
})
