import { inject } from 'vue'
import type { QueryOf } from './address'
import type { Page } from './declaration'
import { openPageKey } from './hooks'
import { closePage, invokeTo, navigateTo, redirectTo, reLaunch } from './navigation'
import { topPage } from './stack'

/**
 * Navigation for a component of a page. `navigateBack` and `redirectTo` never close another page that the user has
 * opened meanwhile.
 */
export function useNavigation() {
  const page = inject(openPageKey, undefined)
  return {
    navigateTo,
    reLaunch,
    invokeTo,
    redirectTo<Keys extends string>(target: Page<Keys>, query?: QueryOf<NoInfer<Keys>>) {
      if (page === topPage.value) redirectTo(target, query)
    },
    /** Closes the page even if another page covers it, so that the user doesn't return to a form that was sent. */
    navigateBack() {
      if (page) closePage(page)
    },
  }
}
