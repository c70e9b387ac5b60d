import { field, t } from '@/texts'

interface Machine { machineNum?: string, abnormalIngotCount?: number }

/**
 * Returns the query of the page with the history of a machine's faulty spindles. `from` and `to` are the start and
 * the end of the shift; the end may be unknown.
 */
export const spindleHistoryOf = ({ machineNum, abnormalIngotCount }: Machine, from?: string | null, to?: string | null) => ({
  machines: JSON.stringify([{
    id: machineNum,
    number: machineNum,
    statusText: t('my_watch_machine_module.abnormalIngot'),
    details: field(t('spindle_module.abnormalCount'), abnormalIngotCount),
  }]),
  workStartTime: from,
  lastStartTime: to ?? '',
})

/** Reads the machines from the page's query. Returns an empty list if the query is invalid. */
export function machinesIn(text: string | undefined): { value: string, label: string }[] {
  try {
    const machines = JSON.parse(text ?? '') as { id: string | number, number: string | number }[]
    return machines.map(({ id, number }) => ({ value: String(id), label: String(number) }))
  } catch {
    return []
  }
}
