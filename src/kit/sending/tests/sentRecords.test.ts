/*
 * Checks how records from the back end are compared with what was sent: by their fields, by keys
 * that tell new records from earlier ones, and by their files.
 */
import { expect, it } from 'vitest'
import { agreesWith, isAmongFiles, keysOf } from '../sentRecords'

it.each([
  ['leaves it out', {}],
  ['writes null', { text: null }],
  ['writes an empty text', { text: '' }],
  ['trims it', { text: '12' }],
  ['turns it into a number', { text: 12 }],
])('a field agrees with the sent one if the back end %s', (_, record) => {
  // The sent '12 ' agrees with a missing, empty, trimmed or numeric value, yet a different text
  // such as '13' rules the record out.
  expect(agreesWith({ text: '12 ' })(record)).toBe(true)
  expect(agreesWith({ text: '12 ' })({ text: '13' })).toBe(false)
})

it.each([
  ['ids', { id: 2 }, { id: 1 }],
  ['times', { createTime: '2025-06-18 14:21:00' }, { createTime: '2025-06-18 14:20:00' }],
  ['equal times', { createTime: '2025-06-18 14:20' }, { createTime: '2025-06-18 14:20' }],
  ['neither ids nor times', {}, {}],
])('a new record has a new key in a list with %s', (_, added, earlier) => {
  const before = keysOf([earlier])
  // Even records with equal times, or with nothing to tell them apart, must yield one key that
  // wasn't there before.
  expect(keysOf([added, earlier]).filter(key => !before.includes(key))).toHaveLength(1)
  expect(keysOf([earlier])).toEqual(before)
})

it('a form counts neither as sent nor as missing beside a record without files', async () => {
  // Unknown files lead to an error unless another record matches '7,8', as a plain false would
  // claim that the form is missing.
  await expect(isAmongFiles('7,8', ['5', Promise.resolve(undefined)])).rejects.toThrow()
  expect(await isAmongFiles('7,8', ['5', Promise.resolve('7,8'), undefined])).toBe(true)
  const refused = () => Promise.reject(new Error('refused'))
  expect(await isAmongFiles('7,8', [refused(), '7,8'])).toBe(true)
  await expect(isAmongFiles('7,8', [refused(), '5'])).rejects.toThrow('refused')
  expect(await isAmongFiles('7,8', ['5', Promise.resolve('7')])).toBe(false)
})
