import { storage } from '@/platform'
import { isModuleCode, moduleCodes, type ModuleCode } from '../moduleCodes'

export interface Folds {
  /** The codes that are folded according to the server. */
  known: readonly ModuleCode[]
  /** Changes that the server doesn't have yet: true for folded. */
  changes: Readonly<Partial<Record<ModuleCode, boolean>>>
  changedAt: number
}

// Storage keys of the folded codes and of the changes to be sent. All versions of the app read this format.

interface Change { moduleCode: ModuleCode, hidden: boolean, changedAt: number }

const placesOf = (scope: string) => [`zel-home-hidden-modules:${scope}`, `zel-home-hidden-module-queue:${scope}`] as const

export const foldedIn = ({ known, changes }: Folds) => moduleCodes.filter(code => changes[code] ?? known.includes(code))

/** Ignores stored values in any other format. */
export function readFolds(scope: string): Folds {
  const [codes, queue] = placesOf(scope).map(listIn) as [unknown[], unknown[]]
  const changes = queue.map(change => Object(change) as Partial<Change>).filter(({ moduleCode }) => isModuleCode(moduleCode))
  return {
    known: codes.filter(isModuleCode),
    changes: Object.fromEntries(changes.map(({ moduleCode, hidden }) => [moduleCode, !!hidden])),
    changedAt: Math.max(0, ...changes.map(({ changedAt }) => Number(changedAt) || 0)),
  }
}

export function keepFolds(scope: string, folds: Folds) {
  const [codes, queue] = placesOf(scope)
  storage.set(codes, foldedIn(folds))
  storage.set(queue, Object.entries(folds.changes).map(([moduleCode, hidden]) => ({ moduleCode, hidden, changedAt: folds.changedAt })))
}

export const forgetFolds = (scope: string) => { placesOf(scope).forEach(storage.remove) }

function listIn(place: string): unknown[] {
  const stored = storage.get(place)
  return Array.isArray(stored) ? stored : []
}
