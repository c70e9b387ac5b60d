import { machineTag, readErrorRequest } from '@/features/tendingErrors'
import { applicantOf, RequestStatus } from '@/shared/approval'
import { field, listText } from '@/texts'
import { findTasks } from './api'

/** The number of the list's tab with finished requests. */
const finished = 3

type Report = NonNullable<ReturnType<typeof readErrorRequest>>

const keyOfWorker = (report: Report) => `${applicantOf(report).workCode} ${applicantOf(report).name}`

/**
 * Describes the machines of a report that other workers already got by their own reports about the same shift. Each
 * line names one worker: "7、9：王强".
 */
export async function tellGivenMachines(report: Report) {
  const { records } = await findTasks({ current: 1, size: 50 }, { status: finished, itemCode: 'P008' })
  const approved = records.flatMap(({ status, formData }) => status === RequestStatus.done ? readErrorRequest(formData) ?? [] : [])
  const rivals = approved.filter(other =>
    other.originData.shiftStartTime === report.originData.shiftStartTime && keyOfWorker(other) !== keyOfWorker(report))
  // A worker may have got machines by several reports.
  return [...new Set(rivals.map(keyOfWorker))].flatMap(worker => {
    const own = rivals.filter(other => keyOfWorker(other) === worker)
    const given = report.originData.tended.filter(({ key }) =>
      own.some(({ originData }) => originData.tended.some(machine => machine.key === key)))
    return given.length ? field(listText(given.map(machineTag)), applicantOf(own[0]!).name) : []
  }).join('\n')
}
