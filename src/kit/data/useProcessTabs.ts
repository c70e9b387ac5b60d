import { computed } from 'vue'
import { maintainersOf, useSystemStore, workshops, type RoleCode } from '@/core'
import { t } from '@/texts'
import { extend } from './extend'
import type { Load } from './loader'
import { withoutEarlier } from './openWork'
import { nameOfProcess, processText, shortProcessName } from './processText'
import { useFactoryStore } from './stores/factory'
import { packingProcess, useProcessStore, type ProcessItem } from './stores/process'
import { addCounts, useChoice, type Choice } from './useChoice'

/** The processes of the user's own workshop. Undefined for users who are offered all processes. */
const ownProcesses = (role: RoleCode | null): readonly string[] | undefined =>
  [workshops.drawing, workshops.carding].find(workshop => maintainersOf(workshop).includes(role!))?.processes

/** The work process whose records a page shows. `selected` is its code, such as "WP_Spinning". */
export interface ProcessChoice extends Choice {
  /** The name as the back end sends it, such as "细纱"; empty for all processes. */
  readonly sentName: string
  /** The parameters for requests by id: null while unknown, empty for all processes. */
  readonly params: { workProcedureId?: string } | null
}

type OfferedProcess = Omit<ProcessItem, 'value'>

/** A row names its process by its id, name or code. Not every list has each of these fields. */
interface OfProcess {
  workProcedureId?: string | null
  workProcedureName?: string | null
  processName?: string | null
  process?: string | null
  earlierShift?: string
}

interface Options<Row> {
  /** The rows to filter. The tabs count them, except for those of earlier shifts. */
  rows?: () => readonly Row[]
  /**
   * The id or code of the process for which the page was opened. It also applies to users without tabs. Default: all
   * processes.
   */
  asked?: string
  /** The roles that see tabs. Default: all. */
  roles?: readonly RoleCode[]
  /** The codes of the processes to offer, in this order. Without any there are no tabs. Default: the processes of the user's workshop. */
  codes?: readonly string[]
  /** The mill whose processes are offered. Default: the user's own. */
  mill?: () => string | null
  /** Leaves out the tab for all processes. `asked` then names the initial one. A mill without it begins with its first process. */
  single?: boolean
}

export const allProcesses = 'all'

/** The entries of tabs for the processes with these codes. */
export const processEntries = (codes: readonly string[]) => codes.map(code =>
  ({ value: code, label: nameOfProcess(useProcessStore().getProcessByCode(code) ?? { code, label: code }) }))

/** The work processes of a mill, by default of the user's own. `source` is their request. */
export function useMillProcesses(mill?: () => string | null) {
  const own = useProcessStore().processes
  const mills = useFactoryStore().factories
  // Some users, such as the manager of a park, have no mill of their own.
  const source: Load<unknown> = mill && !useSystemStore().sessionInfo?.factoryCode ? mills : own
  void own.load()
  if (mill) void mills.load()
  const ofMill = () => mill && mills.data.find(({ factoryCode }) => factoryCode === mill())?.processList
  // The list of mills may lack their processes.
  return { source, processes: computed(() => ofMill()?.length ? ofMill()! : own.data) }
}

/**
 * Tabs for all work processes and for each of them. `shown` holds the rows of the chosen process. A page that has only
 * figures of certain processes, known by their codes, takes `useTabs` with `processEntries`.
 *
 *     const { tabs, shown } = useProcessTabs({ rows: () => wipings.data, asked: query.workProcedureId })
 */
export function useProcessTabs<Row extends OfProcess = never>(options: Options<Row>) {
  const { rows = () => [], roles, codes, mill, single } = options
  const asked = options.asked || allProcesses
  const role = useSystemStore().currentRole
  const { source, processes } = useMillProcesses(mill)
  const seesTabs = codes?.length !== 0 && (!roles || roles.some(one => one === role))

  const findAll = (code: string) => processes.value.filter(process => process.code === code)
  const hasOwnCode = ({ code }: OfferedProcess) => code !== '' && findAll(code).length < 2
  /** Usually the code of a process. Some mills have two processes with the same code. */
  const valueOf = (process: OfferedProcess) => hasOwnCode(process) ? process.code : process.id

  const find = (name: string) => processes.value.find(hasIdOrCode(name))
    ?? (codes && source.state === 'ready' ? [packingProcess].find(hasIdOrCode(name)) : undefined)
  const offered = computed(() => {
    if (codes) return codes.flatMap(code => findAll(code).length ? findAll(code) : find(code) ?? [])
    const own = ownProcesses(role)
    return processes.value.filter(process => process === find(asked) || (process.code !== 'WP_BP' && (own?.includes(process.code) ?? true)))
  })

  // With `codes`, tabs use the names of the app. Otherwise they use the names that the back end sends with the rows.
  const nameOf = (process: OfferedProcess) => codes && hasOwnCode(process) ? nameOfProcess(process) : processText(process.label) ?? ''
  const entries = () => !seesTabs ? [] : [
    ...single ? [] : [{ value: allProcesses, label: t('all') }],
    ...offered.value.map(process => ({ value: valueOf(process), label: nameOf(process) })),
  ]
  const choice = useChoice(entries, {
    initial: () => {
      const process = find(asked) ?? (single && asked !== allProcesses ? offered.value[0] : undefined)
      return process ? valueOf(process) : asked
    },
    source: seesTabs || asked !== allProcesses ? source : undefined,
  })

  /** The id or code of the chosen process. It may have no tab, or the tabs may still be loading. */
  const name = computed(() => choice.selected ?? asked)
  const chosen = computed(() => find(name.value))
  const rowsOf = (process: OfferedProcess) => rows().filter(({ workProcedureId, workProcedureName, processName, process: other }) => {
    if (workProcedureId) return hasIdOrCode(workProcedureId)(process)
    return [workProcedureName, processName, other]
      .some(name => !!name && (name === process.code || shortProcessName(name) === shortProcessName(process.label)))
  })

  function countEach() {
    const total = withoutEarlier(rows()).length
    if (!total) return undefined // An empty list needs no counts.
    const countOf = (process: OfferedProcess) => withoutEarlier(rowsOf(process)).length
    return { [allProcesses]: total, ...Object.fromEntries(offered.value.map(process => [valueOf(process), countOf(process)])) }
  }

  const tabs = extend(choice, {
    get sentName() { return chosen.value?.label ?? '' },
    get params() {
      if (name.value === allProcesses) return {}
      // The page may have been opened for the id of a process without a tab.
      return chosen.value || source.state === 'ready' ? { workProcedureId: chosen.value?.id ?? name.value } : null
    },
  })
  return {
    tabs: addCounts(tabs, countEach),
    shown: computed(() => name.value === allProcesses ? rows() : rowsOf(chosen.value ?? { id: name.value, code: '', label: '' })),
  }
}

const hasIdOrCode = (name: string) => ({ id, code }: OfferedProcess) => name === id || name === code
