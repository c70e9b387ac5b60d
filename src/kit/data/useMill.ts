import { useSystemStore } from '@/core'
import { extend } from './extend'
import type { Loader } from './loader'
import { useFactoryStore, type FactoryItem } from './stores/factory'
import { useUserFactoryStore } from './stores/userFactory'
import { useTabs, type Choice } from './useChoice'

/** The mill whose figures a page shows. */
export interface MillChoice extends Choice {
  /** What its requests send: null until the mills are known, nothing where there are none to choose from. */
  readonly params: { factoryCode?: string } | null
}

/**
 * Whose figures a page shows: one of the mills of his park for who leads it, else one of those granted to the user.
 * Most have none to choose from: then there are no tabs, and the mill that he works in counts.
 *
 *     const mill = useMill({ asked: query.factoryCode })      key: () => mill.params && …
 */
export function useMill({ asked }: { asked?: string } = {}): MillChoice {
  const system = useSystemStore()
  const mills: Loader<readonly Pick<FactoryItem, 'factoryCode' | 'factoryName'>[]> =
    system.currentRole === 'YQZ_USER' ? useFactoryStore().factories : useUserFactoryStore().factories
  void mills.load()
  const choice = useTabs(() => mills.data.map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName })), {
    asked,
    initial: () => system.sessionInfo?.factoryCode,
    source: mills,
  })
  return extend(choice, {
    get params() {
      if (choice.selected) return { factoryCode: choice.selected }
      if (mills.state === 'loading' || mills.state === 'failed') return null
      // The back end decides on a mill without a tab.
      return asked && asked !== system.sessionInfo?.factoryCode ? { factoryCode: asked } : {}
    },
  })
}
