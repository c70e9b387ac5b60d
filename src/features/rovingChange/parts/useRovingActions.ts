import { shallowRef } from 'vue'
import { useSystemStore } from '@/core'
import { useAction, useReopened } from '@/kit'
import { field, t } from '@/texts'
import { getRovingChange, isMember, joinChange } from '../api'
import type { RovingChange } from '../model'

export type RovingActions = ReturnType<typeof useRovingActions>

/** Whether the user can only read the roving changes, not start or join them. */
export const useReadOnly = (asked?: boolean) => asked || useSystemStore().currentRole === 'CXLDD_USER'

/** The functions that start and join roving changes. A change starts after `StartForm` has asked for the track. */
export function useRovingActions() {
  const starting = shallowRef<RovingChange>()

  useReopened(async (form, taskId = '') => {
    if (form === 'startRovingChange') starting.value = (await getRovingChange(taskId))?.changeyarnTask ?? undefined
  })

  return {
    get starting() { return starting.value },
    start: (change: RovingChange) => { starting.value = change },
    stay: () => { starting.value = undefined },
    join: useAction(({ taskId }: RovingChange) => joinChange(taskId!), {
      question: ({ machineNo, trackNo }) =>
        [field(t('machineNumber'), machineNo), field(t('fineSpinningBreak.trackNumber'), trackNo), t('roving_change.joinQuestion')].join('\n'),
      arrived: ({ taskId }) => isMember(taskId!),
    }),
  }
}
