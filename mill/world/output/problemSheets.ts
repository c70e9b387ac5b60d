import { defineEntity } from '../../world'

/** A clerk's decision on a problem sheet. */
interface Outcome {
  outputAdjust?: number
  productAdjust?: string
  skipReentry: 0 | 1
  issueRemark: string
}

export const outcomes = defineEntity('problem sheets', () => new Map<string, Outcome>())
