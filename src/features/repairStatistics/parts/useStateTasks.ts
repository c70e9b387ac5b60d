import { computed } from 'vue'
import { NO_VALUE, useAppFacade, usePageQuery } from '@/core'
import { useProcessChoice } from '@/features/repair'
import { alarmRepairStatistics, manualRepairStatistics } from '@/features/repair/routes'
import { useChoice, useKeyword, useLoad, usePeriod } from '@/kit'
import { t } from '@/texts'
import { getStateTasks, type Scope, type StateTasks, type TaskState } from '../api'
import { parkLists } from '../routes'

type Kind = 'manual' | 'alarms'

/** The tasks of a shift that are in some state: those of one process and, in a park, of one mill. */
export function useStateTasks(state: TaskState, scope: Scope) {
  const { navigateTo } = useAppFacade()
  const { selectedShiftValue, factoryCode, workProcedure } = usePageQuery(parkLists.repairTotalList)

  const shift = usePeriod('halfDay', { asked: selectedShiftValue })
  const search = useKeyword('sent')
  const process = useProcessChoice({
    asked: workProcedure,
    first: ({ mill: 'own', park: 'spinning', electricians: 'all' } as const)[scope],
    withAll: scope === 'electricians',
    counts: () => isCounted.value ? shown.value?.counts : undefined,
  })
  const load = useLoad({
    key: () => shift.params && process.params && { ...shift.params, ...process.params, keyword: search.keyword },
    load: asked => getStateTasks(state, scope, asked),
    empty: [],
  })

  /** Every answer counts all mills and processes anew. Its counts hold until another shift or word is asked for. */
  const answer = computed<{ mills: StateTasks[], of: string }>(last => load.state === 'ready' ? { mills: load.data, of: counted() } : last ?? { mills: [], of: '' })
  const counted = () => `${shift.selected} ${search.keyword}`
  const isCounted = computed(() => answer.value.of === counted())

  const mill = useChoice(() => answer.value.mills.map(({ factoryCode, factoryName, total }) =>
    ({ value: factoryCode, label: factoryName, count: isCounted.value ? total : undefined })), { asked: factoryCode })
  const shown = computed(() => answer.value.mills.find(({ factoryCode }) => factoryCode === mill.selected))

  const rowsOf = (kind: Kind) => load.state === 'ready' ? shown.value?.[kind] ?? [] : []
  const countOf = (kind: Kind) => load.state === 'ready' ? rowsOf(kind).length : undefined
  const kind = useChoice<Kind>(() => [
    { value: 'manual', label: t('repair_module.repairTotal'), count: countOf('manual') },
    { value: 'alarms', label: t('repair_module.machineAlarmTab'), count: countOf('alarms') },
  ], { asked: state === 'alarms' ? 'alarms' : 'manual' })

  return {
    shift, search, process, mill, load, kind,
    get total() { return isCounted.value ? answer.value.mills.reduce((sum, { total }) => sum + total, 0) : NO_VALUE },
    get rows() { return rowsOf(kind.selected!) },

    openStatistics() {
      navigateTo(kind.selected === 'manual' ? manualRepairStatistics : alarmRepairStatistics, {
        selectedShiftValue: shift.selected,
        workProcedureId: process.selected,
        workProcedureName: process.name,
        factoryCode: mill.selected,
      })
    },
  }
}
