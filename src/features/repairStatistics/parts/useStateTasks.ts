import { computed } from 'vue'
import { NO_VALUE, useAppFacade, usePageQuery } from '@/core'
import { useProcessChoice } from '@/features/repair'
import { alarmRepairStatistics, manualRepairStatistics } from '@/features/repair/routes'
import { useChoice, useKeyword, useLoad, usePeriod } from '@/kit'
import { t } from '@/texts'
import { getStateTasks, taskTypeOf, type Scope, type StateTasks, type TaskState } from '../api'
import { parkLists } from '../routes'

type Kind = 'manual' | 'alarms'

const firstProcess = { mill: 'own', park: 'spinning', electricians: 'all' } as const

/** The tasks of a shift that are in some state: those of one process and, in a park, of one mill. */
export function useStateTasks(state: TaskState, scope: Scope) {
  const { navigateTo } = useAppFacade()
  const asked = usePageQuery(parkLists.repairTotalList)
  const shift = usePeriod('halfDay', { asked: asked.selectedShiftValue })
  const search = useKeyword('sent')
  const process = useProcessChoice({
    asked: asked.workProcedure,
    first: firstProcess[scope],
    withAll: scope === 'electricians',
    counts: () => isCounted.value ? shown.value?.counts : undefined,
  })
  const load = useLoad({
    key: () => shift.params && process.params && { ...shift.params, ...process.params, keyword: search.keyword },
    load: params => getStateTasks(state, scope, params),
    empty: [],
  })

  /** Each answer counts every mill and process: that holds until another shift or word is asked for. */
  const answer = computed<{ mills: readonly StateTasks[], countedFor: string }>(last =>
    load.state === 'ready' ? { mills: load.data, countedFor: countedNow() } : last ?? { mills: [], countedFor: '' })
  const countedNow = () => `${shift.selected} ${search.keyword}`
  const isCounted = computed(() => answer.value.countedFor === countedNow())

  const mill = useChoice(() => answer.value.mills.map(({ factoryCode, factoryName, total }) =>
    ({ value: factoryCode, label: factoryName, count: isCounted.value ? total : undefined })), { asked: asked.factoryCode, source: load })
  const shown = computed(() => answer.value.mills.find(({ factoryCode }) => factoryCode === mill.selected))

  const tasksOf = (kind: Kind) => load.state === 'ready' ? shown.value?.[kind] : undefined
  const kind = useChoice<Kind>(() => [
    { value: 'manual', label: t('repair_module.repairTotal'), count: tasksOf('manual')?.length },
    { value: 'alarms', label: t('repair_module.machineAlarmTab'), count: tasksOf('alarms')?.length },
  ], { asked: state === 'alarms' ? 'alarms' : 'manual' })

  return {
    shift, search, process, mill, kind, load,
    get total() { return isCounted.value ? answer.value.mills.reduce((sum, { total }) => sum + total, 0) : NO_VALUE },
    get rows() { return tasksOf(kind.selected!) ?? [] },
    get emptyText() { return t(kind.selected === 'manual' ? 'repair_module.noTaskData' : 'repair_module.noAlarmData') },

    openStatistics() {
      navigateTo(kind.selected === 'manual' ? manualRepairStatistics : alarmRepairStatistics, {
        selectedShiftValue: shift.selected,
        workProcedureId: process.selected,
        workProcedureName: process.name,
        factoryCode: mill.selected,
        taskBusiType: taskTypeOf(scope),
      })
    },
  }
}
