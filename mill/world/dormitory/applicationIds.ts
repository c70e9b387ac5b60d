import type { Request } from '../workflow/request'

/** The record of an application, beside its request. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`
