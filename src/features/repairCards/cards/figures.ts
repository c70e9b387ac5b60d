import { useAppFacade } from '@/core'
import type { parkLists } from '@/features/repairStatistics/routes'
import { useLoad, type ShiftPeriod, type Tile, type Tone } from '@/kit'
import { field, t, type TextKey } from '@/texts'
import { countFalseRepairs, getOwnFigures, getWorkProcedures, type ShiftFigures } from '@/features/repair'
import { falseCompletionList, myTask, shiftCompletionRate } from '@/features/repair/routes'
import { monthOf } from './shift'

/**
 * Tiles with the number of tasks that a repair worker has grabbed and finished in a shift, beside the figures of the
 * whole workshop.
 */
export function useOwnFigures(shift: ShiftPeriod) {
  const { navigateTo } = useAppFacade()
  const load = useLoad({ key: () => shift.params, load: getOwnFigures, empty: {} })
  const openShift = (defaultListType: string) => navigateTo(shiftCompletionRate, { defaultListType, selectedShiftValue: shift.selected })

  return {
    load,
    grabbed: (): Tile => ({
      label: t('home_task_module.myGrabbed'),
      value: load.data.grabbed ?? 0,
      tap: () => navigateTo(myTask, { selectedShiftValue: shift.selected }),
    }),
    finished: (): Tile[] => [
      { label: t('home_task_module.todayTask'), value: load.data.total ?? 0, tap: () => openShift('all') },
      {
        label: t('home_task_module.todayCompletionRate'),
        value: load.data.total ? load.data.finishRate : undefined,
        unit: '%',
        tap: () => openShift('finished'),
      },
    ],
  }
}

/** The number of processes in the largest workshop. */
const mostInWorkshop = 5

/** A tile with the number of repairs that didn't fix the fault, as rated by the reporters, in the month of the shift. */
export function useFalseRepairs(shift: ShiftPeriod, { byProcess = false } = {}) {
  const { navigateTo } = useAppFacade()
  const load = useLoad({ key: () => monthOf(shift).yearMonth, load: yearMonth => countFalseRepairs({ yearMonth }) })
  const open = () => navigateTo(falseCompletionList, { ...monthOf(shift), enableWorkProcedureFilter: byProcess ? 1 : undefined })

  const processes = useLoad({ key: () => byProcess && !!load.data?.total, load: () => getWorkProcedures(), empty: [] })
  /**
   * Names the processes of these repairs: "月虚假修复：细纱、络筒". Some back ends count only those of the user's
   * workshop, while the other figures are those of the whole mill. Undefined if the repairs are of the whole mill, too.
   */
  function note() {
    const counted = processes.data.filter(({ id }) => load.data?.byProcess[id]).map(({ label }) => label)
    return counted.length && counted.length <= mostInWorkshop ? field(t('rating.falseOfMonth'), counted.join('、')) : undefined
  }

  return { load, note, tile: (): Tile => ({ label: t('rating.falseOfMonth'), value: load.data?.total, tap: open, load }) }
}

type StateList = keyof typeof parkLists

interface TaskState {
  count: keyof ShiftFigures
  list: StateList
  label: TextKey
  tone?: Tone
}

/** The states of tasks that a card counts, each with the page that lists these tasks. */
export const taskStates: readonly TaskState[] = [
  { count: 'totalNum', list: 'repairTotalList', label: 'home_repair_statistics.totalRepair' },
  { count: 'manualNum', list: 'manualRepairList', label: 'home_repair_statistics.manualRepair' },
  { count: 'abnormalNum', list: 'alarmRepairList', label: 'home_repair_statistics.machineAlarm' },
  { count: 'pendingGrabNum', list: 'pendingGrabList', label: 'home_repair_statistics.pendingGrab', tone: 'waiting' },
  { count: 'repairingNum', list: 'repairingList', label: 'home_repair_statistics.repairing', tone: 'waiting' },
  { count: 'completedNum', list: 'repairedList', label: 'home_repair_statistics.repaired', tone: 'done' },
]

/** Tiles that count the tasks of a shift by state. */
export const stateTiles = (
  countOf: (state: keyof ShiftFigures) => Tile['value'],
  open: (list: StateList) => void,
  labels: Partial<Record<StateList, TextKey>> = {},
) => taskStates.map(({ count, list, label, ...look }): Tile =>
  ({ label: t(labels[list] ?? label), value: countOf(count), tap: () => open(list), ...look }))
