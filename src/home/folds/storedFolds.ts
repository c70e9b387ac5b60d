import { storage } from '@/platform'
import { isModuleCode, moduleCodes, type ModuleCode } from '../moduleCodes'

export interface Folds {
  /** The codes of the cards that are folded according to the server. */
  known: readonly ModuleCode[]
  /** The changes that the server doesn't have yet: true for a folded card, false for an open one. */
  changes: Readonly<Partial<Record<ModuleCode, boolean>>>
  changedAt: number
}

// The storage keys for the folded codes and for the changes that still have to be sent. Older versions of the app use
// the same keys and format.

interface Change { moduleCode: ModuleCode, hidden: boolean, changedAt: number }

const getStorageKeys = (scope: string) => [`zel-home-hidden-modules:${scope}`, `zel-home-hidden-module-queue:${scope}`] as const

export const getFoldedCodes = ({ known, changes }: Folds) => moduleCodes.filter(code => changes[code] ?? known.includes(code))

/** Reads from the phone's storage which cards are folded. Values in any other format are ignored. */
export function readStoredFolds(scope: string): Folds {
  const [codes, queue] = getStorageKeys(scope).map(readList) as [unknown[], unknown[]]
  const changes = queue.map(change => Object(change) as Partial<Change>).filter(({ moduleCode }) => isModuleCode(moduleCode))
  return {
    known: codes.filter(isModuleCode),
    changes: Object.fromEntries(changes.map(({ moduleCode, hidden }) => [moduleCode, !!hidden])),
    changedAt: Math.max(0, ...changes.map(({ changedAt }) => Number(changedAt) || 0)),
  }
}

export function storeFolds(scope: string, folds: Folds) {
  const [codesKey, changesKey] = getStorageKeys(scope)
  storage.set(codesKey, getFoldedCodes(folds))
  storage.set(changesKey, Object.entries(folds.changes).map(([moduleCode, hidden]) => ({ moduleCode, hidden, changedAt: folds.changedAt })))
}

export const removeStoredFolds = (scope: string) => { getStorageKeys(scope).forEach(storage.remove) }

function readList(key: string): unknown[] {
  const stored = storage.get(key)
  return Array.isArray(stored) ? stored : []
}
