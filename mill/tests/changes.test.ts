/*
 * Checks the functions that rewrite a reply of the mill into other forms a client may have to
 * read: other types and time formats, wrapped data, renamed, added or missing fields, and lists
 * replaced by something else. Each takes a reply and its request, and what it returns for the same
 * pair must be repeatable. The first tests compare single changes with exact results; a later one
 * checks how changes are applied one by one or combined. Adding fields depends on earlier calls
 * that note which fields a group of requests has.
 */
import { expect, it } from 'vitest'
import { replyChanges, type ReplyChange } from '../changes'
import { addBlanks, addOtherFields, noteFields, reshape, retype, writeTersely } from '../generalForms'
import { inForms, singly, together, type GroupForms } from '../otherForms'

const request = 'task/process-instance/queryMine'

it.each<[change: string, apply: ReplyChange, reply: unknown, changed: unknown]>([
  ['onlyInForm', replyChanges.onlyInForm, [{ id: 1, day: '06-18', formData: { day: '06-18' } }], [{ id: 1, day: null, formData: { day: '06-18' } }]],
  ['writeTersely', writeTersely, { a: null, rows: [{ at: '2025-06-18 14:20:00', c: 0 }] }, { rows: [{ at: '2025-06-18T14:20:00', c: 0 }] }],
  ['retype', retype, { id: '12', no: '007', kg: 1.5, when: '2025-06-18' }, { data: { id: 12, no: '007', kg: '1.5', when: '2025-06-18' } }],
  ['addBlanks', addBlanks, { userName: '程刚', machineNo: '1' }, { userName: '程刚 ', machineNo: '1' }],
  ['reshape', reshape, { at: '14:20:00', remark: '14:20', records: ['2025-06-18'], total: 1 }, {
    success: true, data: { at: '14:20:00.0000000', remark: '14:20', records: ['2025-6-18'], total: 1 },
  }],
])('%s writes a reply in another form', (_, apply, reply, changed) => {
  expect(apply(reply, request)).toEqual(changed)
})

it('records get the fields that other replies of their group have, but maps by day or id don\'t', () => {
  // Both requests share the path mill/group, so the remark noted here is added as null to the
  // other record. The keys of days are data rather than field names: 2025-06-18 must not turn up
  // in the second map.
  noteFields({ id: 1, remark: 'x', days: { '2025-06-18': 3 } }, 'mill/group/one')
  expect(addOtherFields([{ id: 2, days: { '2025-06-19': 4 } }], 'mill/group/other'))
    .toEqual([{ id: 2, remark: null, days: { '2025-06-19': 4 } }])
})

it('a reply gets each of its forms, alone or together with others, and stays as it is without further ones', () => {
  const report = 'admin/error/report/page?current=1'
  // Runs one number past the last form, so the final entry of the result is the reply without a
  // change.
  const write = (groupForms: GroupForms) => Array.from({ length: groupForms(report).length + 1 }, (_, number) =>
    inForms(groupForms, number)({ records: [{ id: 7, createBy: '100075', createTime: '2025-06-18 14:20:00' }] }, report))
  const alone = write(singly)
  expect(alone).toContainEqual({ records: [{ createBy: '100075', createTime: '2025-06-18 14:20:00' }] })
  expect(alone).toContainEqual({ records: [{ id: 7, workCode: '100075', submitTime: '2025-06-18 14:20:00' }] })
  // Combined, all changes fit into two replies. Those that exclude each other are split: the first
  // drops the id and keeps the field names, the second keeps the id and renames the others. The
  // unchanged reply comes last again.
  expect(write(together)).toEqual([
    { data: { records: [{ createBy: 100075, createTime: '2025-06-18T14:20:00' }] } },
    { records: [{ id: 7, workCode: '100075 ', submitTime: expect.not.stringContaining('2025-06-18 14:20:00') }] },
    alone.at(-1),
  ])
})

it('about one in eight simple fields is missing: always the same ones for a request, but different ones in each row', () => {
  const rows = Array.from({ length: 200 }, (_, id) => ({ id, name: `row ${id}`, machines: [] }))
  const changed = replyChanges.missing(rows, request) as Partial<typeof rows[number]>[]
  expect(replyChanges.missing(rows, request)).toEqual(changed)
  const [withoutId, withoutName] = [changed.filter(row => !('id' in row)), changed.filter(row => !('name' in row))]
  // 200 rows with two simple fields make 400 chances, so about 50 should be missing. One digit of
  // precision allows a deviation below 0.05, which is between 30 and 70 fields.
  expect((withoutId.length + withoutName.length) / 400).toBeCloseTo(1 / 8, 1)
  expect(withoutId).not.toEqual(withoutName)
  // An empty list is truthy, so this fails only if the list itself has been dropped; lists are not
  // simple fields.
  expect(changed.every(row => row.machines)).toBe(true)
})

it('lists become null or an empty object, or stay unchanged', () => {
  // Thirty separate lists give each of the three outcomes enough chances to turn up.
  const reply = Object.fromEntries(Array.from({ length: 30 }, (_, name) => [name, [name]]))
  const lists = Object.values(replyChanges.withoutLists(reply, request) as Record<string, unknown>)
  expect(new Set(lists.map(list => Array.isArray(list) ? 'list' : JSON.stringify(list)))).toEqual(new Set(['list', 'null', '{}']))
})
