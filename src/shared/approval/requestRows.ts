import { displayText } from '@/core'
import { t } from '@/texts'
import type { InfoRow } from '@/kit'
import { applicantOf, statusLabel, type RequestDetails } from './requests'

/** The first rows of each request: status, number and applicant. `who` is the label of the applicant: 请假人, 申请人. */
export function requestRows({ status, form }: RequestDetails, who: string): InfoRow[] {
  const { name, workCode, post } = applicantOf(form)
  const state = statusLabel(status)
  return [
    { label: t('approval.status'), value: state?.text, tone: state?.tone },
    { label: t('approval.number'), value: form.businessCode },
    { label: who, value: `${displayText(name)} ${displayText(workCode)}` },
    { label: t('home_module.position'), value: post },
  ]
}
