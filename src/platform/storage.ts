/** Small values that outlive the app, read at once. What a full or forbidden storage refuses lasts until the app ends. */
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

  /** Whether it will be there at the next start. */
  set(key: string, value: unknown): boolean {
    const text = JSON.stringify(value)
    const saved = attempt(() => { localStorage.setItem(key, text); return true }) ?? false
    if (saved) refused.delete(key)
    else refused.set(key, text)
    return saved
  },

  /** Whether it will be gone at the next start. */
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
