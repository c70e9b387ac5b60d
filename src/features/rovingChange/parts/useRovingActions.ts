import { shallowRef } from 'vue'
import { useSystemStore } from '@/core'
import { useAction, useReopened } from '@/kit'
import { field, t } from '@/texts'
import { getRovingChange, isMember, joinChange } from '../api'
import type { RovingChange } from '../model'

export type RovingActions = ReturnType<typeof useRovingActions>

const idOf = ({ taskId }: RovingChange) => String(taskId)

/** Whether the user may only look. */
export const useReadOnly = (asked?: boolean) => asked || useSystemStore().currentRole === 'CXLDD_USER'

/** Starting and joining changes. `StartForm` asks for the track, and `reload` updates the page. */
export function useRovingActions(reload: () => unknown = () => {}) {
  const starting = shallowRef<RovingChange>()

  useReopened(async (form, taskId = '') => {
    if (form === 'startRovingChange') starting.value = (await getRovingChange(taskId))?.changeyarnTask ?? undefined
  })

  return {
    get starting() { return starting.value },
    start: (change: RovingChange) => { starting.value = change },
    stay: () => { starting.value = undefined },
    reload,
    join: useAction((change: RovingChange) => joinChange(idOf(change)), {
      question: ({ machineNo, trackNo }) =>
        [field(t('machineNumber'), machineNo), field(t('fineSpinningBreak.trackNumber'), trackNo), t('roving_change.joinQuestion')].join(
          '\n',
        ),
      arrived: change => isMember(idOf(change)),
      after: reload,
      failed: reload,
    }),
  }
}
