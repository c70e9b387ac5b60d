import { inject } from 'vue'
import { openPageKey } from './hooks'
import { closePage, invokeTo, navigateTo, redirectTo, reLaunch } from './navigation'
import { topPage } from './stack'

/** Navigation for a component of a page. */
export function useNavigation() {
  const page = inject(openPageKey, undefined)
  return {
    navigateTo,
    redirectTo,
    reLaunch,
    invokeTo,
    /** Closes the caller's page; does nothing when the user has closed or covered it meanwhile. */
    navigateBack() {
      if (page && page === topPage.value) closePage(page)
    },
  }
}
