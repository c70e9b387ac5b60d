/*
 * Checks that listed requests are read completely wherever the back end puts their fields, and
 * that a sent form is found again among them. Each case places one raw row in `records`, which the
 * replaced `apiPost` returns to both `findRequests` and `findEqual`. The readers stay real, so the
 * conversions are tested too.
 */
import { expect, it, vi } from 'vitest'
import { dateOnly, record } from '@/core'
import { findEqualRequests, findRequests, isReplaced, readForm } from '../requests'

/**
 * Hoisted because `vi.mock` runs before the other statements. The array has to be changed in
 * place, since the mock keeps this reference.
 */
const records = vi.hoisted((): unknown[] => [])
vi.mock('@/core', async importActual => ({ ...await importActual<object>(), apiPost: async () => ({ records, total: records.length }) }))

const at = '2025-06-18 14:20:00'
const read = record({ ...readForm.fields, leaveStartDate: dateOnly })
const findEqual = findEqualRequests('queryMine', read, ({ leaveStartDate }) => ({ leaveStartDate }))
const form = { originData: '{"leaveDays":1,"leaveType":"2"}', remark: '12345', attachmentIds: '', leaveStartDate: '2025-06-20' }

it.each([
  ['only in its form', { leaveStartDate: null, remark: null, formData: form }],
  ['only in its form, named otherwise', { remark: null, formData: null, paramMap: form }],
  ['only in its row', { ...form, formData: null }],
  ['in both, as other types', { ...form, remark: 12345, formData: JSON.stringify({ ...form, originData: { leaveType: 2, leaveDays: 1 } }) }],
  ['written otherwise', { formData: { ...form, leaveStartDate: '2025-06-20T00:00:00', attachmentIds: [] } }],
  ['in its row, without JSON', { leaveStartDate: '2025-06-20', remark: '12345' }],
])('a request whose fields are %s is shown completely and recognised as filed', async (_, row) => {
  // Replaces the row of the previous case. The id and status come in the wrong types on purpose: 1
  // is read as '1', and '1' as 1.
  records.splice(0, 1, { id: 1, status: '1', createTime: at, ...row })
  const { records: [request] } = await findRequests('queryMine', read)({ current: 1, size: 10 })
  expect(request).toMatchObject({ id: '1', status: 1, form: { leaveStartDate: '2025-06-20' } })
  expect(await findEqual(form)).toEqual(['1'])
  // One differing field is enough to make a request a new one.
  for (const change of [{ remark: 'another' }, { leaveStartDate: '2025-06-21' }])
    expect(await findEqual({ ...form, ...change })).toEqual([])
})

it('a request is replaced if the back end sends a mark or the id of the new request', () => {
  expect([true, 1, 'true', 4711, '8f3a'].every(isReplaced)).toBe(true)
  expect([false, 0, '0', 'false', '', null, undefined].some(isReplaced)).toBe(false)
})
