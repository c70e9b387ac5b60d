import type { InfoRow } from '@/kit'
import { getFirstFilled, type Fields } from '@/shared/approval'
import { field, t } from '@/texts'

const machineOf = (form: Fields) => getFirstFilled(form, 'machineCode', 'machineNum')
const outputsOf = (form: Fields) => ({
  before: getFirstFilled(form, 'originalOutput', 'originOutput'),
  after: getFirstFilled(form, 'correctedOutput', 'correctOutput'),
})

/** The rows of a request to correct the output of a machine. */
export function outputErrorRows(form: Fields): InfoRow[] {
  const { before, after } = outputsOf(form)
  const proof = getFirstFilled(form, 'proofMaterials', 'attachmentIds')
  return [
    { label: t('output_error.machine'), value: machineOf(form) },
    { label: t('output_error.time'), value: getFirstFilled(form, 'errorTime', 'alarmTime') },
    { label: t('output_error.before'), value: before },
    { label: t('output_error.after'), value: after, main: true },
    { label: t('output_error.reason'), value: getFirstFilled(form, 'reason', 'remark', 'description') },
    { label: t('output_error.proof'), files: proof, show: !!proof },
  ]
}

/** Summarises a request to correct the output of a machine in two lines, for a card. */
export function outputErrorSummary(form: Fields) {
  const { before, after } = outputsOf(form)
  return [
    field(t('output_error.machine'), machineOf(form)),
    `${field(t('output_error.before'), before)}, ${field(t('output_error.after'), after)}`,
  ]
}
