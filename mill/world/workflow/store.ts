import { earliestFirst } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { people, type Person } from '../people/people'
import { firstDayOfRequests, type Punch } from '../shifts/habits'
import { nameOf } from '../shifts/punches'
import { generateRequests } from './generateRequests'
import { isApprovedBy, type Request, Status, statusOf } from './request'
import { stepsFor } from './steps'

const requestsBy = defineEntity((world, applicant: Person) => [...generateRequests(world, applicant)])

export const requests = defineEntity(world =>
  people(world).flatMap(person => requestsBy(world, person)).sort(earliestFirst(({ started }) => started)))

/** The last number that was given to a request. The numbers of deleted requests aren't used again. */
const numbers = defineEntity(() => ({ last: 90_000 }))

/**
 * Stores a new request and starts its approval. `about` identifies its subject, such as a shift, if each subject can
 * have only one open request. Withdrawn requests about the same subject are then marked as filed again.
 */
export function startRequest(world: World, itemCode: string, applicant: Person, form: object, about?: string): Request {
  const steps = stepsFor(world, applicant, itemCode)
  if (!steps.length) refuse('没有可用的审批流程')
  const request: Request = {
    processInstanceId: String(++numbers(world).last),
    itemCode,
    applicant,
    started: world.now(),
    form: () => form,
    about,
    steps,
  }
  for (const before of about ? requestsOf(world, applicant, itemCode) : [])
    if (before.about === about && statusOf(before) === Status.withdrawn) before.isFiledAgain = true
  for (const list of [requests(world), requestsBy(world, applicant)]) list.push(request)
  return request
}

export function removeRequest(world: World, request: Request) {
  for (const list of [requests(world), requestsBy(world, request.applicant)]) list.splice(list.indexOf(request), 1)
}

export const requestBy = (world: World, processInstanceId: unknown): Request =>
  requests(world).find(request => request.processInstanceId === processInstanceId) ?? refuse('申请不存在')

/** A person's requests of one kind, newest first. */
export const requestsOf = (world: World, applicant: Person, itemCode: string): Request[] =>
  requestsBy(world, applicant).filter(request => request.itemCode === itemCode).reverse()

/** Whether a person's request about a subject waits for its approval. */
export const isPending = (world: World, applicant: Person, itemCode: string, about: string) =>
  requestsOf(world, applicant, itemCode).some(request => request.about === about && statusOf(request) === Status.inApproval)

/**
 * Whether a punch was corrected by an approved request. For days long ago there are no requests, so all missing
 * punches count as corrected.
 */
export const isCorrected = (world: World, person: Person, day: string, punch: Punch, knownAt = world.now()) =>
  day < firstDayOfRequests(world)
    ? punch.state === '未打卡'
    : requestsOf(world, person, 'P002').some(request => request.about === nameOf(day, punch) && isApprovedBy(request, knownAt))
