/*
 * Checks in two tables whether a request waits for the user now, and whether it waits only for
 * others; the user has work number 7 unless a row says otherwise. The steps carry just a type and
 * people, so the results can't come from a step's own status.
 */
import { expect, it } from 'vitest'
import { isCurrentApprover, isWaitingForOthers, type ApprovalFlowNode } from '../flow'

const step = (type: number, ...people: [workCode: string, status: number][]): ApprovalFlowNode =>
  ({ id: '', type, userVoList: people.map(([workCode, status]) => ({ id: workCode, workCode, status })) })
const sent = step(0, ['1', 2])

// Omitted values become 1 and '7', but `null` stays, since defaults replace only `undefined`. A
// step of type 2 never counts as decided, so the one after it stays closed.
it.each<[string, boolean, ApprovalFlowNode[], number?, (string | null)?]>([
  ['the first step', true, [step(1, ['7', 1])]],
  ['a step after a decided one', true, [sent, step(1, ['6', 1], ['7', 1])]],
  ['the next step while the previous one waits', false, [sent, step(1, ['6', 1]), step(1, ['7', 1])]],
  ['a step after one of another kind', false, [step(2, ['1', 2]), step(1, ['7', 1])]],
  ['another person\'s step', false, [sent, step(1, ['6', 1])]],
  ['a step that the user has decided', false, [sent, step(1, ['7', 2])]],
  ['a finished task', false, [sent, step(1, ['7', 1])], 2],
  ['the first step, without a work number', false, [sent, step(1, ['7', 1])], 1, null],
])('a user can decide on %s: %s', (_, expected, steps, status = 1, workCode = '7') => {
  expect(isCurrentApprover(status, workCode, steps)).toBe(expected)
})

it.each<[string, boolean, ApprovalFlowNode[]]>([
  ['other approvers', true, [sent, step(1, ['7', 2]), step(1, ['8', 1], ['9', 1])]],
  ['the user and others', false, [sent, step(1, ['7', 1], ['8', 1])]],
  ['others, some without a work number', false, [sent, step(1, ['8', 1], ['', 1])]],
  ['nobody', false, [sent]],
])('a request that waits for %s counts as waiting for others: %s', (_, expected, steps) => {
  // With nobody waiting, `every` alone would give true for the empty list; the length check makes
  // it false.
  expect(isWaitingForOthers('7', steps)).toBe(expected)
})
