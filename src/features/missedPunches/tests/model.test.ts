/*
 * Checks the texts made from a punch: its label, its key and the reason that names a witness.
 * Plain functions replace the dictionaries, so no request is needed.
 */
import { expect, it } from 'vitest'
import { formatMissedShiftLabel, keyOf, readPunch, withWitness, type MissedPunch } from '../model'

/**
 * Codes are compared as text, so 1 and '1' find the same word. An unlisted code gives undefined.
 */
const words = {
  modes: (code: unknown) => ({ 1: '上班', 2: '下班', 3: '值班', NIGHT: '夜间' })[String(code)],
  states: (code: unknown) => ({ 1: '迟到', 2: '早退', 3: '未打卡' })[String(code)],
}
/**
 * Mode 1 gives the first half of the shift, `checkType` 2 clocking out, and type 1 lets the time
 * 08:05 appear.
 */
const punch: MissedPunch = {
  planStartTime: '2025-03-07 08:00:00', shiftName: '早班', shiftType: 1, workMode: 1, checkType: 2,
  checkTime: '2025-03-07 08:05:00', type: 1,
}

it.each<[string, MissedPunch]>([
  ['03-07 早 上半班下班打卡08:05 迟到', punch],
  ['03-07 早 下半班上班 未打卡', { ...punch, workMode: 2, checkType: 1, type: 3, checkTime: '' }],
  ['03-07 早 值班上班 未打卡', { ...punch, workMode: 3, checkType: 1, type: 3 }],
  ['03-07 早 下班打卡08:05 早退', { ...punch, shiftType: 2, workMode: 2, checkType: 1, type: 2 }],
  ['03-07 早 夜间上班', readPunch({ ...punch, workMode: 'NIGHT', checkType: 1, type: 'OK' })!],
  ['未打卡', { type: 3 }],
  ['', {}],
])('a missed punch is described as: %s', (label, missed) => {
  expect(formatMissedShiftLabel(missed, words).replace(/ +/g, ' ')).toBe(label)
})

it('clocking in and clocking out differ on a day without any punch', () => {
  // Both punches share the day, the empty time and the mode, so only `checkType` can separate
  // their keys.
  const missed = { ...punch, checkTime: '', type: 4 }
  expect(keyOf({ ...missed, checkType: 1 })).not.toBe(keyOf(missed))
})

it('a request names one witness, the latest', () => {
  const first = withWitness('忘记打卡', { name: '王强', workCode: '100151' })
  expect(first).toBe('忘记打卡: 王强 , 工号100151')
  expect(withWitness(first, { name: '古丽娜尔·艾山', workCode: 'A7' })).toBe('忘记打卡: 古丽娜尔·艾山 , 工号A7')
})
