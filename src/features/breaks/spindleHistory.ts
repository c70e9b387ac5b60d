import { field, t } from '@/texts'

interface Machine { machineNum?: string | number | null, abnormalIngotCount?: number | string | null }

/** The query that opens the history of a machine's spindles, from the start of its shift to its end if that is known. */
export const spindleHistoryOf = ({ machineNum, abnormalIngotCount }: Machine, from?: string | null, to?: string | null) => ({
  machines: JSON.stringify([{
    id: String(machineNum),
    number: machineNum,
    statusText: t('my_watch_machine_module.abnormalIngot'),
    details: field(t('spindle_module.abnormalCount'), abnormalIngotCount),
  }]),
  workStartTime: from,
  lastStartTime: to ?? '',
})

/** Reads the machines from the page's query, as entries of a choice. */
export function machinesIn(text: string | undefined): { value: string, label: string }[] {
  try {
    const machines = JSON.parse(text ?? '') as { id: string | number, number: string | number }[]
    return machines.map(({ id, number }) => ({ value: String(id), label: String(number) }))
  } catch {
    return []
  }
}
