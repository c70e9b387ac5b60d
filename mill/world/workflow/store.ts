import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people/people'
import { generateRequests } from './generateRequests'
import type { Request } from './request'
import { stepsFor } from './steps'

export const requests = defineEntity('requests', generateRequests)

/** Requests by applicant. Attendance looks them up for everybody, so this needs to be fast. */
const byApplicant = defineEntity('requests by applicant', world => {
  const all = new Map<string, Request[]>()
  for (const request of requests(world)) listOf(all, request).push(request)
  return all
})

const keyOf = ({ workCode }: Person, itemCode: string) => `${workCode} ${itemCode}`

function listOf(all: Map<string, Request[]>, { applicant, itemCode }: Request) {
  const key = keyOf(applicant, itemCode)
  if (!all.has(key)) all.set(key, [])
  return all.get(key)!
}

/** Numbers aren't reused, even if a request is deleted. */
const numbers = defineEntity('request numbers', () => ({ last: 90_000 }))

/** `about` identifies the subject if only one request may be open about it. */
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
  listOf(byApplicant(world), request).push(request)
  requests(world).push(request)
  return request
}

export function removeRequest(world: World, request: Request) {
  for (const list of [requests(world), listOf(byApplicant(world), request)]) list.splice(list.indexOf(request), 1)
}

export const requestBy = (world: World, processInstanceId: unknown): Request =>
  requests(world).find(request => request.processInstanceId === processInstanceId) ?? refuse('申请不存在')

/** A person's requests of one kind, newest first. */
export const requestsOf = (world: World, applicant: Person, itemCode: string): Request[] =>
  [...byApplicant(world).get(keyOf(applicant, itemCode)) ?? []].reverse()
