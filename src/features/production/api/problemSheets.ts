import { apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber } from '@/kit'

/** A machine that ran far below the others in a shift: it stood for hours, or hasn't counted. */
export interface ProblemSheet {
  id: string
  workDate: string
  shiftName: string
  processName: string
  machineNo: string
  machineCode: string
  output: number
  /** Its yarn, and all that its mill spins. */
  productName: string
  productNames: string[]
  runEfficiency: number
  averageSpindleSpeed: number
  issueType: string
  isDone: 0 | 1
  skipReentry?: 0 | 1
  issueRemark?: string
}

export interface SheetCorrection {
  id: string
  /** 1: its figures stay as they are. */
  skipReentry: 0 | 1
  outputAdjust?: number
  productAdjust?: string
  issueRemark: string
}

const findSheets = (params: object) => apiGet<Page<ProblemSheet>>({ url: 'mesmultidata/productionIssue/page', params: { ...params } })

export const getProblemSheets = (page: PageNumber) => findSheets(page)

export const correctSheet = ({ id, ...data }: SheetCorrection) => apiPost({ url: path`mesmultidata/productionIssue/${id}`, data })

/** Whether this correction has arrived: another clerk may have corrected the same sheet. */
export const isCorrected = async ({ id, issueRemark }: SheetCorrection) =>
  (await findSheets({ id })).records.some(sheet => sheet.isDone && (sheet.issueRemark ?? '') === issueRemark)
