import { shallowRef } from 'vue'
import { useSystemStore } from '@/core'
import { useAction, useReopened } from '@/kit'
import { field, t } from '@/texts'
import { getRovingChange, isMember, joinChange } from '../api'
import type { RovingChange } from '../model'

export type RovingActions = ReturnType<typeof useRovingActions>

const idOf = ({ taskId }: RovingChange) => String(taskId)

/** Who may only look, whatever the page was opened with. */
export const useReadOnly = (asked?: boolean) => asked || useSystemStore().currentRole === 'CXLDD_USER'

/** What a changer does with a change: StartForm asks for the track. `reload` is for what stands on a page. */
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
