import { useSystemStore } from '@/core'
import { useFactoryStore } from './stores/factory'
import { useProcessStore } from './stores/process'
import { useUserFactoryStore } from './stores/userFactory'
import { useChoice, type Choice } from './useChoice'

interface Scope {
  /** The code that the page was opened with. */
  asked?: string
}

interface ProcessScope extends Scope {
  /** The processes that have such figures. */
  codes?: readonly string[]
}

/**
 * Whose figures a page shows: a mill of the user's park, a mill granted to him, or a process of his own mill.
 *
 *     const mill = useScope('factory', { asked: query.factoryCode })      mill.selected
 */
export function useScope(kind: 'factory' | 'userFactory', scope?: Scope): Choice
export function useScope(kind: 'process', scope?: ProcessScope): Choice
export function useScope(kind: 'factory' | 'userFactory' | 'process', { asked, codes }: ProcessScope = {}): Choice {
  if (kind === 'process') return useProcessScope(asked, codes)
  const mills = kind === 'factory' ? useFactoryStore().factories : useUserFactoryStore().factories
  void mills.load()
  const entries = () => mills.data.map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName }))
  return useChoice(entries, { asked, source: mills })
}

/** Begins with the process that the user works in. */
function useProcessScope(asked?: string, codes?: readonly string[]) {
  const system = useSystemStore()
  const { processes } = useProcessStore()
  void processes.load()
  const entries = () => processes.data
    .filter(({ code }) => !codes || codes.includes(code))
    .map(({ code, label }) => ({ value: code, label }))
  return useChoice(entries, { asked, initial: () => system.sessionInfo?.processName, source: processes })
}
