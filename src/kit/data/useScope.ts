import { useSystemStore } from '@/core'
import type { Loader } from './loader'
import { useFactoryStore, type FactoryItem } from './stores/factory'
import { useProcessStore } from './stores/process'
import { useUserFactoryStore } from './stores/userFactory'
import { extendChoice, useChoice, type Choice } from './useChoice'

interface Scope {
  /** The code that the page was opened with. */
  asked?: string
}

interface ProcessScope extends Scope {
  /** The mill, where it isn't the user's own. */
  mill?: () => string | null
  /** The processes that have such figures. */
  codes?: readonly string[]
}

/** The mill whose figures a page shows. */
export interface MillChoice extends Choice {
  /** What its requests send: null until the mills are known, nothing where there are none to choose from. */
  readonly params: { factoryCode?: string } | null
}

/**
 * Whose figures a page shows: a mill of the user's park, a mill granted to him, or a work process.
 *
 *     const mill = useScope('factory', { asked: query.factoryCode })      key: () => mill.params && …
 */
export function useScope(kind: 'factory' | 'userFactory', scope?: Scope): MillChoice
export function useScope(kind: 'process', scope?: ProcessScope): Choice
export function useScope(kind: 'factory' | 'userFactory' | 'process', scope: ProcessScope = {}): Choice {
  if (kind === 'process') return useProcessScope(scope)
  return useMills(kind === 'factory' ? useFactoryStore().factories : useUserFactoryStore().factories, scope)
}

function useMills(mills: Loader<readonly Pick<FactoryItem, 'factoryCode' | 'factoryName'>[]>, { asked }: Scope): MillChoice {
  void mills.load()
  const entries = () => mills.data.map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName }))
  const choice = useChoice(entries, { asked, source: mills })
  return extendChoice(choice, {
    get params() {
      if (choice.selected) return { factoryCode: choice.selected }
      return mills.state === 'loading' || mills.state === 'failed' ? null : {}
    },
  })
}

/** Begins with the process that the user works in. */
function useProcessScope({ asked, mill, codes }: ProcessScope) {
  const system = useSystemStore()
  const { processes } = useProcessStore()
  const mills = mill && useFactoryStore().factories
  void processes.load()

  function entries() {
    const processesOfMill = mills?.data.find(({ factoryCode }) => factoryCode === mill!())?.processList
    return (processesOfMill ?? processes.data)
      .filter(({ code }) => !codes || codes.includes(code))
      .map(({ code, label }) => ({ value: code, label }))
  }
  return useChoice(entries, { asked, initial: () => system.sessionInfo?.processName, source: processes })
}
