/*
 * Checks how the functions of api.ts read replies, without a network. The mock replaces only
 * `apiGet` and `apiPost` and passes prepared raw data to the real readers. Each test that needs a
 * reply first puts it into the shared `records` or `reply`.
 */
import { expect, it, vi } from 'vitest'
import { anyRecord } from '@/core'
import { decide, findTasks, getOutputError, getRoomRequest, getTask } from '../api'

/**
 * Vitest moves `vi.mock` above the imports, so the values that its factory uses must be hoisted
 * too.
 */
const records = vi.hoisted((): unknown[] => [])
const reply = vi.hoisted(() => ({ content: {} }))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  apiGet: async (_: object, read: (reply: object) => unknown) => read(reply.content),
  apiPost: async (_: object, read: (reply: object) => unknown) => read({ records, total: 1 }),
}))

it('the form of a request fills in its row, but doesn\'t name its state', async () => {
  // The row and its form disagree on purpose: the status 1 of the row must win over the 2 of the
  // form, and a `statusName` found only in the form must be dropped.
  records.splice(0, 1, { taskId: 7, status: 1, formData: { businessCode: 'P003-7', statusName: '已完成', status: 2 } })
  const { records: [task] } = await findTasks({ current: 1, size: 10 }, { status: 1, itemCode: 'P003' })
  expect(task).toMatchObject({ taskId: '7', status: 1, businessCode: 'P003-7' })
  expect(task!.statusName).toBeUndefined()
})

it('a decision isn\'t sent without the step that it decides', async () => {
  const decision = { agreed: true, opinion: '' }
  await expect(decide({ taskId: '7' }, { status: 1, form: {} }, decision)).rejects.toThrow('数据不完整')
})

it.each([
  { formData: { remark: '家中有事' } }, { formData: null, paramMap: { remark: '家中有事' } }, { paramMap: '{"remark":"家中有事"}' },
])('approvers read the content of a request that is sent as %o', async sent => {
  reply.content = sent
  records.splice(0, 1, { taskId: 7, ...sent })
  const { records: [task] } = await findTasks({ current: 1, size: 10 }, { status: 1, itemCode: 'P003' })
  // The same content goes through the list, the single task and the output error, since each finds
  // the form on its own path.
  const forms = [task!.formData, (await getTask(anyRecord)({ taskId: '7' }))!.form, (await getOutputError({ id: '7' }))!.form]
  expect(forms).toEqual(forms.map(() => expect.objectContaining({ remark: '家中有事' })))
})

it.each([
  ['0', 1, 1], ['pending', 1, 1], [undefined, 1, 0], [1, 1, 1], [2, 2, 2], ['completed', 1, 2], [3, 9, 9], ['rejected', 1, 9], [4, 4, 4], [5, 2, 5],
])('a request with the code %s has the status %s for a room, and %s for an output error', async (code, room, output) => {
  // Rooms read `approvalStatus` and output errors read `status`, so one code serves both. Code 5
  // is a handled room, thus 2, but `outputStatus` doesn't know it and the number stays 5.
  reply.content = { approvalStatus: code, status: code }
  expect([(await getRoomRequest('')({ id: '7' }))?.status, (await getOutputError({ id: '7' }))?.status]).toEqual([room, output])
})
