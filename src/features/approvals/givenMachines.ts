import { machineTag, readErrorRequest } from '@/features/tendingErrors'
import { applicantOf, RequestStatus } from '@/shared/approval'
import { field, listText } from '@/texts'
import { findTasks, type TaskQuery } from './api'

/** The number of the list's tab with finished requests. */
const finished = 3

/**
 * Describes the machines of a report that other workers already got by their own reports about the same shift. Each
 * line names one worker: "7、9：王强".
 */
export async function tellGivenMachines(task: TaskQuery, { originData }: NonNullable<ReturnType<typeof readErrorRequest>>) {
  const { records } = await findTasks({ current: 1, size: 50 }, { status: finished, itemCode: 'P008' })
  return records.flatMap(({ status, processInstanceId, formData }) => {
    const other = readErrorRequest(formData)
    const isRival = status === RequestStatus.done && processInstanceId !== task.processInstanceId
      && other?.originData.shiftStartTime === originData.shiftStartTime
    const given = isRival ? originData.tended.filter(({ key }) => other.originData.tended.some(machine => machine.key === key)) : []
    return given.length ? field(listText(given.map(machineTag)), applicantOf(other!).name) : []
  }).join('\n')
}
