import { shallowRef } from 'vue'
import { useAppFacade } from '@/core'
import { useAction, useReopened } from '@/kit'
import { chooseAction } from '@/platform'
import { t, type TextKey } from '@/texts'
import * as api from '../api'
import { canUndo, isOwnTask, tradeSide, TradeStatus, type MaintenanceTask, type TradeSide, type Viewer } from '../model'

/** A record that the repairer is asked for before his part of a task counts as done. */
export interface AskedRecord extends RecordForm {
  task: MaintenanceTask
  form: string
  done(): unknown
}

interface RecordForm {
  confirmText: string
  success: string
  failure: string
  send(record: api.RepairRecord): Promise<unknown>
}

export type RepairActions = ReturnType<typeof useRepairActions>

interface Grab {
  success?: string
  failure?: string
  /** Where a grabbed task is shown elsewhere. */
  grabbed?: () => unknown
}

/**
 * What a repairer does with a task. RepairActionDialogs asks for the record that some of it needs. `reload` is for what
 * stands on a page.
 */
export function useRepairActions(
  viewer: Viewer,
  reload?: () => unknown,
  { success = t('repair_module.grabSuccess'), failure = t('repair_module.grabFailed'), grabbed }: Grab = {},
) {
  const { navigateBack, showToast } = useAppFacade()
  const askedRecord = shallowRef<AskedRecord>()

  /** Tasks as they were before he did something to them. They stand there until the list has come anew. */
  const outdated = new WeakSet<MaintenanceTask>()
  const renew = (task: MaintenanceTask) => {
    outdated.add(task)
    return reload?.()
  }
  /** A second tap on what is done already is none. */
  const once = (act: (task: MaintenanceTask) => unknown) => (task: MaintenanceTask) => outdated.has(task) ? reload?.() : act(task)

  /** What his part of a task looks like when something has been done to it: that tells it also where no answer came. */
  const looks = (test: (side: TradeSide, isOwn: boolean) => boolean) => async ({ taskId }: Pick<MaintenanceTask, 'taskId'>) => {
    const task = await api.getTask(taskId)
    const side = task && tradeSide(task, viewer)
    return !!side && test(side, isOwnTask(side, viewer))
  }
  const isMine = looks((_, isOwn) => isOwn)
  const isBack = looks(({ status }, isOwn) => isOwn && status === TradeStatus.inRepair)
  const isGone = looks(({ status }, isOwn) => !isOwn || status !== TradeStatus.inRepair)

  const act = (send: (taskId: string) => Promise<unknown>, arrived: typeof isMine, success: string, failure: string, question?: string) =>
    useAction((task: MaintenanceTask) => send(task.taskId), { question, arrived, success, failure, after: renew, failed: reload })

  const askElectriciansFirst = act(
    taskId => api.handToElectricians(taskId),
    isGone,
    succeeded(t('task_module.priorityTransferElectric')),
    t('task_module.transferElectricFailed'),
  )
  const undoCompletion = act(
    api.undoCompletion,
    isBack,
    t('repair_module.undoSuccess'),
    t('repair_module.undoFailed'),
    t('repair_module.undoQuestion'),
  )

  /** With his verdict the foreman's visit to the page is over. */
  const judge = (repaired: boolean, question: string) =>
    useAction((task: MaintenanceTask) => api.recheck([task.taskId], repaired), {
      question,
      arrived: ({ taskId }) => api.isRechecked(taskId, repaired),
      failure: t('repair_module.operationFailed'),
      after(task) {
        void renew(task)
        navigateBack()
      },
      failed: reload,
    })

  const completion = {
    confirmText: t('task_module.repairComplete'),
    success: t('task_module.repairCompleteSuccess'),
    failure: t('task_module.repairCompleteFailed'),
  }
  const handOverText = t('task_module.mechanicCompleteTransferElectric')
  const recordForms: Readonly<Partial<Record<string, RecordForm>>> = {
    complete: { ...completion, send: api.complete },
    completeElectric: { ...completion, send: record => api.completeElectric(record, false) },
    completeForMechanic: { ...completion, send: record => api.completeElectric(record, true) },
    handOver: {
      confirmText: handOverText,
      success: succeeded(handOverText),
      failure: t('task_module.transferElectricFailed'),
      send: record => api.handToElectricians(record.taskId, record),
    },
  }
  const closeRecord = () => {
    askedRecord.value = undefined
  }
  const askRecord = (form: string, task: MaintenanceTask) => {
    askedRecord.value = { ...recordForms[form]!, form, task, done: () => renew(task) }
  }

  useReopened(async (form, taskId = '') => {
    const task = recordForms[form] && await api.getTask(taskId)
    if (task) askRecord(form, task)
  })

  return {
    get askedRecord() { return askedRecord.value },
    closeRecord,
    isMine,

    grab: once(useAction((task: MaintenanceTask) => api.grab(task.taskId), {
      arrived: isMine,
      success,
      failure,
      after(task) {
        void renew(task)
        grabbed?.()
      },
      failed: reload,
    })),

    complete: once(async task => {
      if (!viewer.electric) return askRecord('complete', task)
      const choice = await choose(
        'task_module.completeChoiceTitle',
        'task_module.completeNoNeedMechanic',
        'task_module.completeNeedMechanic',
      )
      if (choice !== undefined) askRecord(choice === 0 ? 'completeElectric' : 'completeForMechanic', task)
    }),

    callElectricians: once(async task => {
      const choice = await choose(
        'task_module.electricModalTitle',
        'task_module.mechanicCompleteTransferElectric',
        'task_module.electricFirstThenMechanic',
      )
      if (choice === 1) await askElectriciansFirst(task)
      if (choice === 0) askRecord('handOver', task)
    }),

    /** To somebody else of the own trade. */
    giveAway: once(viewer.electric
      ? act(api.giveToElectrician, isGone, t('task_module.transferElectricSuccess'), t('task_module.transferElectricFailed'))
      : act(api.giveToMechanic, isGone, t('task_module.transferMechanicSuccess'), t('task_module.transferMechanicFailed'))),

    undo: once(task => {
      if (canUndo(task, viewer)) return undoCompletion(task)
      showToast(t('repair_module.undoTooLate'))
    }),

    pass: judge(true, t('recheck.passQuestion')),
    reject: judge(false, t('recheck.rejectQuestion')),
  }
}

const succeeded = (action: string) => t('repair_module.actionSuccess', { action })

const choose = (title: TextKey, ...options: TextKey[]) =>
  chooseAction({ title: t(title), options: options.map(key => t(key)), cancel: t('task_module.cancel') })
