import type { Request } from '../workflow/request'

/** Returns the id of an application's dormitory record, which differs from the id of its request. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`
