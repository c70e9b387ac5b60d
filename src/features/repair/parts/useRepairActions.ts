import { useAppFacade, useLayer, type Id } from '@/core'
import { nameMachines, noteChange, onDemand, useAction, useReopened } from '@/kit'
import { chooseAction, now } from '@/platform'
import { field, t, type TextKey } from '@/texts'
import * as api from '../api'
import {
  canUndo, isOwnTask, tellFalseRepair, tellNewRecheck, tellRecheck, tellRejection, tradeSide, TradeStatus,
  type MaintenanceTask,
  type TradeSide,
  type Viewer,
} from '../model'
import { useOwnTaskStore } from '../store'
import type { RecordPurpose } from './RepairRecordForm.vue'

const RepairRecordForm = onDemand(() => import('./RepairRecordForm.vue'))

export type RepairActions = ReturnType<typeof useRepairActions>

interface Options {
  /** The messages after an attempt to grab a task. */
  success?: string
  failure?: string
  /** Called after each change of a task, such as to clear a selection. The data in view reloads by itself. */
  changed?: () => unknown
}

/** Milliseconds that the lists need to reload after a grab. */
const reloadTime = 5_000
/** The time at which the lists will have reloaded after the last grab, in milliseconds. */
let grabbingUntil = 0

/** Whether the user is grabbing a task, or has just done so. */
export const isGrabbing = () => now().getTime() < grabbingUntil

/** Names the machine in a question, since a tap in a list may hit the wrong row. */
const askAbout = (question: TextKey) => (task: MaintenanceTask) => `${field(t('machine'), nameMachines([task]))}\n${t(question)}`

interface TaskOutcome {
  arrived: (task: Pick<MaintenanceTask, 'taskId'>) => Promise<boolean>
  success: string
  failure: string
}

/** The actions of a repair worker on a task. Some of them open a form. */
export function useRepairActions(
  viewer: Viewer,
  { success = t('repair_module.grabSuccess'), failure = t('repair_module.grabFailed'), changed }: Options = {},
) {
  const { showToast } = useAppFacade()
  const own = useOwnTaskStore()

  /** Tasks that the user has changed since they were loaded. They stay visible until the list has reloaded. */
  const outdated = new WeakSet<MaintenanceTask>()
  const onChanged = (task: MaintenanceTask) => {
    outdated.add(task)
    void own.renewTask(task)
    changed?.()
  }
  /** Prevents a second action on a task that the user has just changed: reloads the list instead. */
  const unlessOutdated = (act: (task: MaintenanceTask) => unknown) => (task: MaintenanceTask) =>
    outdated.has(task) ? noteChange() : act(task)

  const { isMine, isBackInRepair, isGone } = createTaskChecks(viewer)
  const askRecord = useRecordForm(onChanged)

  const useTaskAction = (send: (taskId: Id) => Promise<unknown>, outcome: TaskOutcome) =>
    useAction((task: MaintenanceTask) => send(task.taskId), { after: onChanged, ...outcome })

  const sendGrab = unlessOutdated(useTaskAction(api.grab, { arrived: isMine, success, failure }))
  async function grab(task: MaintenanceTask) {
    grabbingUntil = Infinity
    try {
      await sendGrab(task)
    } finally {
      grabbingUntil = now().getTime() + reloadTime
    }
  }

  const callElectriciansFirst = useTaskAction(taskId => api.handToElectricians(taskId), {
    arrived: isGone,
    success: successText(t('task_module.priorityTransferElectric')),
    failure: t('task_module.transferElectricFailed'),
  })
  const undoCompletion = useAction((task: MaintenanceTask) => api.undoCompletion(task.taskId), {
    question: askAbout('repair_module.undoQuestion'),
    basedOn: { read: ({ taskId }) => api.getTask(taskId), refuse: tellRejection, tell: tellNewRecheck },
    arrived: isBackInRepair,
    success: t('repair_module.undoSuccess'),
    failure: t('repair_module.undoFailed'),
    after: onChanged,
  })

  return {
    isMine,
    ...useRecheck(onChanged),

    grab,

    complete: unlessOutdated(async task => {
      const form = viewer.electric ? await chooseCompletion() : 'complete'
      if (form) askRecord(form, task)
    }),

    callElectricians: unlessOutdated(async task => {
      const choice = await choose(
        'task_module.electricModalTitle',
        'task_module.mechanicCompleteTransferElectric',
        'task_module.electricFirstThenMechanic',
      )
      if (choice === 1) await callElectriciansFirst(task)
      if (choice === 0) askRecord('handOver', task)
    }),

    /** Hands the task to another worker of the same trade. */
    giveAway: unlessOutdated(useTaskAction(viewer.electric ? api.giveToElectrician : api.giveToMechanic, {
      arrived: isGone,
      success: t(viewer.electric ? 'task_module.transferElectricSuccess' : 'task_module.transferMechanicSuccess'),
      failure: t(viewer.electric ? 'task_module.transferElectricFailed' : 'task_module.transferMechanicFailed'),
    })),

    undo: unlessOutdated(task => {
      if (canUndo(task, viewer)) return undoCompletion(task)
      showToast(t('repair_module.undoTooLate'))
    }),
  }
}

/**
 * Returns functions that ask the back end for the present state of a task. They tell whether a request arrived whose
 * response was lost.
 */
function createTaskChecks({ alsoOwns = 'unnamedInRepair', ...others }: Viewer) {
  const viewer: Viewer = { ...others, alsoOwns }
  const check = (test: (side: TradeSide, isOwn: boolean) => boolean) => async ({ taskId }: Pick<MaintenanceTask, 'taskId'>) => {
    const task = await api.getTask(taskId)
    const side = task && tradeSide(task, viewer)
    return !!side && test(side, isOwnTask(side, viewer))
  }
  return {
    isMine: check((_, isOwn) => isOwn),
    isBackInRepair: check(({ status }, isOwn) => isOwn && status === TradeStatus.inRepair),
    isGone: check(({ status }, isOwn) => !isOwn || status !== TradeStatus.inRepair),
  }
}

/** Returns a function that opens the form for a repair record. `onChanged` is called after it was sent. */
function useRecordForm(onChanged: (task: MaintenanceTask) => void) {
  const open = useLayer(RepairRecordForm)
  const purposes = getRecordPurposes()
  const askRecord = (name: string, task: MaintenanceTask) =>
    open({ name, task, purpose: purposes[name]!, done: () => onChanged(task) })

  useReopened(async (name, taskId = '') => {
    const task = purposes[name] && await api.getTask(taskId)
    if (task) askRecord(name, task)
  })
  return askRecord
}

/**
 * What each form for a repair record does with the record: the request that it sends, and the messages. The keys are the
 * names of the forms, under which their drafts are stored.
 */
function getRecordPurposes(): Readonly<Partial<Record<string, RecordPurpose>>> {
  const completion = {
    confirmText: t('task_module.repairComplete'),
    success: t('task_module.repairCompleteSuccess'),
    failure: t('task_module.repairCompleteFailed'),
  }
  const handOverText = t('task_module.mechanicCompleteTransferElectric')
  return {
    complete: { ...completion, send: api.complete },
    completeElectric: { ...completion, needsMechanic: false, send: record => api.completeElectric(record, false) },
    completeForMechanic: { ...completion, needsMechanic: true, send: record => api.completeElectric(record, true) },
    handOver: {
      confirmText: handOverText,
      success: successText(handOverText),
      failure: t('task_module.transferElectricFailed'),
      send: record => api.handToElectricians(record.taskId, record),
    },
  }
}

/** The section chief's decisions on a finished repair: passed or rejected. After either, the page closes. */
function useRecheck(onChanged: (task: MaintenanceTask) => void) {
  const { navigateBack } = useAppFacade()
  const useDecision = (isRepaired: boolean, title: TextKey) =>
    useAction((task: MaintenanceTask) => api.recheck([task.taskId], isRepaired), {
      title: t(title),
      question: task => field(t('machine'), nameMachines([task])),
      basedOn: { read: ({ taskId }) => api.getTask(taskId), refuse: tellRecheck, tell: isRepaired ? tellFalseRepair : undefined },
      arrived: ({ taskId }) => api.isRechecked(taskId, isRepaired),
      failure: t('repair_module.operationFailed'),
      after(task) {
        onChanged(task)
        navigateBack()
      },
    })
  return {
    pass: useDecision(true, 'recheck.passQuestion'),
    reject: useDecision(false, 'recheck.rejectQuestion'),
  }
}

/**
 * Asks an electrician whether a mechanic has to continue the repair. Returns the form to fill in, or undefined if the
 * electrician cancels.
 */
async function chooseCompletion() {
  const choice = await choose(
    'task_module.completeChoiceTitle',
    'task_module.completeNoNeedMechanic',
    'task_module.completeNeedMechanic',
  )
  if (choice === undefined) return undefined
  return choice === 0 ? 'completeElectric' : 'completeForMechanic'
}

const successText = (action: string) => t('repair_module.actionSuccess', { action })

const choose = (title: TextKey, ...options: TextKey[]) =>
  chooseAction({ title: t(title), options: options.map(key => t(key)), cancel: t('task_module.cancel') })
