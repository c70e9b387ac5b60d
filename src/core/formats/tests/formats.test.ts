/*
 * Checks the formatters through tables of inputs and expected texts, each row passed to one
 * function and compared exactly. The expected texts are Chinese, so they hold only while the
 * locale is zh-CN; in another one `formatDuration` would join its parts with spaces. Shift names
 * also link two functions: what `startOfShift` writes must be readable by `shiftNameAt`.
 */
import { describe, expect, test, vi } from 'vitest'
import {
  buildMonthOptions, buildMonthValues, compareMachineCode, displayText, displayValue, formatCurrency, formatDateTime,
  formatDuration, formatMachineNumbers, formatShiftLabel, formatTendedMachines, formatWithForeignYear, getDisplayMachineLabel,
  normalizeShiftName, shiftNameAt, shortShiftName, startOfShift, toSeconds,
} from '..'

// A plain number as format is the precision. A divisor of 0 gives Infinity for 25000 and NaN for
// 0, and both end as the placeholder, without the suffix. -0.001 is rounded to "-0.00" first and
// then loses its minus. "1,234" isn't read as a number because of its comma.
test.each<[unknown, Parameters<typeof displayValue>[1], string]>([
  [12.345, 1, '12.3'],
  ['12.50', undefined, '12.5'],
  [' -.5 ', 2, '-0.50'],
  [1.7999999999999998, undefined, '1.8'],
  [0, 2, '0.00'],
  [-0.001, 2, '0.00'],
  [1234567.891, 2, '1,234,567.89'],
  [-123456, { suffix: 'kg' }, '-123,456kg'],
  [-123456, { thousandSeparator: false }, '-123456'],
  [25000, { divisor: 10000, precision: 2, suffix: '万' }, '2.50万'],
  [25000, { divisor: 0, suffix: '万' }, '--'],
  [0, { divisor: 0 }, '--'],
  ['1,234', 0, '--'],
  ['', 0, '--'],
  [null, { placeholder: '', suffix: '%' }, ''],
  [NaN, 1, '--'],
  [Infinity, 1, '--'],
  [true, 1, '--'],
])('the figure %j as %j reads %s', (value, format, text) => {
  expect(displayValue(value, format)).toBe(text)
})

// A text as format is the suffix. "--" comes back unchanged and without "元", while null gives an
// empty text, not the placeholder of `displayValue`.
test.each([
  [1234.5, undefined, '1,234.50'],
  ['-1234567.891', '元', '-1,234,567.89元'],
  [80, { precision: 0, prefix: '¥' }, '¥80'],
  ['--', '元', '--'],
  [null, '元', ''],
])('the amount %j as %j reads %s', (value, format, text) => {
  expect(formatCurrency(value, format)).toBe(text)
})

test('a missing text is replaced by its placeholder', () => {
  expect([displayText('细纱'), displayText(''), displayText(null, '无')]).toEqual(['细纱', '--', '无'])
})

// A bare time of day is cut to the length of the pattern from "HH" on: 8 characters for
// "HH:mm:ss", 5 for "HH:mm". A pattern without "HH" has nothing to cut, so "23:58:10" is parsed as
// a date, which fails.
test.each([
  ['2025-06-08 09:05:03', 'yyyy-MM-dd HH:mm:ss', '2025-06-08 09:05:03'],
  ['2025-06-08', 'M月d日', '6月8日'],
  [new Date(2025, 5, 8, 9, 5).getTime(), 'MM-dd HH:mm', '06-08 09:05'],
  ['23:58:10', 'MM-dd HH:mm:ss', '23:58:10'],
  ['23:58:10', 'HH:mm', '23:58'],
  ['23:58:10', 'MM-dd', '--'],
  ['暂无排班', 'HH:mm', '--'],
  ['', 'HH:mm', '--'],
  [null, { format: 'YYYY-MM', fallback: '' }, ''],
])('the time %j as %j reads %s', (time, format, text) => {
  expect(formatDateTime(time, format)).toBe(text)
})

// The first row takes its year from the clock, so it stays valid in later years.
test.each([
  [`${new Date().getFullYear()}-06-18 13:35:00`, '06-18 13:35'],
  ['2019-06-18 13:35:00', '2019-06-18 13:35'],
  ['06-18 13:35', '06-18 13:35'],
])('the time %s has its year in front only if that is known and another one', (time, text) => {
  expect(formatWithForeignYear(time, 'MM-dd HH:mm')).toBe(text)
})

// "3661" has neither unit nor colon and counts as seconds. "00:45" is 45 seconds, not minutes, so
// both parts are zero and only the last is written.
test.each([
  [0, 'days', '0秒'],
  [59.9, 'days', '59秒'],
  [90, 'days', '1分'],
  [86400 + 60, 'days', '1天1分'],
  ['3661', 'days', '1小时1分'],
  [-1, 'days', '--'],
  [' ', 'days', '--'],
  [undefined, 'days', '--'],
  ['01:05:00', 'hours', '1小时5分钟'],
  ['00:45', 'hours', '0分钟'],
  [93600, 'hours', '26小时'],
  ['2小时', 'hours', '2小时'],
] as const)('%j seconds in the format "%s" read %s', (time, style, text) => {
  expect(formatDuration(time, style)).toBe(text)
})

// In "2.5小时" the pattern skips "小" to reach the unit "时": 2.5 * 3600 = 9000.
test.each([
  ['01:05:00', 3900],
  ['1小时5分', 3900],
  ['2.5小时', 9000],
])('the duration "%s" has %i seconds', (time, seconds) => {
  expect(toSeconds(time)).toBe(seconds)
})

// A placeholder such as "网络超时" returns before the shift is appended; other unreadable dates, such
// as "昨天", keep it.
test.each([
  ['2025-06-18 10:00:00', '早班', '06-18 早'],
  ['2025-06-18', '白班', '06-18 早'],
  ['2025-06-18', '早班(清洁工)', '06-18 早'],
  ['2025/6/8', '晚班', '06-08 晚'],
  ['2025-06-18', '', '06-18'],
  ['', '晚班', '晚'],
  ['昨天', '晚班', '昨天 晚'],
  ['网络超时', '晚班', '网络超时'],
])('the shift %j %j reads %s', (date, name, label) => {
  expect(formatShiftLabel(date, name)).toBe(label)
})

test.each([['早班', '早'], ['晚班', '晚'], ['白班', '白班']])('lists with day workers show %s as %s', (name, shown) => expect(shortShiftName(name)).toBe(shown))

test('a shift without a name has no label', () => expect(normalizeShiftName(undefined)).toBe(''))

// The early shift includes 10:00 and excludes 22:00. Clock texts are compared as strings, which
// works because hours have two digits.
test.each([
  ['2025-06-18 09:59:59', '晚班'],
  ['2025-06-18 10:00:00', '早班'],
  ['2025-06-18 21:59:59', '早班'],
  ['2025-06-18 22:00:00', '晚班'],
])('at %s the %s runs', (time, name) => expect(shiftNameAt(time)).toBe(name))

test.each([['早班', '早班'], ['晚班', '晚班'], ['Night', '晚班']])('the shift %s begins while the %s runs', (name, running) => {
  expect(shiftNameAt(startOfShift('2025-06-18', name))).toBe(running)
})

describe('machine numbers', () => {
  test('are sorted as people look for them', () => {
    // "1" and "01" are the same number, so the shorter text goes first. Capitals rank before small
    // letters, and Chinese characters after both.
    const inOrder = ['1', '01', '1A', '2', '2-1', '2-10', '10', 'A2', 'A10', 'L1', 'R1', 'b1', '清花1', '']
    // Sorting the reversed list too shows that the order comes from the comparison, not from the
    // input.
    for (const machines of [inOrder, [...inOrder].reverse()]) expect([...machines].sort(compareMachineCode)).toEqual(inOrder)
    expect(compareMachineCode(' 7 ', 7)).toBe(0)
  })

  // An undefined second argument makes the default apply, so the process is then read from
  // `workProcedureName`.
  test.each([
    [{ machineNo: ' 12 ', machineName: '细纱12号' }, undefined, '12'],
    [{ machineName: '细纱12号 ' }, undefined, '细纱12号'],
    [{ machineNo: '3', machineName: '3号 A线', workProcedureName: '清花' }, undefined, '3A'],
    [{ machineNo: '3', machineName: '3号A线' }, '清花工序', '3A'],
    [{ machineNo: '3A', machineName: '3号A线' }, '清花工序', '3A'],
    [{ machineNo: '1', machineName: '1号B抓棉机', workProcedureName: '抓棉工序' }, undefined, '1B'],
    [{ machineNo: '3', machineName: '3号', workProcedureName: '清花' }, undefined, '3'],
    [{ machineNo: '3', machineName: '3号A线' }, undefined, '3A'],
    [{ machineNo: '3', machineName: '3号细纱机' }, undefined, '3'],
    [{ machineNo: '3', machineName: '3号A', workProcedureName: '细纱' }, undefined, '3'],
    [{}, undefined, ''],
  ])('for %j in the process %j read %s', (machine, process, label) => {
    expect(getDisplayMachineLabel(machine, process)).toBe(label)
  })
})

describe('a list of months', () => {
  test('goes back from the present one', () => {
    vi.useFakeTimers({ now: new Date(2025, 1, 28) })
    expect(buildMonthValues({ count: 3 })).toEqual(['2025-02', '2025-01', '2024-12'])
    vi.useRealTimers()
  })

  test('includes the month that is always offered', () => {
    // On the 31st, stepping back by month must not spill over: `buildMonthOptions` starts from the
    // first day, so April isn't skipped.
    const baseDate = new Date(2025, 4, 31)
    expect(buildMonthOptions({ count: 2, baseDate, includeValue: '2023-01' })).toEqual([
      { label: '2023-01', value: '2023-01' },
      { label: '2025年5月', value: '2025-05' },
      { label: '2025年4月', value: '2025-04' },
    ])
    expect(buildMonthValues({ count: 2, baseDate, includeValue: '2025-04' })).toEqual(['2025-05', '2025-04'])
  })
})

// Only three or more neighbours become a range, so 1 and 2 stay apart. "2A" has no plain number
// and can't continue a run.
test.each([
  ['3,1,2,12', '1–3、12'],
  [['1', '2', '2A', null, ' '], '1、2、2A'],
  [['1 (1)', '2(1)', '3 (1)', '4 (0.5)'], '1–3 (1)、4 (0.5)'],
  [['精梳 2', '末并 3', '末并 1', '末并 2', '末并 7'], '末并 1–3、7、精梳 2'],
  [undefined, ''],
])('the machine numbers %j read %s', (codes, text) => {
  expect(formatMachineNumbers(codes)).toBe(text)
})

test('a repeated number among tended machines is that of another process', () => {
  expect(formatTendedMachines('1,2,3,15,16,1,2')).toBe('1–3、15、16、1、2')
  // The second "2" and "1" go to a second process, giving 2, 1, 3 and 2, 1, each sorted on its
  // own.
  expect(formatTendedMachines(['2', '2', '1', '1', '3'])).toBe('1–3、1、2')
})
