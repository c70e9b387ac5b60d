/*
 * Gathers what pages often need into one object, so that they need a single call.
 */
import { storeToRefs } from 'pinia'
import { showToast } from '@/platform'
import { confirm, protect, protectOp, showError } from './feedback/feedback'
import { useNavigation } from './pages/useNavigation'
import { useSystemStore } from './session/system'

/** Gives pages and components navigation, messages, questions and the signed-in user. */
export function useAppFacade() {
  const system = useSystemStore()
  // `storeToRefs` keeps these two reactive; plain destructuring would freeze their values. It
  // skips functions, so `checkAuth` comes from the store itself.
  const { sessionInfo, currentRole } = storeToRefs(system)
  return {
    ...useNavigation(),
    sessionInfo,
    currentRole,
    checkAuth: system.checkAuth,
    protect,
    protectOp,
    showError,
    showToast,
    confirm,
  }
}
