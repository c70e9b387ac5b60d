import { formatDateTime } from '@/core'
import { plainLabel, taskColumns, tradeSide, useViewer, type MaintenanceTask } from '@/features/repair'
import type { Column, Selection } from '@/kit'
import { t } from '@/texts'

type TaskColumn = Column<MaintenanceTask>

const trades = [{ electric: false, director: false }, { electric: true, director: false }]

/** Task lists as leaders read them: they grab none, and either trade may have worked on it. */
export function leaderColumns({
  electricFirst = false,
  selection,
}: { electricFirst?: boolean, selection?: Selection<MaintenanceTask> } = {}) {
  const { machine, process, description, alarm, recovered, reportTime, reporter, duration, stop } = taskColumns(
    useViewer({ electric: 'never' }),
    { selection },
  )
  const order = electricFirst ? trades.toReversed() : trades
  const ofEither = (task: MaintenanceTask, field: 'name' | 'grabTime' | 'completeTime') =>
    order.map(trade => tradeSide(task, trade)[field]).find(value => value)
  const times = {
    reported: (task: MaintenanceTask) => task.reporterTime,
    grabbed: (task: MaintenanceTask) => ofEither(task, 'grabTime'),
    done: (task: MaintenanceTask) => ofEither(task, 'completeTime') ?? task.completeTime,
  }

  return {
    process, description, alarm, recovered, reportTime, reporter, duration, stop,
    machine: () => machine(undefined, { owner: false }),
    startTime: () => reportTime(t('home_repair_order.startTime')),
    worker: (title = t('repair_module.grabPerson')): TaskColumn => ({
      key: 'worker',
      title,
      value: task => ofEither(task, 'name'),
      prose: false,
      joins: true,
    }),
    grabTime: (): TaskColumn => ({ key: 'grabTime', title: t('repair_module.grabTime'), value: times.grabbed, time: true, sort: true }),
    doneTime: (): TaskColumn => ({ key: 'doneTime', title: t('repair_module.finishTime'), value: times.done, time: true, joins: true }),
    /** In a list of one month. */
    day: (title: string, of: keyof typeof times): TaskColumn => ({
      key: 'day',
      title,
      format: task => formatDateTime(times[of](task), `dd${t('schedule.day')}`),
    }),

    state: (): TaskColumn => ({
      key: 'state',
      title: t('repair_module.status'),
      badge: ({ taskStatus }) => {
        const { text, tone } = plainLabel(taskStatus, t('repair_module.pendingGrab'))
        return { text, tone }
      },
    }),
  }
}
