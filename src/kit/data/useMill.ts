import type { Ref } from 'vue'
import { useSystemStore } from '@/core'
import { extend } from './extend'
import type { Loader } from './loader'
import { useFactoryStore, type FactoryItem } from './stores/factory'
import { hasGrantedMills, isOfSeveralMills, useUserFactoryStore } from './stores/userFactory'
import { useTabs, type Choice } from './useChoice'

/** The mill whose figures a page shows. */
export interface MillChoice extends Choice {
  /** The parameters for requests: null while the mills load, empty if the user has no choice. */
  readonly params: { factoryCode?: string } | null
}

/** Some endpoints need the code of the mill in every request. An empty one stands for the user's own mill. */
export const withMill = <Params extends { factoryCode?: string }>(params: Params) =>
  ({ ...params, factoryCode: params.factoryCode ?? '' })

interface Options {
  /** The code of the mill for which the page was opened. */
  asked?: string
  /** Holds the user's choice, for forms that store it in a draft. */
  picked?: Ref<string | null>
  /** Whether the choice stays with the asked mill. Its single tab names this mill. */
  fixed?: boolean
  /**
   * Whether every user whose role works for several mills chooses among all mills of the park. By default only the
   * manager of the park does.
   */
  ofPark?: boolean
}

type Mills = Loader<readonly Pick<FactoryItem, 'factoryCode' | 'factoryName'>[]>

/**
 * Returns the mills among which the user chooses: those of the park, those granted to the user, or undefined for most
 * users, who have no choice. Only the user's first role counts, since further roles have no pages of their own.
 */
function findMills(role: string | null, ofPark?: boolean): Mills | undefined {
  if (role === 'YQZ_USER' || (ofPark && isOfSeveralMills(role))) return useFactoryStore().factories
  return hasGrantedMills(role) ? useUserFactoryStore().factories : undefined
}

/**
 * A choice of the mill whose figures a page shows. Users without a choice have no tabs, and the page shows their own
 * mill.
 *
 *     const mill = useMill({ asked: query.factoryCode })      key: () => mill.params && …
 */
export function useMill({ asked, picked, fixed, ofPark }: Options = {}): MillChoice {
  const system = useSystemStore()
  const mills = findMills(system.currentRole, ofPark)
  void mills?.load()
  const choice = useTabs(() => (mills?.data ?? []).map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName })), {
    asked,
    picked,
    initial: () => system.sessionInfo?.factoryCode,
    source: mills,
  })
  return extend(choice, {
    get entries() { return fixed ? choice.entries.filter(({ value }) => value === asked) : choice.entries },
    get params() {
      if (choice.selected) return { factoryCode: choice.selected }
      if (mills?.state === 'loading' || mills?.state === 'failed') return null
      // For a mill without a tab, the back end decides whether the user can view it.
      return asked && asked !== system.sessionInfo?.factoryCode ? { factoryCode: asked } : {}
    },
  })
}
