import { writeDay, writeTime } from '../../clock'
import { avatarOf, type Person } from '../people/people'
import { currentStep, nodeIdOf, statusOf, type Request } from './request'

const businessCode = ({ itemCode, started, processInstanceId }: Request) =>
  `${itemCode}${writeDay(started).replaceAll('-', '')}${processInstanceId}`

/**
 * The submitted form, with the fields that the back end adds. `originData` is the whole form as JSON, unless the form
 * has a field of this name.
 */
export const formOf = (request: Request) => ({
  originData: JSON.stringify(request.form()),
  ...request.form(),
  businessCode: businessCode(request),
  root: [{ realName: request.applicant.name, workCode: request.applicant.workCode, jobTypeName: request.applicant.post.name }],
})

/** The response fields for a request in the list of its applicant. */
export const ownRow = (request: Request) => ({
  ...request.form(),
  id: request.processInstanceId,
  processInstanceId: request.processInstanceId,
  flowId: request.itemCode,
  status: statusOf(request),
  hasReapply: request.isFiledAgain ?? false,
  businessCode: businessCode(request),
  createTime: writeTime(request.started),
  formData: formOf(request),
})

const personRow = (person: Person) =>
  ({ id: person.userId, name: person.name, workCode: person.workCode, avatar: avatarOf(person), jobTypeName: person.post.name })

/** The approval steps of a request, in the format of the response. In the preview of a new request, no step has a decision. */
export function flowOf(request: Request) {
  const { applicant, started, withdrawn, steps, processInstanceId } = request
  const isSent = processInstanceId !== ''
  const current = isSent && currentStep(request)
  const sent = { status: withdrawn ? 4 : 2, showTime: writeTime(withdrawn ?? started) }
  const start = {
    id: nodeIdOf(request, -1),
    name: '发起人',
    type: 0,
    status: isSent ? 2 : 0,
    userVoList: [{ ...personRow(applicant), ...(isSent ? sent : { status: 0 }) }],
  }
  return [
    start,
    ...steps.map((step, place) => {
      const { name, approvers, decision } = step
      const waits = step === current
      return {
        id: nodeIdOf(request, place),
        name: approvers.length > 1 ? `${name}-或签` : name,
        type: 1,
        status: decision ? 2 : waits ? 1 : 0,
        userVoList: approvers.map(person =>
          person === decision?.by
            ? {
              ...personRow(person),
              status: 2,
              approvalResult: decision.hasApproved ? 'AGREE' : 'REJECTED',
              approveDesc: decision.opinion,
              showTime: writeTime(decision.at),
            }
            : { ...personRow(person), status: decision || waits ? 1 : 0 },
        ),
      }
    }),
  ]
}
