import { computed, toValue, type ComputedRef } from 'vue'
import { maintainersOf, useSystemStore, workshops, type RoleCode } from '@/core'
import { t } from '@/texts'
import { extend } from './extend'
import type { Load } from './loader'
import { nameOfProcess, processText } from './processText'
import { useFactoryStore } from './stores/factory'
import { useProcessStore } from './stores/process'
import { useChoice, useTabs, withCounts, type Choice } from './useChoice'

/** The processes offered to those who maintain the machines of drawing or carding; all others are offered every process. */
const ownProcesses = (role: RoleCode | null): readonly string[] | undefined =>
  [workshops.drawing, workshops.carding].find(workshop => maintainersOf(workshop).includes(role!))?.processes

/** A work process. Lists that name no codes tell them apart by their ids. */
interface OfferedProcess { id: string, code?: string, label: string }

/** The work process whose figures or rows a page shows; its value is the code, such as "WP_Spinning". */
export interface ProcessChoice extends Choice {
  /** Such as "细纱", in the words of the back end; empty for all together. */
  readonly sentName: string
  /** What requests by id send: null until it is known, nothing for all together. */
  readonly params: { workProcedureId?: string } | null
}

export interface ProcessOptions {
  /** The id or code that the page was opened with. It holds also for those who see no tabs. */
  asked?: string
  /** The codes to offer, in this order; else those of the user's workshop. */
  codes?: readonly string[] | (() => readonly string[])
  /** Offers only those of `codes` that the mill has. */
  ofMill?: boolean
  /** Offers all of them together as well: as a rule where there are rows to filter. */
  withAll?: boolean
  /** Stands there at first: a code, a word of the name, or `allProcesses`. Else all together, or the user's own. */
  first?: string
  /** The mill, where it isn't the user's own. */
  mill?: () => string | null
  /** Who sees tabs, where not everybody does. */
  roles?: readonly RoleCode[]
  /** In place of the processes of the mill. */
  from?: Load<readonly OfferedProcess[]>
  /** How many there are of each, by id or code; undefined while that isn't known. */
  counts?: () => Readonly<Record<string, number>> | undefined
}

interface OfProcess { workProcedureId?: string | null }

export const allProcesses = 'all'

/**
 * Tabs for the work processes that concern the user.
 *
 *     const { tabs, shown } = useProcessTabs(() => wipings.data, { asked: query.workProcedureId })      shown.value:
 * the rows of the chosen one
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
  /** No other process takes the place of the one asked for, unless the processes follow the figures: another mill may lack it. */
  const isStrict = !!asked && typeof codes !== 'function'
  const seesTabs = !roles || roles.some(role => role === system.currentRole)

  const known = computed((): readonly OfferedProcess[] =>
    (mill && mills.data.find(({ factoryCode }) => factoryCode === mill())?.processList) ?? list.data)
  const offered = computed(() => {
    const own = ownProcesses(system.currentRole)
    if (codes)
      return toValue(codes)
        .map(code => known.value.find(isCalled(code)) ?? { id: '', code, label: code })
        .filter(({ id }) => id || !ofMill)
    if (options.from) return known.value
    const isOwn = ({ code }: OfferedProcess) => code !== 'WP_BP' && (own?.includes(code!) ?? true)
    return known.value.filter(process => isOwn(process) || (asked && isCalled(asked)(process)))
  })

  function entries() {
    if (!seesTabs) return []
    // figures of some processes go by the names of what they turn out; else each is called as in the rows
    const nameOf = codes ? nameOfProcess : ({ label }: OfferedProcess) => processText(label) ?? ''
    const single = offered.value.map(process => ({ value: valueOf(process), label: nameOf(process) }))
    // who begins with all of them needn't wait for their names
    return withAll && (single.length || (first === allProcesses && !asked)) ? [{ value: allProcesses, label: t('all') }, ...single] : single
  }
  function initial() {
    if (asked === allProcesses) return asked
    const process = (asked && offered.value.find(isCalled(asked))) || (isStrict ? undefined : offered.value.find(isFirst))
    return process && valueOf(process)
  }
  const choose = isStrict ? useChoice : useTabs
  const choice = choose(entries, { initial, source: seesTabs || asked ? list : undefined })

  /** Without a tab of its own, and before the tabs are known, it is the one that was asked for. */
  const name = computed(() => {
    const name = choice.selected ?? asked
    return name === allProcesses ? undefined : name
  })
  const chosen = computed(() => (name.value ? known.value.find(isCalled(name.value)) : undefined))
  const rowsOf = (process: OfferedProcess) =>
    rows().filter(({ workProcedureId }) => !!workProcedureId && isCalled(workProcedureId)(process))

  function countEach() {
    const told = counts?.()
    if (!told && !rows().length) return undefined // an empty list says so itself
    const countOf = (process: OfferedProcess) => told ? told[process.id] ?? told[valueOf(process)] ?? 0 : rowsOf(process).length
    const total = told ? Object.values(told).reduce((sum, count) => sum + count, 0) : rows().length
    return { [allProcesses]: total, ...Object.fromEntries(offered.value.map(process => [valueOf(process), countOf(process)])) }
  }

  const tabs = extend(choice, {
    get sentName() { return chosen.value?.label ?? '' },
    get params() {
      // who was led here by the id of a process that has no tab means that one all the same
      if (name.value) return chosen.value || list.state === 'ready' ? { workProcedureId: chosen.value?.id ?? name.value } : null
      return choice.selected || !seesTabs ? {} : null
    },
  })
  return {
    tabs: withCounts(tabs, countEach),
    shown: computed(() => name.value ? rowsOf(chosen.value ?? { id: name.value, label: '' }) : rows()),
  }
}

const valueOf = ({ code, id }: OfferedProcess) => code || id
const isCalled = (name: string) => ({ id, code }: OfferedProcess) => name === id || name === code
