import { formatMachineNumbers } from '@/core'
import { machineTag, readErrorRequest, tellGivenUp } from '@/features/tendingErrors'
import { applicantOf, RequestStatus } from '@/shared/approval'
import { field, t } from '@/texts'
import { findTasks, TaskGroup } from './api'

type Report = NonNullable<ReturnType<typeof readErrorRequest>>

/** Returns what the approval of a report would undo: machines that the worker loses, and machines that others lose. */
export async function warnOfReport(report: Report) {
  const given = await nameGivenMachines(report).catch(() => t('common.loadFailed'))
  return [tellGivenUp(report.originData), given && field(t('approval_module.machinesGiven'), given)]
}

const keyOfWorker = (report: Report) => `${applicantOf(report).workCode} ${applicantOf(report).name}`

/**
 * Names the machines of a report that other workers already got by their own reports about the same shift, with the
 * names of these workers: "7 (王强)".
 */
async function nameGivenMachines(report: Report) {
  const { records } = await findTasks({ current: 1, size: 50 }, { status: TaskGroup.finished, itemCode: 'P008' })
  const approved = records.flatMap(({ status, formData }) => status === RequestStatus.done ? readErrorRequest(formData) ?? [] : [])
  const rivals = approved.filter(other =>
    other.originData.shiftStartTime === report.originData.shiftStartTime && keyOfWorker(other) !== keyOfWorker(report))
  return formatMachineNumbers(report.originData.tended.flatMap(machine => rivals
    .filter(({ originData }) => originData.tended.some(({ key }) => key === machine.key))
    .map(other => `${machineTag(machine)} (${applicantOf(other).name})`)))
}
