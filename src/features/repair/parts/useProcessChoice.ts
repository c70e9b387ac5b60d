import { useSystemStore } from '@/core'
import { extendChoice, useChoice, useLoad, withCounts, type Choice } from '@/kit'
import { t } from '@/texts'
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
  /** What stands there first, where none is asked for. own: the process that the user leads, or, where all are offered, all that he leads. */
  first?: 'own' | 'spinning' | 'all'
  /** Offers all of them together as well; so does whoever begins with them. */
  withAll?: boolean
  /** How many tasks each has, by its id; undefined while that isn't known. */
  counts?: () => Readonly<Record<string, number>> | undefined
}

const everything = ''

const ownProcesses = [
  { of: ['ZLGDZ_USER', 'ZLCOACH_USER'], name: '络筒' },
  { of: ['BCGDZ_USER', 'BCCOACH_USER'], name: '粗纱' },
  { of: ['QSLGDZ_USER', 'QSLJL_USER'], name: '清花' },
  { of: ['KTGDZ_USER'], name: '空调' },
]

/**
 *     const process = useProcessChoice({ first: 'own', counts: () => load.data?.counts })
 *     key: () => shift.params && process.params && { ...shift.params, ...process.params }
 */
export function useProcessChoice({ asked, first = 'spinning', withAll, counts }: Options = {}): ProcessChoice {
  const system = useSystemStore()
  const processes = useLoad({ load: getWorkProcedures, empty: [] })

  function initial() {
    const own = first === 'own' ? ownProcesses.find(({ of }) => of.some(role => system.roleCodes.includes(role))) : undefined
    if (first === 'all' || own && withAll) return everything
    const wanted = own?.name ?? '细纱'
    return (processes.data.find(({ name }) => name.includes(wanted)) ?? processes.data[0])?.id
  }

  function entries() {
    const single = processes.data.map(({ id, name }) => ({ value: id, label: name }))
    // who begins with all of them needn't wait for their names
    return first === 'all' || withAll && single.length ? [{ value: everything, label: t('all') }, ...single] : single
  }
  const choice = useChoice(entries, { asked, initial, source: processes })
  const process = extendChoice(choice, {
    get name() { return processes.data.find(({ id }) => id === choice.selected)?.name ?? '' },
    get params() { return choice.selected === null ? null : choice.selected === everything ? {} : { workProcedureId: choice.selected } },
  })

  return withCounts(process, () => {
    const known = counts?.()
    return known && { [everything]: Object.values(known).reduce((sum, count) => sum + count, 0), ...known }
  })
}
