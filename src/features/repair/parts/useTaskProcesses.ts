import { allProcesses, extend, processText, useLoad, useTabs } from '@/kit'
import { asSent, t } from '@/texts'
import { getWorkProcedures } from '../api'

interface Options {
  /** The id of the process for which the page was opened */
  asked?: string
  /** The name of the initial process. With `allProcesses`, there is a tab for all processes, too. Default: spinning. */
  first?: string
}

/**
 * Tabs for the work processes in which faults are reported.
 *
 *     const process = useTaskProcesses({ first: useViewer().leads })
 *     key: () => shift.params && process.params && { ...shift.params, ...process.params }
 */
export function useTaskProcesses({ asked, first = asSent('细纱') }: Options) {
  const list = useLoad({ load: getWorkProcedures, empty: [] })
  const all = first === allProcesses ? [{ value: allProcesses, label: t('all') }] : []
  const tabs = useTabs(() => [...all, ...list.data.map(({ id, label }) => ({ value: id, label: processText(label) ?? '' }))], {
    asked,
    initial: () => list.data.find(({ label }) => label.includes(first))?.id,
    source: list,
  })
  return extend(tabs, {
    /** The name of the process as the back end sends it; empty for all processes */
    get sentName() { return list.data.find(({ id }) => id === tabs.selected)?.label ?? '' },
    /** The request parameters: null while unknown, empty for all processes */
    get params() {
      if (tabs.selected === allProcesses) return {}
      const id = tabs.selected ?? (list.state === 'ready' ? asked : undefined)
      return id ? { workProcedureId: id } : null
    },
  })
}
