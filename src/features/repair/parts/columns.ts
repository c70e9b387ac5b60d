import { formatDateTime, formatDuration } from '@/core'
import { machineColumns, shiftRemark, type Column, type Selection } from '@/kit'
import { stateColumn } from '@/shared/orders'
import { asSent, t } from '@/texts'
import {
  ownerRemark, presentStatus, recheckBadge, stateLabel, statusLabel, stopText, stopTone, TaskClass, TaskStatus, tradeSide, TradeStatus,
  type MaintenanceTask,
  type StatusLabel,
  type Viewer,
} from '../model'

type TaskColumn = Column<MaintenanceTask>

/** Translates the remark that the back end sends with a task. */
function tagText(tag: string) {
  const texts = asSent({ 机修再修: t('repair_module.mechanicAgain'), 退单: t('repair_module.givenBack') })
  return texts[tag as '退单'] ?? tag
}

interface Taps {
  /** Puts check boxes before the machines, so that the viewer can select tasks */
  selection?: Selection<MaintenanceTask>
  grab?: (task: MaintenanceTask) => unknown
}

/** The columns of task lists. They depend on the viewer's trade and rights. */
export function taskColumns(viewer: Viewer, { selection, grab }: Taps = {}) {
  /** The state of the task. If the task waits for the viewer's trade, a tap on the state grabs it. */
  const status = (
    { title, label = task => statusLabel(task, viewer), recheck = true, manual = false }: StatusOptions = {},
  ): TaskColumn => stateColumn({
    title,
    state(task) {
      const { grab, ...state } = label(task)
      return [
        recheck && recheckBadge(task),
        manual && task.taskClass === TaskClass.report && { text: t('repair_module.manual'), look: 'remark' as const },
        { ...state, act: grab && 'grab' as const },
        task.taskTag && { text: tagText(task.taskTag), look: 'remark' as const },
        ...shiftRemark(task),
      ].filter(badge => !!badge)
    },
    acts: { grab },
  })

  /** Marks the alarms of machines that stand still at the edge of their rows. */
  const tone = (task: MaintenanceTask) => stopTone(task) === 'alarm' && 'alarm'

  const timeOf = (key: 'grabTime' | 'completeTime', title: string): TaskColumn => ({ key, title, value: task => tradeSide(task, viewer)[key], time: true, joins: true })

  return {
    status,

    /** The columns that name the machine. */
    machine: (title = t('repair_module.machineNo'), { owner = true, always }: MachineOptions = {}) => machineColumns<MaintenanceTask>({
      title,
      always,
      badge: owner ? task => ownerRemark(task, viewer) : undefined,
      ...selection?.boxes,
    }),

    description: (): TaskColumn => ({ key: 'taskDesc', title: t('repair_module.faultDescription'), prose: true }),

    reportTime: (title = t('repair_module.reportTime')): TaskColumn => ({ key: 'reporterTime', title, time: true, sort: true }),
    /** The time at which the machine reported the fault. */
    startTime: (): TaskColumn => ({
      key: 'reporterTime',
      title: t('home_repair_order.startTime'),
      format: task => formatDateTime(task.reporterTime, { format: 'HH:mm:ss', fallback: '' }),
    }),
    grabTime: (title = t('repair_module.grabTime')) => timeOf('grabTime', title),
    completeTime: (title: string) => timeOf('completeTime', title),

    /** Whether the machine stood still when the fault was reported. */
    stop: (title = t('repair_module.type')): TaskColumn =>
      ({ key: 'isStop', title, format: stopText, tone: stopTone, joins: true }),

    duration: (): TaskColumn =>
      ({ key: 'faultDuration', title: t('repair_module.duration'), format: task => formatDuration(task.faultDuration), joins: true }),

    reporter: (): TaskColumn => ({ key: 'createName', title: t('task_module.reporterLabel'), prose: false, joins: true }),
    /** The worker of the viewer's trade who repairs the machine. */
    worker: (): TaskColumn => ({
      key: 'worker',
      title: t('repair_module.grabPersonLabel'),
      value: task => tradeSide(task, viewer).name,
      prose: false,
      joins: true,
    }),

    /** The text of the alarm that the machine has reported. */
    alarm: (): TaskColumn => ({ key: 'taskDesc', title: t('repair_module.alarmDescription'), prose: true }),
    /**
     * Whether the machine runs again: "yes" after the repair, "no" while the other trade has the task, otherwise the
     * state of the task.
     */
    alarmStatus: (): TaskColumn => ({
      ...status({
        title: t('repair_module.alarmRecovered'),
        label(task) {
          const { status } = tradeSide(task, viewer)
          if ([status, presentStatus(task)].includes(TaskStatus.done)) return stateLabel('alarm', TaskStatus.done)
          return status === TradeStatus.handedOver ? stateLabel('alarm', status) : statusLabel(task, viewer)
        },
        recheck: false,
      }),
      tone,
    }),
    /** Whether the machine runs again, for viewers who can't grab tasks. */
    recovered: (): TaskColumn => ({
      key: 'recovered',
      title: t('repair_module.alarmRecovered'),
      badge: task => [stateLabel('alarm', task.isRecovered ? TaskStatus.done : task), ...shiftRemark(task)],
      tone,
      stays: true,
    }),
  }
}

interface MachineOptions {
  /** Whether a remark tells that the task is the viewer's own. */
  owner?: boolean
  always?: 'process' | 'mill'
}

interface StatusOptions {
  title?: string
  /** Returns the label for the state of a task, in place of the usual label. */
  label?: (task: MaintenanceTask) => StatusLabel
  recheck?: boolean
  /** Whether tasks that were reported by people are marked as such. */
  manual?: boolean
}
