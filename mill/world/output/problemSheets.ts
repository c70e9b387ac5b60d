import { defineEntity } from '../../world'

/** What a clerk has made of a sheet. */
interface Outcome {
  outputAdjust?: number
  productAdjust?: string
  skipReentry: 0 | 1
  issueRemark: string
}

export const outcomes = defineEntity('problem sheets', () => new Map<string, Outcome>())
