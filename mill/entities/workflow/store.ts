/*
 * Keeps the requests of a world, starting with the made-up ones, and adds those that users send.
 * The list runs from oldest to newest: new requests go to its end, and reading those of one
 * applicant reverses a filtered copy.
 */
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import type { Person } from '../people'
import { makeUpRequests, stepsFor } from './madeUp'
import type { Request } from './request'

export const requests = defineEntity('requests', makeUpRequests)

/** Not even a deleted request leaves its number to another. */
const numbers = defineEntity('request numbers', () => ({ last: 90_000 }))

export function startRequest(world: World, itemCode: string, applicant: Person, form: object) {
  // Counting up before use makes the first number 90001, above the made-up ones from 80001 on
  // while these are at most 10,000.
  const processInstanceId = String(++numbers(world).last)
  requests(world).push({ processInstanceId, itemCode, applicant, started: world.now(), form: () => form, steps: stepsFor(world, applicant) })
}

/**
 * The comparison is strict, so an id that arrives as a number finds nothing and is refused.
 */
export const requestBy = (world: World, processInstanceId: unknown): Request =>
  requests(world).find(request => request.processInstanceId === processInstanceId) ?? refuse('申请不存在')

/** The newest first. */
export const requestsOf = (world: World, applicant: Person, itemCode: string): Request[] =>
  requests(world).filter(request => request.applicant === applicant && request.itemCode === itemCode).reverse()
