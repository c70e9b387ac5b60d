import { computed, toValue, type ComputedRef } from 'vue'
import { maintainersOf, useSystemStore, workshops, type RoleCode } from '@/core'
import { t } from '@/texts'
import { extend } from './extend'
import type { Load } from './loader'
import { nameOfProcess, processText } from './processText'
import { useFactoryStore } from './stores/factory'
import { useProcessStore } from './stores/process'
import { useChoice, useTabs, addCounts, type Choice } from './useChoice'

/** The processes of the user's own workshop. Undefined for users who are offered all processes. */
const ownProcesses = (role: RoleCode | null): readonly string[] | undefined =>
  [workshops.drawing, workshops.carding].find(workshop => maintainersOf(workshop).includes(role!))?.processes

/** A work process to choose from. Some lists have no codes and identify it only by its id. */
interface OfferedProcess { id: string, code?: string, label: string }

/** The work process whose figures a page shows. `selected` is its code, such as "WP_Spinning". */
export interface ProcessChoice extends Choice {
  /** The name as the back end sends it, such as "细纱"; empty for all processes. */
  readonly sentName: string
  /** The parameters for requests by id: null while unknown, empty for all processes. */
  readonly params: { workProcedureId?: string } | null
}

export interface ProcessOptions {
  /** The id or code of the process for which the page was opened. It also applies to users without tabs. */
  asked?: string
  /** The codes of the processes to offer, in this order. Default: the processes of the user's workshop. */
  codes?: readonly string[] | (() => readonly string[])
  /** Leaves out processes that the mill doesn't have. */
  ofMill?: boolean
  /** Adds a tab for all processes. Default: true if there are rows to filter. */
  withAll?: boolean
  /** The initial tab: a code, a part of the name, or `allProcesses`. Default: all processes, or the user's own. */
  first?: string
  /** The mill whose processes are offered. Default: the user's own. */
  mill?: () => string | null
  /** The roles that see tabs. Default: all. */
  roles?: readonly RoleCode[]
  /** A list of processes to offer instead of those of the mill. */
  from?: Load<readonly OfferedProcess[]>
  /** The number of records for each process, by id or code; undefined while unknown. */
  counts?: () => Readonly<Record<string, number>> | undefined
}

interface OfProcess { workProcedureId?: string | null, workProcedureName?: string | null }

export const allProcesses = 'all'

/**
 * Tabs for the user's work processes. If it is given a list of rows, it also returns the rows of the chosen process.
 *
 *     const { tabs, shown } = useProcessTabs(() => wipings.data, { asked: query.workProcedureId })
 *     const { tabs } = useProcessTabs({ codes: ['WP_Winding', 'WP_Card'] })      key: () => ({ processCode: tabs.selected })
 */
export function useProcessTabs<Row extends OfProcess>(
  rows: () => readonly Row[],
  options?: ProcessOptions,
): { tabs: ProcessChoice, shown: ComputedRef<readonly Row[]> }
export function useProcessTabs(options: ProcessOptions): { tabs: ProcessChoice }
export function useProcessTabs<Row extends OfProcess>(given: ProcessOptions | (() => readonly Row[]), more: ProcessOptions = {}) {
  const [rows, options] = typeof given === 'function' ? [given, more] : [() => [], given]
  const { asked, codes, ofMill, withAll = typeof given === 'function' || options.first === allProcesses, mill, roles, counts } = options
  const system = useSystemStore()
  const list = options.from ?? useProcessStore().processes
  const mills = useFactoryStore().factories
  if (mill) void mills.load()
  if (!options.from) void useProcessStore().processes.load()

  const first = options.first ?? (withAll ? allProcesses : system.sessionInfo?.processName)
  const isFirst = ({ code, label }: Pick<OfferedProcess, 'code' | 'label'>) => !!first && (code === first || label.includes(first))
  /**
   * Whether nothing is chosen if the process in `asked` isn't offered. If `codes` is a function, the processes can
   * change with the mill, so the first one is chosen instead.
   */
  const isStrict = !!asked && typeof codes !== 'function'
  const seesTabs = !roles || roles.some(role => role === system.currentRole)

  const allOfMill = computed((): readonly OfferedProcess[] =>
    (mill && mills.data.find(({ factoryCode }) => factoryCode === mill())?.processList) ?? list.data)
  const offered = computed(() => {
    const own = ownProcesses(system.currentRole)
    if (codes)
      return toValue(codes)
        .map(code => allOfMill.value.find(hasIdOrCode(code)) ?? { id: '', code, label: code })
        .filter(({ id }) => id || !ofMill)
    if (options.from) return allOfMill.value
    const isOwn = ({ code }: OfferedProcess) => code !== 'WP_BP' && (own?.includes(code!) ?? true)
    return allOfMill.value.filter(process => isOwn(process) || (asked && hasIdOrCode(asked)(process)))
  })

  function entries() {
    if (!seesTabs) return []
    // With `codes`, tabs use the names of the app. Otherwise they use the names that the back end sends with the
    // rows.
    const nameOf = codes ? nameOfProcess : ({ label }: OfferedProcess) => processText(label) ?? ''
    const single = offered.value.map(process => ({ value: valueOf(process), label: nameOf(process) }))
    // The tab for all processes can be shown before the others have loaded.
    const startsWithAll = first === allProcesses && !asked
    return withAll && (single.length || startsWithAll) ? [{ value: allProcesses, label: t('all') }, ...single] : single
  }
  function initial() {
    if (asked === allProcesses) return asked
    const process = (asked && offered.value.find(hasIdOrCode(asked))) || (isStrict ? undefined : offered.value.find(isFirst))
    return process && valueOf(process)
  }
  const choose = isStrict ? useChoice : useTabs
  const choice = choose(entries, { initial, source: seesTabs || asked ? list : undefined })

  /** The id or code of the chosen process. It may have no tab, or the tabs may still be loading. */
  const name = computed(() => {
    const name = choice.selected ?? asked
    return name === allProcesses ? undefined : name
  })
  const chosen = computed(() => (name.value ? allOfMill.value.find(hasIdOrCode(name.value)) : undefined))
  // Some lists hold only the names of the processes.
  const rowsOf = (process: OfferedProcess) => rows().filter(({ workProcedureId, workProcedureName }) => workProcedureId
    ? hasIdOrCode(workProcedureId)(process)
    : !!workProcedureName && withoutEnding(workProcedureName) === withoutEnding(process.label))

  function countEach() {
    const givenCounts = counts?.()
    if (!givenCounts && !rows().length) return undefined // An empty list needs no counts.
    const countOf = (process: OfferedProcess) => {
      if (!givenCounts) return rowsOf(process).length
      return givenCounts[process.id] ?? givenCounts[valueOf(process)] ?? 0
    }
    const total = givenCounts ? Object.values(givenCounts).reduce((sum, count) => sum + count, 0) : rows().length
    return { [allProcesses]: total, ...Object.fromEntries(offered.value.map(process => [valueOf(process), countOf(process)])) }
  }

  const tabs = extend(choice, {
    get sentName() { return chosen.value?.label ?? '' },
    get params() {
      // The page may have been opened for the id of a process without a tab.
      if (name.value) return chosen.value || list.state === 'ready' ? { workProcedureId: chosen.value?.id ?? name.value } : null
      return choice.selected || !seesTabs ? {} : null
    },
  })
  return {
    tabs: addCounts(tabs, countEach),
    shown: computed(() => name.value ? rowsOf(chosen.value ?? { id: name.value, label: '' }) : rows()),
  }
}

const withoutEnding = (name: string) => name.trim().replace(/工序$/, '')
const valueOf = ({ code, id }: OfferedProcess) => code || id
const hasIdOrCode = (name: string) => ({ id, code }: OfferedProcess) => name === id || name === code
