/*
 * Checks how t fills placeholders and adds direction marks, using a few made-up texts merged into
 * the shared catalog.
 */
import { expect, test } from 'vitest'
import { t, addTexts, type Catalog } from '../t'

const sample = {
  plain: '再按一次退出应用',
  rank: '第{rank}名',
  twice: '{name}登录需要先开启设备的{name}功能',
  listed: '{0}-{1}-{01}-{name}',
  digits: '第{0}名',
  byName: '{name}نىڭ جاۋابى',
  ofShift: 'نۆۋەت {shift}',
}
addTexts(sample as unknown as Catalog)

/**
 * The looser signature admits the made-up keys and values that the types of t would reject.
 */
const lookUp = t as (key: string, ...values: unknown[]) => string

// In the listed text, {01} stays empty because a list has no index "01", and {name} stays as it is
// because lists fill only digits. The value {name}$& shows that inserted text is neither filled
// again nor read as a replacement pattern.
test.each([
  ['plain', [], '再按一次退出应用'],
  ['rank', [], '第{rank}名'],
  ['rank', [{ rank: 3 }], '第3名'],
  ['rank', [{ rank: 0 }], '第0名'],
  ['rank', [{ rank: null }], '第名'],
  ['rank', [{}], '第名'],
  ['rank', [null], '第名'],
  ['twice', [{ name: '{name}$&' }], '{name}$&登录需要先开启设备的{name}$&功能'],
  ['digits', [{ 0: true }], '第true名'],
  ['listed', [['甲']], '甲---{name}'],
  ['listed', ['甲', 2], '甲-2--{name}'],
  ['byName', [{ name: '艾力' }], '\u200f艾力نىڭ جاۋابى'], // Without the mark the text would run from left to right, like the name.
  ['byName', [{ name: 'ئەلى' }], 'ئەلىنىڭ جاۋابى'],
  ['ofShift', [{ shift: '06-18' }], 'نۆۋەت \u206806-18\u2069'], // Without the marks it would read 18-06.
  ['unknown.key', [], 'unknown.key'],
  ['unknown.key', [{ name: 1 }], 'unknown.key'],
])('the text %s with %j reads %s', (key, values, text) => {
  expect(lookUp(key, ...values)).toBe(text)
})

// Only a type check proves the title: there, the directive becomes an error once the key is
// accepted. At run time this merely checks that an unknown key is returned.
test('a mistyped key doesn\'t compile', () => {
  // @ts-expect-error the family holds `rank`
  expect(t('home_module.rnak')).toBe('home_module.rnak')
})
