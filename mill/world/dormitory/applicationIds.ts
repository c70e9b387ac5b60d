import type { Request } from '../workflow/request'

/** Id of the application's record, which differs from that of its request. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`
