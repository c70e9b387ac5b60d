/** Small values that survive a restart, read synchronously. If the storage refuses a value, the app keeps it until it ends. */
export const storage = {
  get<T = unknown>(key: string): T | undefined {
    const text = refused.get(key) ?? attempt(() => localStorage.getItem(key))
    if (text == null) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      return text as T
    }
  },

  /** Stores a value. Returns whether it will survive a restart. */
  set(key: string, value: unknown): boolean {
    const text = JSON.stringify(value)
    const saved = attempt(() => { localStorage.setItem(key, text); return true }) ?? false
    if (saved) refused.delete(key)
    else refused.set(key, text)
    return saved
  },

  /** Removes a value. Returns false if it may come back after a restart. */
  remove(key: string): boolean {
    refused.delete(key)
    return attempt(() => { localStorage.removeItem(key); return true }) ?? false
  },

  keys: () => attempt(() => Object.keys(localStorage)) ?? [],
}

const refused = new Map<string, string>()

function attempt<T>(action: () => T): T | undefined {
  try {
    return action()
  } catch {
    return undefined
  }
}
