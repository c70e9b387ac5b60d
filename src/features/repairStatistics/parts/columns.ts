import { formatDateTime } from '@/core'
import { codeOf, plainLabel, TaskStatus, taskColumns, tradeSide, useViewer, type MaintenanceTask } from '@/features/repair'
import type { Column } from '@/kit'
import { t } from '@/texts'

type TaskColumn = Column<MaintenanceTask>

const trades = [{ electric: false, director: false }, { electric: true, director: false }]

/** Task lists as leaders read them: they do nothing to a task, and either trade may have worked on it. */
export function leaderColumns({ electricFirst = false } = {}) {
  const { machine, process, description, reportTime, reporter, duration } = taskColumns(useViewer({ electric: 'never' }))
  const order = electricFirst ? trades.toReversed() : trades
  const ofEither = (task: MaintenanceTask, field: 'name' | 'grabTime') => order.map(trade => tradeSide(task, trade)[field]).find(value => value)
  const time = (key: string, title: string, value: (task: MaintenanceTask) => string | null | undefined): TaskColumn =>
    ({ key, title, value, format: task => formatDateTime(value(task), 'MM-dd HH:mm') })

  return {
    process, description, reportTime, reporter, duration,
    machine: () => machine(undefined, { owner: false }),
    alarm: () => description(t('repair_module.alarmDescription')),
    startTime: (): TaskColumn => ({ ...reportTime(), title: t('home_repair_order.startTime') }),
    worker: (title = t('repair_module.grabPerson')): TaskColumn => ({ key: 'worker', title, value: task => ofEither(task, 'name'), prose: false }),
    grabTime: () => time('grabTime', t('repair_module.grabTime'), task => ofEither(task, 'grabTime')),
    doneTime: () => time('doneTime', t('repair_module.finishTime'), task => task.completeTime),

    state: (): TaskColumn => ({
      key: 'taskStatus',
      title: t('repair_module.status'),
      badge: ({ taskStatus }) => {
        const { text, tone } = plainLabel(codeOf(taskStatus), t('repair_module.pendingGrab'))
        return { text, tone }
      },
    }),

    recovered: (): TaskColumn => ({
      key: 'recovered',
      title: t('repair_module.alarmRecovered'),
      badge: ({ taskStatus }) => codeOf(taskStatus) === TaskStatus.done
        ? { text: t('home_module.yes'), tone: 'done' }
        : { text: t('home_module.no'), tone: 'waiting' },
    }),
  }
}
