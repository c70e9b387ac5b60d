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

  set(key: string, value: unknown) {
    const text = JSON.stringify(value)
    const saved = attempt(() => { localStorage.setItem(key, text); return true })
    if (saved) refused.delete(key)
    else refused.set(key, text)
  },

  remove(key: string) {
    refused.delete(key)
    attempt(() => localStorage.removeItem(key))
  },
}

const refused = new Map<string, string>()

function attempt<T>(action: () => T): T | undefined {
  try {
    return action()
  } catch {
    return undefined
  }
}
