import { apiGet, apiPost, dateOnly, listOf, number, oneOf, orElse, pageOf, path, record, text, textOrEmpty, type Read } from '@/core'
import { agreesWith, type PageNumber } from '@/kit'

/**
 * A machine with a much lower output than the others in a shift, since it stood still for hours or its counter
 * failed. A clerk corrects the output.
 */
const readProblemSheet = record({
  id: textOrEmpty,
  workDate: orElse(dateOnly, ''),
  shiftName: textOrEmpty,
  processName: textOrEmpty,
  machineNo: textOrEmpty,
  machineCode: textOrEmpty,
  output: number,
  /** The kind of yarn on the machine, and all kinds that its mill spins */
  productName: textOrEmpty,
  productNames: listOf(text),
  runEfficiency: number,
  averageSpindleSpeed: number,
  issueType: textOrEmpty,
  isDone: oneOf(0, 1),
  skipReentry: oneOf(0, 1),
  issueRemark: text,
})
export type ProblemSheet = Read<typeof readProblemSheet>

export interface SheetCorrection {
  id: string
  /** 1 if the clerk leaves the figures as they are */
  skipReentry: 0 | 1
  outputAdjust?: number
  productAdjust?: string
  issueRemark: string
}

const findSheets = (params: object) => apiGet({ url: 'mesmultidata/productionIssue/page', params: { ...params } }, pageOf(readProblemSheet))

export const getProblemSheets = (page: PageNumber) => findSheets(page)

export const correctSheet = ({ id, ...data }: SheetCorrection) => apiPost({ url: path`mesmultidata/productionIssue/${id}`, data })

export const getSheet = async (id: string) => (await findSheets({ id })).records.find(sheet => sheet.id === id)

/**
 * Whether the correction has arrived. It is recognised by its remark, since another clerk may have corrected the same
 * machine.
 */
export async function isCorrected({ id, issueRemark }: SheetCorrection) {
  const sheet = await getSheet(id)
  return !!sheet?.isDone && agreesWith({ issueRemark })(sheet)
}
