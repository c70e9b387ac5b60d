import { expect, it } from 'vitest'
import { changeReply, type ReplyChange } from '../changes'

const request = 'task/process-instance/queryMine'

it.each<[change: ReplyChange, reply: unknown, changed: unknown]>([
  ['withoutNulls', { a: null, rows: [{ b: null, c: 0 }, null] }, { rows: [{ c: 0 }, null] }],
  ['onlyInForm', [{ id: 1, day: '06-18', formData: { day: '06-18' } }], [{ id: 1, day: null, formData: { day: '06-18' } }]],
  ['retyped', { id: '12', no: '007', kg: 1.5, when: '2025-06-18' }, { id: 12, no: '007', kg: '1.5', when: '2025-06-18' }],
  ['isoTimes', ['2025-06-18 14:20:00', '14:20'], ['2025-06-18T14:20:00', '14:20']],
  ['reshaped', { at: '14:20:00', remark: '14:20', records: ['2025-06-18'], total: 1 }, {
    success: true, data: { at: '14:20:00.0000000', remark: '14:20', records: ['2025-6-18'], total: 1 },
  }],
  ['wrapped', [1], { data: [1] }],
])('a reply changed by "%s" has the same meaning in another form', (change, reply, changed) => {
  expect(changeReply(change, reply, request)).toEqual(changed)
})

it('about one in eight simple fields is missing: always the same ones for a request, but different ones in each row', () => {
  const rows = Array.from({ length: 200 }, (_, id) => ({ id, name: `row ${id}`, machines: [] }))
  const changed = changeReply('missing', rows, request) as Partial<typeof rows[number]>[]
  expect(changeReply('missing', rows, request)).toEqual(changed)
  const [withoutId, withoutName] = [changed.filter(row => !('id' in row)), changed.filter(row => !('name' in row))]
  expect((withoutId.length + withoutName.length) / 400).toBeCloseTo(1 / 8, 1)
  expect(withoutId).not.toEqual(withoutName)
  expect(changed.every(row => row.machines)).toBe(true)
})

it('lists become null or an empty object, or stay unchanged', () => {
  const reply = Object.fromEntries(Array.from({ length: 30 }, (_, name) => [name, [name]]))
  const lists = Object.values(changeReply('withoutLists', reply, request) as Record<string, unknown>)
  expect(new Set(lists.map(list => Array.isArray(list) ? 'list' : JSON.stringify(list)))).toEqual(new Set(['list', 'null', '{}']))
})
