/*
 * Compares the two JSON catalogs directly, without going through t. The Chinese keys decide what
 * the Uyghur catalog must hold, and a failure lists the keys concerned.
 */
import { expect, test } from 'vitest'
import type { TextKey } from '../t'
import uyghur from '../ug-CN.json'
import chinese from '../zh-CN.json'

const keys = Object.keys(chinese) as TextKey[]
/** The Uyghur text of a key. Empty if it is missing, so that the first test names the key. */
const inUyghur = (key: string) => (uyghur as Record<string, string>)[key] ?? ''
/**
 * Sorted, because word order differs between languages. Repeated placeholders stay in the list, so
 * their number has to match too.
 */
const placeholders = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort()

test('both catalogs have the same keys, each with a text', () => {
  // The order of the keys counts as well, since toEqual compares arrays place by place.
  expect(Object.keys(uyghur)).toEqual(keys)
  expect(keys.filter(key => !chinese[key] || !inUyghur(key))).toEqual([])
})

test('a Uyghur text has the placeholders of its Chinese counterpart', () => {
  expect(keys.map(key => [key, placeholders(inUyghur(key))]))
    .toEqual(keys.map(key => [key, placeholders(chinese[key])]))
})

test('Uyghur texts contain Chinese characters only to name the language', () => {
  expect(keys.filter(key => /\p{Script=Han}/u.test(inUyghur(key))))
    .toEqual(['chineseUighur', 'chinese_login', 'hanYu'])
})

test('a term has one translation in Uyghur', () => {
  // Matches anywhere in a text, so a longer word that contains one of these fails too.
  const others = /ئىسمېنا|نۆۋەتچىلىك|سۈرت|پارول|نورمالسىز|ئارقىدا قالغان دىڭزى|گوروھ|تونا|خىزمەتچى نومۇر|ئىش نومۇر/
  expect(keys.filter(key => others.test(inUyghur(key)))).toEqual([])
})
