import { alsoNamed, fileIds, record, text, time, type Read } from '@/core'
import type { InfoRow } from '@/kit'
import { readForm } from '@/shared/approval'
import { field, t } from '@/texts'

/** A request to correct the output of a machine. Older requests have other names for some fields. */
export const readOutputError = record({
  ...readForm.fields,
  machineCode: alsoNamed(text, 'machineNum'),
  errorTime: alsoNamed(time, 'alarmTime'),
  originalOutput: alsoNamed(text, 'originOutput'),
  correctedOutput: alsoNamed(text, 'correctOutput'),
  reason: alsoNamed(text, 'remark', 'description'),
  proofMaterials: alsoNamed(fileIds, 'attachmentIds'),
})
export type OutputError = Read<typeof readOutputError>

export const outputErrorRows = (form: OutputError): InfoRow[] => [
  { label: t('output_error.machine'), value: form.machineCode },
  { label: t('output_error.time'), value: form.errorTime },
  { label: t('output_error.before'), value: form.originalOutput },
  { label: t('output_error.after'), value: form.correctedOutput, main: true },
  { label: t('output_error.reason'), value: form.reason },
  { label: t('output_error.proof'), files: form.proofMaterials, show: !!form.proofMaterials },
]

/** Summarises a request to correct the output of a machine in two lines, for a card. */
export const outputErrorSummary = (form: OutputError) => [
  field(t('output_error.machine'), form.machineCode),
  `${field(t('output_error.before'), form.originalOutput)}, ${field(t('output_error.after'), form.correctedOutput)}`,
]
