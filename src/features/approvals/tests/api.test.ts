import { expect, it, vi } from 'vitest'
import { findTasks } from '../api'

const records = vi.hoisted((): unknown[] => [])
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  apiPost: async (_: object, read: (reply: object) => unknown) => read({ records, total: 1 }),
}))

it('the form of a request fills in its row, but doesn\'t name its state', async () => {
  records.splice(0, 1, { taskId: 7, status: 1, formData: { businessCode: 'P003-7', statusName: '已完成', status: 2 } })
  const { records: [task] } = await findTasks({ current: 1, size: 10 }, { status: 1, itemCode: 'P003' })
  expect(task).toMatchObject({ taskId: '7', status: 1, businessCode: 'P003-7' })
  expect(task!.statusName).toBeUndefined()
})
