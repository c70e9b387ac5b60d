import { fileIds, record, text, time, type Read } from '@/core'
import type { InfoRow } from '@/kit'
import { readForm } from '@/shared/approval'
import { field, t } from '@/texts'

/** A request to correct the output of a machine. Older requests have other names for some fields. */
export const readOutputError = record({
  ...readForm.fields,
  machineCode: text, machineNum: text, errorTime: time, alarmTime: time, originalOutput: text,
  originOutput: text, correctedOutput: text, correctOutput: text, reason: text, description: text,
  proofMaterials: fileIds,
})
export type OutputError = Read<typeof readOutputError>

const machineOf = ({ machineCode, machineNum }: OutputError) => machineCode || machineNum
const outputsOf = ({ originalOutput, originOutput, correctedOutput, correctOutput }: OutputError) =>
  ({ before: originalOutput || originOutput, after: correctedOutput || correctOutput })

export const timeOfError = ({ errorTime, alarmTime }: OutputError) => errorTime || alarmTime

export function outputErrorRows(form: OutputError): InfoRow[] {
  const { before, after } = outputsOf(form)
  const proof = form.proofMaterials || form.attachmentIds
  return [
    { label: t('output_error.machine'), value: machineOf(form) },
    { label: t('output_error.time'), value: timeOfError(form) },
    { label: t('output_error.before'), value: before },
    { label: t('output_error.after'), value: after, main: true },
    { label: t('output_error.reason'), value: form.reason || form.remark || form.description },
    { label: t('output_error.proof'), files: proof, show: !!proof },
  ]
}

/** Summarises a request to correct the output of a machine in two lines, for a card. */
export function outputErrorSummary(form: OutputError) {
  const { before, after } = outputsOf(form)
  return [
    field(t('output_error.machine'), machineOf(form)),
    `${field(t('output_error.before'), before)}, ${field(t('output_error.after'), after)}`,
  ]
}
