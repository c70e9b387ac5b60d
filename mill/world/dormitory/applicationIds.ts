import type { Request } from '../workflow/request'

/** The id that the dormitories use for a request. It differs from the request's own id. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`
