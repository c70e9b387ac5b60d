import { useAppFacade, usePageQuery } from '@/core'
import { useTaskProcesses, useViewer } from '@/features/repair'
import { alarmRepairStatistics, manualRepairStatistics } from '@/features/repair/routes'
import { addCounts, allProcesses, useKeyword, useLastKnown, useLoad, useMill, usePeriod, useTabs } from '@/kit'
import { t } from '@/texts'
import { getElectriciansTasks, getStateTasks, taskTypeOf, type Scope, type StateTasks, type TaskState } from '../api'
import { parkLists } from '../routes'

type Kind = 'manual' | 'alarms'

/** The tasks of a shift that are in one state. The user chooses the process and, for a whole park, the mill. */
export function useStateTasks(state: TaskState, scope: Scope) {
  const { navigateTo } = useAppFacade()
  const asked = usePageQuery(parkLists.repairTotalList)
  const shift = usePeriod('halfDay', { asked: asked.selectedShiftValue })
  const search = useKeyword('sent')
  const mill = scope === 'park' ? useMill({ asked: asked.factoryCode }) : undefined
  const process = useTaskProcesses({
    asked: asked.workProcedure,
    first: { mill: useViewer().leads, park: undefined, electricians: allProcesses }[scope],
    counts: () => ofMill(counted.value)?.counts,
  })
  const load = useLoad({
    // Waits until a mill is selected. Without one, the loaded tasks would look like an empty list.
    key: () => shift.params && mill?.params !== null && process.params && { ...shift.params, ...process.params, keyword: search.keyword },
    load: params => scope === 'electricians' ? getElectriciansTasks(state, params) : getStateTasks(state, scope, params),
    empty: [],
  })

  /** The last response for this shift and search. Each response holds the tasks of all mills and the counts of all processes. */
  const counted = useLastKnown(() => load.state === 'ready' ? load.data : undefined, () => `${shift.selected} ${search.keyword}`)
  const ofMill = (mills: readonly StateTasks[] = []) => mill ? mills.find(({ factoryCode }) => factoryCode === mill.selected) : mills[0]

  const tasksOf = (kind: Kind) => load.state === 'ready' ? ofMill(load.data)?.[kind] ?? [] : undefined
  const kind = useTabs<Kind>(() => [
    { value: 'manual', label: t('repair_module.repairTotal'), count: tasksOf('manual')?.length },
    { value: 'alarms', label: t('repair_module.machineAlarmTab'), count: tasksOf('alarms')?.length },
  ], { initial: () => state === 'alarms' ? 'alarms' : 'manual' })

  return {
    shift,
    search,
    process,
    kind,
    load,
    mill:
      mill
      && addCounts(mill, () => counted.value && Object.fromEntries(counted.value.map(({ factoryCode, total }) => [factoryCode, total]))),
    get total() {
      return counted.value?.reduce((sum, { total }) => sum + total, 0) ?? null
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
        taskBusiType: taskTypeOf(scope),
      })
    },
  }
}
