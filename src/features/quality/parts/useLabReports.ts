/*
 * Keeps the choices of mill, process and kind of report, and loads the matching tests. The choices
 * and the range of days together form the key of the request, so a change to one of them gives a
 * different key. Columns and sorting follow the chosen kind of report.
 */
import { computed } from 'vue'
import { processEntries, useTabs, useLoad, useMill, useMillProcesses, useTableSort, type DateRange } from '@/kit'
import { t } from '@/texts'
import { getLabTests } from '../api'
import { reportColumns, reports, type Report } from '../reports'

/** The processes with laboratory tests, in the reverse order of production. */
const tested = ['WP_Winding', 'WP_Spinning', 'WP_Roving', 'WP_EndDraw', 'WP_PreDraw', 'WP_Card', 'WP_BP']

/** Laboratory tests of one kind and process in a range of days. */
export function useLabReports(range: DateRange, asked: { factoryCode?: string, processCode?: string, activeTab?: string } = {}) {
  const mill = useMill({ asked: asked.factoryCode })
  const { source, processes } = useMillProcesses(() => mill.selected)
  const isInMill = (wanted: string) => processes.value.some(({ code }) => code === wanted)
  // Filtering `tested` keeps its order, whatever order the mill lists its processes in.
  const process = useTabs(() => processEntries(tested.filter(isInMill)), {
    initial: () => asked.processCode || 'WP_Spinning',
    source,
  })
  const report = useTabs<string>(() => Object.keys(reports).map(name => ({ value: name, label: t(`lab_report.${name as Report}`) })), {
    initial: () => asked.activeTab,
  })
  const chosen = () => report.selected as Report

  const load = useLoad({
    // The key is falsy until both mill and process are known. It also serves as the parameters of
    // `getLabTests`, so its names must match them. The report goes out as its number:
    // "twistReport" becomes "2".
    key: () => mill.params && process.selected && {
      ...mill.params,
      startTime: range.params.startDate,
      endTime: range.params.endDate,
      processCode: process.selected,
      reportType: reports[chosen()],
    },
    load: getLabTests,
    empty: [],
  })
  // `sort` reads the chosen report so that each change of report creates a new sorting and drops
  // the user's earlier one.
  return {
    mill, process, report, load,
    columns: computed(() => reportColumns[chosen()]()),
    /** Each report begins with the newest test. */
    sort: computed(() =>
      chosen() ? useTableSort({ order: 'beginTime desc', taps: 'upDownOffAgain' }) : undefined,
    ),
  }
}
