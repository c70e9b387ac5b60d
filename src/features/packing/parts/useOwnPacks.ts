import { useSystemStore } from '@/core'
import type { YarnPacks } from '../api'

/** Returns a test for packs that the user has packed. */
export function useOwnPacks() {
  const { sessionInfo } = useSystemStore()
  return ({ jobNum }: YarnPacks) => !!jobNum && jobNum === sessionInfo?.syncJobNumber
}
