/*
 * Checks the logic behind the pickers without a page: how names become initials, how people are
 * grouped, ranked and reached by letter, and how machines become options that a typed text finds.
 * The machine tests share one list of options made from deliberately incomplete records.
 */
import { describe, expect, it } from 'vitest'
import { groupByInitial, lettersWith, nearestLetter } from '../groups'
import { initialsOf } from '../initials'
import { findByNumber, findOptions, toMachinePickerOptions, toProcessMachineOptions, toSimplePickerOptions } from '../options'

// Each character gives one sign, so a space, a digit or the dot in a name becomes #. 单 is read as
// a family name, with S.
it.each([
  ['丁七三', 'DQS'],
  ['解海燕', 'XHY'],
  ['单秀英', 'SXY'],
  ['阿依古丽·买买提', 'AYGL#MMT'],
  ['rahim 2', 'RAHIM##'],
  ['', ''],
])('the name %s is found by %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})

describe('people listed by their initials', () => {
  const found = (names: string[], keyword?: string) =>
    groupByInitial(names.map((name, place) => ({ value: String(place), name, keywords: [`1000${place}`], row: name })), keyword)
      .map(({ letter, entries }) => `${letter}: ${entries.map(({ name }) => name).join(' ')}`)

  // For "ds", 丁三 has the initials DS and scores 110. 丁七三 has DQS, with one letter skipped, and
  // scores 50 - 5 + 10 = 55. Equal scores keep the order of the list, as 丁七三 and 王强 do for "q".
  it.each([
    ['are all listed in the order of the letters', undefined, ['A: 阿依', 'D: 丁七三 丁三', 'Q: 钱多', 'W: 王强', '#: 3号']],
    ['are found by adjacent initials before separate ones', 'ds', ['D: 丁三 丁七三']],
    ['are found by a part of the name before initials', ' 三 ', ['D: 丁七三 丁三']],
    ['begin with the group of the best match', 'q', ['Q: 钱多', 'D: 丁七三', 'W: 王强']],
    ['are found by other fields', '10003', ['A: 阿依']],
    ['can be none', 'zz', []],
  ])('%s', (_, keyword, groups) => {
    expect(found(['丁七三', '王强', '丁三', '阿依', '3号', '钱多'], keyword)).toEqual(groups)
  })

  it('have Latin names among the letters', () => {
    expect(found(['Umar', '王强', 'Ismail', '7号', '解海燕'])).toEqual(['I: Ismail', 'U: Umar', 'W: 王强', 'X: 解海燕', '#: 7号'])
    expect(lettersWith(['I', 'U', '#']).join('')).toBe('ABCDEFGHIJKLMNOPQRSTUWXYZ#')
  })

  it.each([
    ['J', ['H', 'K'], 'H'],
    ['Z', ['A', '#'], '#'],
    ['B', [], undefined],
    ['W', ['T', 'U'], 'U'],
  ])('go from a tap on %s among %j to %s', (tapped, present, reached) => {
    expect(nearestLetter(tapped, present)).toBe(reached)
  })
})

describe('machines to select', () => {
  // A number 0 is a valid label, while null is not. The second record has no label and the third
  // no value, so both drop out. The spaces around 12 are trimmed.
  const machines = [
    { id: 7, no: 0, name: 'A12号细纱机' },
    { id: 8, no: null, name: '备用' },
    { id: null, no: 3, name: '' },
    { id: 9, no: ' 12 ', name: null },
  ]
  const options = toMachinePickerOptions(machines, {
    getValue: ({ id }) => id,
    getLabel: ({ no }) => no,
    getKeywords: ({ name }) => [name],
  })

  it('need a value and a label', () => {
    expect(options.map(({ value, label }) => [value, label])).toEqual([['7', '0'], ['9', '12']])
    expect(toSimplePickerOptions([' 3 ', '', null, 0])).toEqual([{ value: '3', label: '3' }, { value: '0', label: '0' }])
  })

  // An empty id counts as missing and gives way to the code. With neither, the label has to tell
  // the machines apart.
  it.each([
    ['ids', { machineId: 7, machineCode: 'BP-1' }, { machineId: 8, machineCode: 'BP-2' }, ['7', '8']],
    ['codes', { machineId: '', machineCode: 'BP-1' }, { machineCode: 'BP-2' }, ['BP-1', 'BP-2']],
    ['labels', {}, {}, ['1A', '1B']],
  ])('are told apart by their %s, although neighbours share a number', (_, one, other, values) => {
    const pluckers = [{ ...one, machineNo: '1', machineName: '1号A抓棉机' }, { ...other, machineNo: '1', machineName: '1号B抓棉机' }]
    expect(toProcessMachineOptions(pluckers, '抓棉').map(({ value }) => value)).toEqual(values)
  })

  it.each([['a12', ['0']], ['12', ['0', '12']], ['  ', ['0', '12']], ['x', []]])('are found for "%s": %j', (keyword, labels) => {
    expect(findOptions(options, keyword).map(({ label }) => label)).toEqual(labels)
  })

  // "14" is chosen because only beginnings count, and 114 doesn't begin with it. An empty text
  // begins all six numbers, so it chooses none.
  it.each<[string, string | undefined, string]>([
    ['14', '14', 'even if 114 contains it'],
    ['11', undefined, 'while it may be the beginning of 114'],
    [' 5 ', '5预', 'even if the tile says more'],
    ['7', undefined, 'while two machines have it'],
    ['', undefined, 'while nothing is typed'],
  ])('are chosen by the typed number "%s": %s, %s', (typed, label, _) => {
    // The digits alone serve as keyword, which is how "5" equals a text of 5预 exactly.
    const numbered = ['11', '14', '114', '5预', '7预', '7末'].map(label => ({ value: label, label, keywords: [label.replace(/\D/, '')] }))
    expect(findByNumber(numbered, typed)?.label).toBe(label)
  })
})
