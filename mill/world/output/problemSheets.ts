import { defineEntity } from '../../world'

/** A clerk's decision on a machine whose output looked wrong. `skipReentry` is 1 if the output stays as it was counted. */
interface Outcome {
  outputAdjust?: number
  productAdjust?: string
  skipReentry: 0 | 1
  issueRemark: string
}

export const outcomes = defineEntity(() => new Map<string, Outcome>())
