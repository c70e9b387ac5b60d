/*
 * Checks, against canned replies in place of the back end, that a machine from the list and its
 * score form fit together. Both tests pass the first listed machine on to the form request.
 */
import { expect, it, vi } from 'vitest'
import { getScoredMachines, getScoreForm } from '../api'

const replies: Record<string, unknown> = vi.hoisted(() => ({
  wipingEvaluationMachineNum: [{ taskId: 7, machineNo: '2', machineName: '', evaluationContent: null, workName: null }],
  wipingEvaluationForm: { workProcedureId: 12, machineName: '2号', workName: '王强', evaluationContent: [{ checkItem: '车尾' }] },
}))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  apiGet: async ({ url }: { url: string }, read: (reply: unknown) => unknown) => read(replies[url.split('/').pop()!]),
}))

it('a score sends the ids of its machine and process back as they came', async () => {
  const [machine] = await getScoredMachines({ workDate: '2025-06-18' }) ?? []
  // The form's reply has neither `taskId` nor `machineNo`, so both must come from the row; the ids
  // stay numbers.
  expect(await getScoreForm(machine!)).toMatchObject({ taskId: 7, workProcedureId: 12, machineNo: '2' })
})

it('the form of a machine stays whole if the list of machines has more fields', async () => {
  const [machine] = await getScoredMachines({ workDate: '2025-06-18' }) ?? []
  // The row is spread last, so its empty name and null content would overwrite the form's values
  // if the list passed them on.
  expect({ ...await getScoreForm(machine!), ...machine }).toMatchObject({
    machineName: '2号', workName: '王强', evaluationContent: [{ checkItem: '车尾' }],
  })
})
