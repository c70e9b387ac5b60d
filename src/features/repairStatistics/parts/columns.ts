import { formatDateTime } from '@/core'
import {
  holderOf, mendedTime, stateLabel, taskColumns, tradeSide, TradeStatus, useViewer,
  type MaintenanceTask,
} from '@/features/repair'
import type { Column, Selection } from '@/kit'
import { t } from '@/texts'

type TaskColumn = Column<MaintenanceTask>

interface Options {
  /** The trade whose worker and times the list shows. If missing, those of the worker who has the task now or had it last. */
  trade?: 'mechanic' | 'electrician'
  selection?: Selection<MaintenanceTask>
}

/** The columns of task lists for leaders, who grab no tasks themselves. */
export function leaderColumns({ trade, selection }: Options = {}) {
  const col = taskColumns(useViewer({ electric: false }), { selection })
  /**
   * The worker and the times of the trade that the list shows. If the back end sends those of one trade only, they stand
   * for both.
   */
  function sideOf(task: MaintenanceTask) {
    const sideOfTrade = (electric: boolean) => tradeSide(task, { electric, director: false })
    const sides = { mechanic: sideOfTrade(false), electrician: sideOfTrade(true) }
    const side = trade ? sides[trade] : holderOf(task)
    if (!side || side.name || side.status === TradeStatus.open) return side
    const both = Object.values(sides)
    return both.find(({ name }) => name) ?? both.find(({ grabTime }) => grabTime) ?? side
  }
  const times = {
    reported: (task: MaintenanceTask) => task.reporterTime,
    grabbed: (task: MaintenanceTask) => sideOf(task)?.grabTime,
    /** The time of the repair. If the task is open again or with the other trade, the time at which the worker finished. */
    done: (task: MaintenanceTask) => mendedTime(task) || sideOf(task)?.completeTime,
  }

  return {
    ...col,
    machine: () => col.machine(undefined, { owner: false }),
    startTime: () => col.reportTime(t('home_repair_order.startTime')),
    worker: (title = t('repair_module.grabPerson')): TaskColumn => ({
      key: 'worker',
      title,
      value: task => sideOf(task)?.name,
      prose: false,
      joins: true,
    }),
    grabTime: (): TaskColumn => ({ key: 'grabTime', title: t('repair_module.grabTime'), value: times.grabbed, time: true, sort: true }),
    doneTime: (): TaskColumn => ({ key: 'doneTime', title: t('repair_module.finishTime'), value: times.done, time: true, joins: true }),
    /**
     * The day of the month on which a task was reported, grabbed or completed. Days outside of the month `yearMonth`
     * include their month: "07-01".
     */
    day: (title: string, of: keyof typeof times, yearMonth: () => string | null | undefined): TaskColumn => ({
      key: 'day',
      title,
      format: task => formatDateTime(times[of](task), times[of](task)?.startsWith(yearMonth() ?? '') ? `dd${t('schedule.day')}` : 'MM-dd'),
    }),

    /** The state of the whole task. With `waiting`, a task that a mechanic has handed to the electricians waits. */
    state: (view: 'reader' | 'waiting' = 'reader'): TaskColumn => ({
      key: 'state',
      title: t('repair_module.status'),
      badge: task => stateLabel(view, task),
      stays: true,
    }),
  }
}

/** The columns of completed tasks that a section chief rechecks: the fault, and the duration of the repair. */
export function recheckColumns(selection?: Selection<MaintenanceTask>): TaskColumn[] {
  const col = leaderColumns({ trade: useViewer().electric ? 'electrician' : 'mechanic', selection })
  return [
    ...col.machine(), col.description(), col.reportTime(),
    { ...col.grabTime(), joins: true }, { ...col.doneTime(), sort: true, joins: false },
  ]
}
