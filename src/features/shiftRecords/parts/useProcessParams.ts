import { computed } from 'vue'
import { useAppFacade } from '@/core'
import { packingProcess, useProcessStore } from '@/kit'
import type { ProcessParams } from '../api'

/** The request parameters for a work process, by default the user's own. Undefined until the processes are loaded. */
export function useProcessParams(chosen: () => string | null | undefined = () => undefined) {
  const { sessionInfo } = useAppFacade()
  const store = useProcessStore()
  void store.processes.load()

  return computed((): ProcessParams | undefined => {
    if (store.processes.state === 'idle' || store.processes.state === 'loading') return undefined
    const processName = chosen() ?? sessionInfo.value?.processName ?? ''
    const known = store.getProcessByCode(processName) ?? (processName === packingProcess.code ? packingProcess : undefined)
    return { processNo: known?.value ?? 0, processName }
  })
}
