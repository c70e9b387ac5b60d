import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people'
import { makeUpRequests, stepsFor } from './madeUp'
import type { Request } from './request'

export const requests = defineEntity('requests', makeUpRequests)

export function startRequest(world: World, itemCode: string, applicant: Person, form: object): Request {
  const all = requests(world)
  const processInstanceId = String(Number(all.at(-1)!.processInstanceId) + 1)
  const request = { processInstanceId, itemCode, applicant, started: world.now(), form: () => form, steps: stepsFor(world, applicant) }
  all.push(request)
  return request
}

export const requestBy = (world: World, processInstanceId: unknown): Request =>
  requests(world).find(request => request.processInstanceId === processInstanceId) ?? refuse('申请不存在')

/** The newest first. */
export const requestsOf = (world: World, applicant: Person, itemCode: string): Request[] =>
  requests(world).filter(request => request.applicant === applicant && request.itemCode === itemCode).reverse()
