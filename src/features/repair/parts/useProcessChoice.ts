import { extendChoice, useChoice, useLoad, withCounts, type Choice } from '@/kit'
import { asSent, t } from '@/texts'
import { getWorkProcedures } from '../api'

/** The work process whose tasks a page shows. */
interface ProcessChoice extends Choice {
  /** Such as "细纱"; empty for all processes. */
  readonly name: string
  /** What requests send: null until the processes are known. */
  readonly params: { workProcedureId?: string } | null
}

interface Options {
  asked?: string
  /** Where none is asked for, that stands there first whose name holds this word; or all of them together. */
  first?: string
  /** Offers all of them together as well. */
  withAll?: boolean
  /** How many tasks each has, by its id; undefined while that isn't known. */
  counts?: () => Readonly<Record<string, number>> | undefined
}

export const allProcesses = ''

/**
 *     const process = useProcessChoice({ first: useViewer().leads, counts: () => load.data?.counts })
 *     key: () => shift.params && process.params && { ...shift.params, ...process.params }
 */
export function useProcessChoice({ asked, first = asSent('细纱'), withAll, counts }: Options): ProcessChoice {
  const processes = useLoad({ load: getWorkProcedures, empty: [] })
  const beginsWithAll = first === allProcesses
  const initial = () => beginsWithAll ? allProcesses : (processes.data.find(({ name }) => name.includes(first)) ?? processes.data[0])?.id

  function entries() {
    const single = processes.data.map(({ id, name }) => ({ value: id, label: name }))
    // who begins with all of them needn't wait for their names
    return beginsWithAll || withAll && single.length ? [{ value: allProcesses, label: t('all') }, ...single] : single
  }
  const choice = useChoice(entries, { asked, initial, source: processes })
  const process = extendChoice(choice, {
    get name() { return processes.data.find(({ id }) => id === choice.selected)?.name ?? '' },
    get params() { return choice.selected === null ? null : choice.selected === allProcesses ? {} : { workProcedureId: choice.selected } },
  })

  return withCounts(process, () => {
    const known = counts?.()
    return known && { [allProcesses]: Object.values(known).reduce((sum, count) => sum + count, 0), ...known }
  })
}
