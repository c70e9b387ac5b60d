import { useSystemStore } from '@/core'
import { extend, useMill } from '@/kit'

/** The choice of the mill whose regrinds are shown. For users without a choice it is their own mill, which requests name, too. */
export function useBoardMill(asked?: string) {
  const mill = useMill({ asked })
  return extend(mill, {
    get params() {
      const factoryCode = mill.params && (mill.params.factoryCode ?? useSystemStore().sessionInfo?.factoryCode)
      return factoryCode ? { factoryCode } : null
    },
  })
}
