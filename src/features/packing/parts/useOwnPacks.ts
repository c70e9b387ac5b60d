import { useSystemStore } from '@/core'
import type { YarnPacks } from '../api'

/** Returns a function that tells whether the user has packed some packs. */
export function useOwnPacks() {
  const { sessionInfo } = useSystemStore()
  return ({ jobNum }: YarnPacks) => !!jobNum && jobNum.trim() === sessionInfo?.syncJobNumber
}
