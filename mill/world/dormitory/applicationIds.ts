import type { Request } from '../workflow/request'

/** The id that the dormitories use for a dormitory request. It differs from the id that approvers use. */
export const idOf = ({ processInstanceId }: Request) => `H${processInstanceId}`
