import type { Ref } from 'vue'
import { useSystemStore } from '@/core'
import { extend } from './extend'
import type { Loader } from './loader'
import { useFactoryStore, type FactoryItem } from './stores/factory'
import { isOfPark, useUserFactoryStore } from './stores/userFactory'
import { useTabs, type Choice } from './useChoice'

/** The mill whose figures a page shows. */
export interface MillChoice extends Choice {
  /** The parameters for requests: null while the mills load, empty if the user has no choice. */
  readonly params: { factoryCode?: string } | null
}

/** Some endpoints need the code of the mill in every request. An empty one stands for the user's own mill. */
export const withMill = <Params extends { factoryCode?: string }>(params: Params) =>
  ({ ...params, factoryCode: params.factoryCode ?? '' })

/**
 * A choice of the mill whose figures a page shows. Some users choose among all mills of their park, others among those
 * granted to them. Most users have no choice: there are no tabs then, and the page shows the user's own mill. `picked`
 * holds the user's choice, for forms that store it in a draft. A `fixed` choice stays with the asked mill, and its
 * single tab names this mill.
 *
 *     const mill = useMill({ asked: query.factoryCode })      key: () => mill.params && …
 */
export function useMill({ asked, picked, fixed }: { asked?: string, picked?: Ref<string | null>, fixed?: boolean } = {}): MillChoice {
  const system = useSystemStore()
  const mills: Loader<readonly Pick<FactoryItem, 'factoryCode' | 'factoryName'>[]> =
    isOfPark(system.currentRole) ? useFactoryStore().factories : useUserFactoryStore().factories
  void mills.load()
  const choice = useTabs(() => mills.data.map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName })), {
    asked,
    picked,
    initial: () => system.sessionInfo?.factoryCode,
    source: mills,
  })
  return extend(choice, {
    get entries() { return fixed ? choice.entries.filter(({ value }) => value === asked) : choice.entries },
    get params() {
      if (choice.selected) return { factoryCode: choice.selected }
      if (mills.state === 'loading' || mills.state === 'failed') return null
      // For a mill without a tab, the back end decides whether the user can view it.
      return asked && asked !== system.sessionInfo?.factoryCode ? { factoryCode: asked } : {}
    },
  })
}
