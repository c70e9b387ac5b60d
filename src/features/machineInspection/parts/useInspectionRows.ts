import { formatDateTime, NO_VALUE, useAppFacade } from '@/core'
import { useAction, useProcessStore, type Column } from '@/kit'
import { stateColumn, type OrderState } from '@/shared/orders'
import { t } from '@/texts'
import { start } from '../api'
import { isTailYarn, labelOf, processOf, useIsInspector, useOwnProcesses, type Inspection } from '../model'
import { inspectionForm, inspectionResult } from '../routes'

/**
 * The columns of a list of inspections and the actions on its rows. Inspectors start or continue an inspection, all
 * other users read the result.
 */
export function useInspectionRows() {
  const { navigateTo } = useAppFacade()
  const isInspector = useIsInspector()
  const { getProcessByCode } = useProcessStore()

  const fill = ({ id, processName }: Inspection) => navigateTo(inspectionForm, { id, processName })
  const begin = useAction(start, { isRepeatable: true, after: fill })

  function stateOf({ status, isException }: Inspection): OrderState<'begin'>[] {
    const state: OrderState<'begin'> =
      status === '1' ? { text: t('inspection.inspecting'), tone: 'waiting' }
      : status === '2' ? { text: t('completed'), tone: 'done' }
      : { text: t(isInspector ? 'fineSpinningBreak.start' : 'careOrder.status.unstart'), tone: 'quiet', act: 'begin' }
    return isException ? [state, { text: t('inspection.abnormal'), tone: 'alarm' }] : [state]
  }

  const toneOf = ({ status }: Inspection) => status === '1' && 'waiting'
  const columns: Column<Inspection>[] = [
    {
      key: 'machineNo',
      title: t('home_module.machine'),
      value: labelOf,
      sort: 'machine',
      tone: toneOf,
      badge: inspection => isTailYarn(inspection) && { text: t('inspection.tailYarn'), look: 'remark' },
    },
    {
      key: 'process',
      title: t('home_module.process'),
      joins: true,
      prose: false,
      value: processOf,
      tone: toneOf,
      show: useOwnProcesses().length > 0,
    },
    {
      key: 'planDate',
      title: t('inspection.planDate'),
      format: ({ planDate }) => formatDateTime(planDate, { format: 'MM-dd', fallback: planDate || NO_VALUE }),
      tone: toneOf,
    },
    { key: 'startTime', title: t('startTime'), time: true, tone: toneOf },
    { key: 'endTime', title: t('task_module.completeTime'), time: true, joins: true },
    stateColumn({ state: stateOf, acts: isInspector ? { begin } : {} }),
  ]

  return {
    columns,
    /**
     * Opens a started inspection, or the result of a finished one. For inspectors, a tap on an inspection that hasn't
     * started does nothing: only the button "开始" starts it. `listedDay` is the day of the list, which can begin with
     * inspections of the day before.
     */
    open(inspection: Inspection, listedDay: string | null) {
      const { status, machineNo, processName, planDate, earlierShift } = inspection
      // The number of a machine isn't enough, since each process numbers its machines from 1.
      const workProcedureId = inspection.workProcedureId ?? getProcessByCode(processName ?? '')?.id
      const selectedShiftValue = earlierShift ? planDate : listedDay
      if (isInspector && status === '1') fill(inspection)
      else if (!isInspector || status === '2') navigateTo(inspectionResult, { selectedShiftValue, machineNo, workProcedureId })
    },
  }
}
