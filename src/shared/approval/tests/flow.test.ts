import { describe, expect, it } from 'vitest'
import { findCurrentApprovalNodeId, modeOf, stepName, type ApprovalFlowNode, type ApprovalFlowUser } from '../flow'
import { linesOf } from '../lines'

const person = (fields: Partial<ApprovalFlowUser>) => ({ id: '7', name: '古丽娜尔', ...fields })
const step = (id: string, status: number, ...people: Partial<ApprovalFlowUser>[]): ApprovalFlowNode =>
  ({ id, status, userVoList: people.map(person) })

const start = step('start', 2, { status: 2 })

describe('the current step', () => {
  it.each<[string, string | undefined, ApprovalFlowNode[], unknown, boolean?]>([
    ['none where nothing is known', undefined, [], 1],
    ['none of a rejected request', undefined, [start, step('a', 1, { status: 1 })], 9],
    ['the first with somebody who waits, before one that says it waits', 'b', [start, step('a', 1), step('b', 0, { status: 1 })], 1],
    ['one that says it waits', 'a', [start, step('a', 1), step('b', 0)], 1],
    ['none after a no', undefined, [start, step('a', 0, { approvalResult: 'REJECT' }), step('b', 0)], 1],
    ['the next one while nobody is named', 'a', [start, step('a', 0), step('b', 0)], '1'],
    ['the next one where the state is unreadable', 'a', [start, step('a', 0)], 'pending'],
    ['none where no state is told', undefined, [start, step('a', 0)], null],
    ['the next one in a preview', 'a', [start, step('a', 0)], null, true],
  ])('is %s', (_, expected, steps, status, isPreview) => {
    expect(findCurrentApprovalNodeId(steps, status, isPreview)).toBe(expected)
  })
})

it.each([
  [{ id: 'a', name: '组长审批-或签' }, '组长审批', 2],
  [{ id: 'a', name: '组长审批-并签' }, '组长审批', 1],
  [{ id: 'a', name: '组长审批', multipleMode: 2 }, '组长审批', 2],
  [{ id: 'a', name: '发起人' }, '发起人', undefined],
])('the mode of a step is read from %o', (node, name, mode) => {
  expect([stepName(node), modeOf(node)]).toEqual([name, mode])
})

describe('the line of a person in the flow shows', () => {
  const eitherDone = { id: 'a', status: 2, multipleMode: 2 }
  it.each<[string, Partial<ApprovalFlowUser>, object, Partial<ApprovalFlowNode>?, Partial<Parameters<typeof linesOf>[1]>?]>([
    ['who sent it', { status: 2 }, { action: '提交', mark: 'check' }, {}, { isFirst: true }],
    ['who took it back', { status: 4 }, { action: '已撤销' }, {}, { isFirst: true }],
    ['who will send it', {}, { action: '发起' }, {}, { isFirst: true, isPreview: true }],
    ['who will decide', {}, { action: '' }, {}, { isPreview: true }],
    ['who agreed', { status: 2, approveDesc: '情况属实' }, { action: '同意', mark: 'check', opinion: '情况属实' }],
    ['who refused', { status: 2, approvalResult: 'REJECTED' }, { action: '不同意', mark: 'x' }],
    ['who refused and took it back', { status: 4, approvalResult: 'REJECT' }, { action: '已撤销', mark: 'x' }],
    ['who is asked now', { status: 1 }, { action: '审批中', mark: 'dot' }],
    ['who will be asked', { status: 0 }, { action: '待审批', mark: 'dot' }],
    [
      'whose colleague was faster',
      { status: 1, approveDesc: '同意' },
      { action: '已跳过', mark: undefined, opinion: undefined },
      eitherDone,
    ],
    [
      'who passed it on',
      { status: 2, operType: 'FORWARD', approveDesc: '请李工看看' },
      { action: '转发', name: '古丽娜尔 请李工看看', opinion: undefined },
    ],
    ['nobody', { id: '-99999999', status: 1 }, { action: '已跳过', name: '找不到执行人', opinion: '找不到执行人跳过' }],
    ['the reader', { status: 1, workCode: '100007' }, { name: '我' }],
  ])('%s', (_, fields, expected, node = {}, place = {}) => {
    const [line] = linesOf(
      { id: 'a', status: 1, ...node, userVoList: [person(fields)] },
      { isFirst: false, isPreview: false, own: '100007', ...place },
    )
    expect(line).toMatchObject(expected)
  })
})

it('the people who decided come first, then the reader, then the others', () => {
  const node = step('a', 1, { workCode: '1', status: 1 }, { workCode: '2', status: 2 }, { workCode: '3', status: 1 })
  const lines = linesOf(node, { isFirst: false, isPreview: false, own: '3' })
  expect(lines.map(line => line.person.workCode)).toEqual(['2', '3', '1'])
})
