import { useSystemStore } from '@/core'
import { nameMachines, useAction } from '@/kit'
import { field, t, wordText } from '@/texts'
import * as api from '../api'
import type { CareOrder } from '../model'

type Order = Pick<CareOrder, 'taskId' | 'machineNo' | 'machineName' | 'workProcedureName' | 'itemName'> & { maintainItemDisplay?: string }

/** Returns the name of the work that an order asks for. Lists of orders and the page of an order have it in different fields. */
const itemOf = ({ itemName, maintainItemDisplay }: Order) => wordText(itemName || maintainItemDisplay)

/**
 * The actions on a care order. With `asks` the user has to confirm that an order is joined, since a tap in a list may
 * hit the wrong row.
 */
export function useCareActions({ after, asks }: { after?: () => unknown, asks?: boolean } = {}) {
  const jobNumber = useSystemStore().sessionInfo?.syncJobNumber
  const joinQuestion = (order: Order) =>
    t('careOrder.modal.joinQuestion', { machine: nameMachines([order]), item: itemOf(order) ?? '' })
  const nameWork = (order: Order) => [field(t('machine'), nameMachines([order])), itemOf(order)].filter(Boolean).join('\n')

  return {
    join: useAction(({ taskId }: Order) => api.join(taskId), {
      after,
      question: asks ? joinQuestion : undefined,
      arrived: ({ taskId }) => api.hasJoined(taskId, jobNumber),
    }),
    complete: useAction(({ taskId }: Order) => api.complete(taskId), {
      after,
      title: t('careOrder.modal.completeConfirmTitle'),
      question: nameWork,
      arrived: ({ taskId }) => api.isDone(taskId),
    }),
    takeBack: useAction(({ taskId }: Order) => api.takeBack(taskId), {
      after,
      title: t('careOrder.modal.revertConfirmTitle'),
      question: nameWork,
      arrived: async ({ taskId }) => !await api.hasJoined(taskId, jobNumber),
    }),
  }
}
