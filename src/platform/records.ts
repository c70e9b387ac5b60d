import { now } from './clock'
import { openTable } from './database'

const table = openTable<{ value: unknown, until: number }>('records')

/** A store for values that are too large for `storage`, each with an expiry. */
export const records = {
  async get<T>(key: string) {
    const record = await table.get(key)
    return record && record.until > now().getTime() ? record.value as T : undefined
  },

  /** Stores a value. `keepFor` is in milliseconds; by default the value never expires. */
  set: (key: string, value: unknown, keepFor = Infinity) =>
    table.set(key, { value, until: now().getTime() + keepFor }),

  remove: table.remove,

  /** All values whose key begins with a prefix, sorted by key. */
  async list<T>(prefix: string) {
    const found = await table.list(prefix)
    return found.filter(({ value }) => value.until > now().getTime()).map(({ value }) => value.value as T)
  },

  async clear(prefix: string) {
    await Promise.all((await table.list(prefix)).map(({ key }) => table.remove(key)))
  },

  async removeExpired() {
    const old = (await table.list('')).filter(({ value }) => value.until <= now().getTime())
    await Promise.all(old.map(({ key }) => table.remove(key)))
  },
}
