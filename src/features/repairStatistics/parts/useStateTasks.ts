import { computed } from 'vue'
import { useAppFacade, usePageQuery } from '@/core'
import { useTaskProcesses, useViewer } from '@/features/repair'
import { alarmRepairStatistics, manualRepairStatistics } from '@/features/repair/routes'
import { addCounts, allProcesses, extend, useKeyword, useLastKnown, useLoad, useMill, usePeriod, useTabs } from '@/kit'
import { t } from '@/texts'
import { FOR_ELECTRICIANS, getElectriciansTasks, getTasksOfMill, getTasksOfPark, type TaskState } from '../api'
import { parkLists, type Scope } from '../routes'

/** The tasks of a shift that are in one state. The user chooses the process and, for a whole park, the mill. */
export function useStateTasks(state: TaskState, scope: Scope) {
  const { navigateTo } = useAppFacade()
  const asked = usePageQuery(parkLists.repairTotalList)
  const { first, getTasks } = {
    mill: { first: useViewer().leads, getTasks: getTasksOfMill },
    park: { first: undefined, getTasks: getTasksOfPark },
    electricians: { first: allProcesses, getTasks: getElectriciansTasks },
  }[scope]

  const shift = usePeriod('halfDay', { asked: asked.selectedShiftValue })
  const search = useKeyword('sent')
  const mill = scope === 'park' ? useMill({ asked: asked.factoryCode }) : undefined
  const process = useTaskProcesses({ asked: asked.workProcedure, first })
  const load = useLoad({
    // Waits until a mill is selected. Without one, the loaded tasks would look like an empty list.
    key: () => shift.params && mill?.params !== null && process.params && { ...shift.params, ...process.params, keyword: search.keyword },
    load: params => getTasks(state, params),
    empty: [],
  })

  /** The last response for this shift and search. Each response holds the tasks of all mills and the counts of all processes. */
  const mills = useLastKnown(() => load.state === 'ready' ? load.data : undefined, () => `${shift.selected} ${search.keyword}`)
  const shown = computed(() => mill ? mills.value?.find(({ factoryCode }) => factoryCode === mill.selected) : mills.value?.[0])

  const totals = () => mills.value && Object.fromEntries(mills.value.map(({ factoryCode, total }) => [factoryCode, total]))

  const listed = extend(load, { get data() { return load.data.flatMap(({ manual, alarms }) => [...manual, ...alarms]) } })
  const tasksOf = (kind: 'manual' | 'alarms') => load.state === 'ready' ? shown.value?.[kind] ?? [] : undefined
  const kind = useTabs<'manual' | 'alarms'>(() => [
    { value: 'manual', label: t('repair_module.repairTotal'), count: tasksOf('manual')?.length },
    { value: 'alarms', label: t('repair_module.machineAlarmTab'), count: tasksOf('alarms')?.length },
  ], { initial: () => state === 'alarms' ? 'alarms' : 'manual' })

  return {
    shift,
    search,
    mill: mill && addCounts(mill, totals),
    process: addCounts(process, () => shown.value && { ...shown.value.counts, [allProcesses]: shown.value.total }),
    kind,
    load,
    /** The number of tasks in all mills and processes or, for electricians, the tasks of the chosen process. */
    get count() {
      return scope === 'electricians' ? listed : mills.value?.reduce((sum, { total }) => sum + total, 0) ?? null
    },
    get rows() {
      return tasksOf(kind.selected!) ?? []
    },
    get emptyText() {
      return t(kind.selected === 'manual' ? 'repair_module.noTaskData' : 'repair_module.noAlarmData')
    },

    openStatistics() {
      navigateTo(kind.selected === 'manual' ? manualRepairStatistics : alarmRepairStatistics, {
        selectedShiftValue: shift.selected,
        workProcedureId: process.params?.workProcedureId,
        workProcedureName: process.sentName,
        factoryCode: mill?.selected,
        taskBusiType: scope === 'electricians' ? FOR_ELECTRICIANS : undefined,
      })
    },
  }
}
