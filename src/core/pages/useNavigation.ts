import { inject } from 'vue'
import type { QueryOf } from './address'
import type { Page } from './declaration'
import { openPageKey } from './hooks'
import { closePage, invokeTo, navigateTo, redirectTo, reLaunch } from './navigation'
import { topPage } from './stack'

/** Navigation for a component of a page. What leaves the page does nothing once the user has closed or covered it. */
export function useNavigation() {
  const page = inject(openPageKey, undefined)
  const isOnTop = () => page === topPage.value
  return {
    navigateTo,
    reLaunch,
    invokeTo,
    redirectTo<Keys extends string>(target: Page<Keys>, query?: QueryOf<NoInfer<Keys>>) {
      if (isOnTop()) redirectTo(target, query)
    },
    navigateBack() {
      if (page && isOnTop()) closePage(page)
    },
  }
}
