import { displayText } from '@/core'
import { t } from '@/texts'
import type { InfoRow } from '@/kit'
import { readList, statusLabel, type RequestDetails } from './requests'

/** The first rows of each request: status, number and applicant. `who` is the label of the applicant: 请假人, 申请人. */
export function requestRows({ status, form }: RequestDetails, who: string): InfoRow[] {
  const [applicant = form] = readList(form.root)
  const firstText = (...values: unknown[]) => values.find(value => value) as string | undefined
  const state = statusLabel(status)
  return [
    { label: t('approval.status'), value: state?.text, tone: state?.tone },
    { label: t('approval.number'), value: firstText(form.businessCode) },
    {
      label: who,
      value: `${displayText(firstText(applicant.realName, form.staffName))} ${displayText(firstText(applicant.workCode, form.staffCode))}`,
    },
    { label: t('home_module.position'), value: firstText(applicant.jobTypeName, form.workType) },
  ]
}
