import { asSent, t } from '@/texts'
import type { Tone } from '@/kit'
import { isRejected, modeOf, peopleOf, StepStatus, type ApprovalFlowNode, type ApprovalFlowUser } from './flow'

/** The action of one person in a step, done or still to do. */
export interface FlowLine {
  person: ApprovalFlowUser
  action: string
  mark?: 'check' | 'x' | 'dot'
  tone: Tone
  name: string
  opinion?: string
}

interface LineContext {
  isFirst: boolean
  isPreview: boolean
  /** The user's work number. */
  own?: string
}

/** Whether a person only stands for a missing approver. The back end adds a person with this id to steps without an approver. */
const isNobody = ({ id }: ApprovalFlowUser) => id === '-99999999'

/** The people of a step: first those who have decided, then the user, then the others. */
export function linesOf(step: ApprovalFlowNode, context: LineContext): FlowLine[] {
  const rank = ({ status, workCode }: ApprovalFlowUser) => {
    if (status !== StepStatus.waiting) return 0
    return workCode && workCode === context.own ? 1 : 2
  }
  return [...peopleOf(step)].sort((a, b) => rank(a) - rank(b)).map(person => lineOf(person, step, context))
}

function lineOf(person: ApprovalFlowUser, step: ApprovalFlowNode, { isFirst, isPreview, own }: LineContext): FlowLine {
  const { status, approveDesc, workCode } = person
  // If the user approves without an opinion, the app sends "同意" (approved) as the opinion. The line already says so.
  const opinion = approveDesc === asSent('同意') ? undefined : approveDesc
  const name = workCode && workCode === own ? t('approval.me') : person.name || '--'
  const hasActed = status === StepStatus.decided || !!person.showTime
  const createLine = (action: string, tone: Tone, mark?: FlowLine['mark']): FlowLine => ({ person, name, action, tone, mark, opinion })

  if (isNobody(person)) {
    const nobody = t('approval.nobody')
    return {
      ...createLine(isPreview ? '' : t('approval.skipped'), 'quiet'),
      person: { id: person.id, name: nobody },
      name: nobody,
      opinion: t('approval.nobodySkipped'),
    }
  }
  if (isPreview) return createLine(isFirst ? t('approval.start') : '', 'quiet', 'dot')
  if (!isFirst && status === StepStatus.waiting && step.status === StepStatus.decided && modeOf(step) === 2)
    return { ...createLine(t('approval.skipped'), 'quiet'), opinion: undefined }
  const isWithdrawn = status === StepStatus.withdrawn
  if (isRejected(person)) return createLine(t(isWithdrawn && !isFirst ? 'approval.withdrawn' : 'approval.disagreed'), 'alarm', 'x')
  if (isWithdrawn) return createLine(t('approval.withdrawn'), 'quiet', 'check')
  if (isFirst && (hasActed || status !== StepStatus.waiting)) return createLine(t('approval.submitted'), 'done', 'check')
  if ([person.operType, person.approvalResult].includes('FORWARD'))
    return { ...createLine(t('approval.forwarded'), 'done', 'check'), name: [name, opinion].filter(Boolean).join(' '), opinion: undefined }
  if (status === StepStatus.waiting) return createLine(t('approval.inApproval'), 'waiting', 'dot')
  return hasActed ? createLine(t('approval.agreed'), 'done', 'check') : createLine(t('approval_module.pending'), 'quiet', 'dot')
}
