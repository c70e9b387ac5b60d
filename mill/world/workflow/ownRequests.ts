/*
 * Decides who may see a request, and lists a user's own requests of one kind page by page.
 */
import type { SignedInCall } from '../../endpoints'
import { pageOf } from '../../lists'
import type { Person } from '../people/people'
import { type Request, statusOf } from './request'
import { ownRow } from './rows'
import { requestsOf } from './store'

/**
 * Approvers of later steps count too, even before their turn. The role exception holds only within
 * the applicant's park.
 */
export const mayRead = (user: Person, { itemCode, applicant, steps }: Request) =>
  [[applicant], ...steps.map(({ approvers }) => approvers)].some(people => people.includes(user))
  || (['P004', 'P006', 'P009'].includes(itemCode)
    && user.post.roleCode === 'HQGLY_USER'
    && user.factory.parkCode === applicant.factory.parkCode)

/**
 * A missing or empty status keeps all requests.
 */
export const history = (itemCode: string) => ({ world, user, body }: SignedInCall) =>
  pageOf(requestsOf(world, user, itemCode).filter(request => !body.status || statusOf(request) === Number(body.status)), body, ownRow)
