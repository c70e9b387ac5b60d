import { shallowReactive, shallowRef } from 'vue'
import { now, records } from '@/platform'
import type { LogEntry } from '../logs/entry'

export type Kind = 'log' | 'request' | 'route'

const most: Record<Kind, number> = { log: 200, request: 100, route: 100 }
const day = 86_400_000
const storedUnder = (kind: Kind) => `debug/${kind}/`

/** The events since the start of the app, newest first, by kind. */
export const collected = shallowReactive<Record<Kind, readonly LogEntry[]>>({ log: [], request: [], route: [] })

export const isPanelOpen = shallowRef(false)

export function addEvent(kind: Kind, entry: LogEntry) {
  collected[kind] = [entry, ...collected[kind]].slice(0, most[kind])
}

/** Replaces the entry of an event that has ended, such as a request, by an entry with the result. */
export function replaceEvent(kind: Kind, begun: LogEntry, ended: LogEntry) {
  collected[kind] = collected[kind].map(entry => entry === begun ? ended : entry)
  storeEvent(kind, ended)
}

let count = 0

/**
 * Stores an event, so that it can be read after a restart. Errors are always stored, other events only while the
 * panel is open.
 */
export function storeEvent(kind: Kind, entry: LogEntry) {
  if (!isPanelOpen.value && entry.tone !== 'alarm') return
  records.set(`${storedUnder(kind)}${entry.ts}/${++count}`, entry, day).catch(() => undefined)
}

/** The stored events of earlier runs of the app, newest first. */
export async function readHistory(kind: Kind): Promise<LogEntry[]> {
  const kept = await records.list<LogEntry>(storedUnder(kind))
  return kept.filter(({ ts }) => ts! < startedAt).reverse().slice(0, most[kind])
}

/** Removes the events of this run of the app. The stored ones are deleted with the user's other data. */
export function forgetEvents() {
  for (const kind of Object.keys(collected) as Kind[]) collected[kind] = []
}

const startedAt = now().getTime()

export async function clear(kind: Kind) {
  collected[kind] = []
  await records.clear(storedUnder(kind))
}
