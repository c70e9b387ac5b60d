/*
 * Checks how an approval flow becomes what the user reads: the step that is open now, the name and
 * mode of a step, and one line for each person. The tables feed small steps to the functions of
 * `flow`, and through `linesOf` to `lineOf`, which isn't exported. The expected words are Chinese,
 * so the results also depend on the language in which `t` answers.
 */
import { describe, expect, it } from 'vitest'
import { findCurrentApprovalNodeId, modeOf, stepName, type ApprovalFlowNode, type ApprovalFlowUser } from '../flow'
import { linesOf } from '../lines'

/**
 * Has no status or work number unless a case gives one, so by default this person is neither
 * waiting nor decided, and isn't the reader.
 */
const person = (fields: Partial<ApprovalFlowUser>) => ({ id: '7', name: '古丽娜尔', ...fields })
const step = (id: string, status: number, ...people: Partial<ApprovalFlowUser>[]): ApprovalFlowNode =>
  ({ id, status, userVoList: people.map(person) })

const start = step('start', 2, { status: 2 })

describe('the current step', () => {
  // An unreadable state such as 'pending' becomes NaN and falls back to the first undecided step.
  // `null` becomes 0, which is no known state, so it yields a step only in a preview.
  it.each<[string, string | undefined, ApprovalFlowNode[], unknown, boolean?]>([
    ['empty if nothing is known', undefined, [], 1],
    ['empty for a rejected request', undefined, [start, step('a', 1, { status: 1 })], 9],
    ['the first one with a waiting person, rather than one that is marked as waiting', 'b', [start, step('a', 1), step('b', 0, { status: 1 })], 1],
    ['the one that is marked as waiting', 'a', [start, step('a', 1), step('b', 0)], 1],
    ['empty after a rejection', undefined, [start, step('a', 0, { approvalResult: 'REJECT' }), step('b', 0)], 1],
    ['the next one if it has no people yet', 'a', [start, step('a', 0), step('b', 0)], '1'],
    ['the next one if the state is unreadable', 'a', [start, step('a', 0)], 'pending'],
    ['empty if there is no state', undefined, [start, step('a', 0)], null],
    ['the next one in a preview', 'a', [start, step('a', 0)], null, true],
  ])('is %s', (_, expected, steps, status, isPreview) => {
    expect(findCurrentApprovalNodeId(steps, status, isPreview)).toBe(expected)
  })
})

// A given `multipleMode` wins over the name. Without it, the ending 或签 gives 2 and 并签 gives 1, and
// a name without an ending leaves the mode undefined.
it.each([
  [{ id: 'a', name: '组长审批-或签' }, '组长审批', 2],
  [{ id: 'a', name: '组长审批-并签' }, '组长审批', 1],
  [{ id: 'a', name: '组长审批', multipleMode: 2 }, '组长审批', 2],
  [{ id: 'a', name: '发起人' }, '发起人', undefined],
])('the mode of a step is read from %o', (node, name, mode) => {
  expect([stepName(node), modeOf(node)]).toEqual([name, mode])
})

describe('the line of a person in the flow shows', () => {
  // In a decided step of mode 2, a person whose status is still 1 was not needed any more. In the
  // default step below, whose status is 1, the same person would be shown as 审批中.
  const eitherDone = { id: 'a', status: 2, multipleMode: 2 }
  // Some rows fix the order of checks in `lineOf`. The missing approver has status 1 but is
  // recognised by id first, and a withdrawn rejection keeps its x because rejection is tested
  // before withdrawal.
  it.each<[string, Partial<ApprovalFlowUser>, object, Partial<ApprovalFlowNode>?, Partial<Parameters<typeof linesOf>[1]>?]>([
    ['the sender', { status: 2 }, { action: '提交', mark: 'check' }, {}, { isFirst: true }],
    ['a sender who has withdrawn the request', { status: 4 }, { action: '已撤销' }, {}, { isFirst: true }],
    ['the sender in a preview', {}, { action: '发起' }, {}, { isFirst: true, isPreview: true }],
    ['an approver in a preview', {}, { action: '' }, {}, { isPreview: true }],
    ['an approval', { status: 2, approveDesc: '情况属实' }, { action: '同意', mark: 'check', opinion: '情况属实' }],
    ['an approval without an opinion', { status: 2, approveDesc: '同意' }, { action: '同意', opinion: undefined }],
    ['a rejection', { status: 2, approvalResult: 'REJECTED' }, { action: '不同意', mark: 'x' }],
    ['a rejection that was withdrawn', { status: 4, approvalResult: 'REJECT' }, { action: '已撤销', mark: 'x' }],
    ['a present approver', { status: 1 }, { action: '审批中', mark: 'dot' }],
    ['a coming approver', { status: 0 }, { action: '待审批', mark: 'dot' }],
    [
      'an approver whose colleague was faster',
      { status: 1, approveDesc: '同意' },
      { action: '已跳过', mark: undefined, opinion: undefined },
      eitherDone,
    ],
    [
      'a person who has forwarded the request',
      { status: 2, operType: 'FORWARD', approveDesc: '请李工看看' },
      { action: '转发', name: '古丽娜尔 请李工看看', opinion: undefined },
    ],
    ['a missing approver', { id: '-99999999', status: 1 }, { action: '已跳过', name: '找不到执行人', opinion: '找不到执行人跳过' }],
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
  // With '3' as the reader, the ranks are 2, 0 and 1, so the order has to change to '2', '3', '1'.
  const node = step('a', 1, { workCode: '1', status: 1 }, { workCode: '2', status: 2 }, { workCode: '3', status: 1 })
  const lines = linesOf(node, { isFirst: false, isPreview: false, own: '3' })
  expect(lines.map(line => line.person.workCode)).toEqual(['2', '3', '1'])
})
