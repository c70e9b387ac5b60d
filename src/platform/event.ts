/** Something that happens now and then, and those who want to hear of it. */
export function createEvent<T = void>() {
  const listeners = new Set<(news: T) => void>()
  return {
    /** Returns the function that stops listening. */
    on(listener: (news: T) => void) {
      listeners.add(listener)
      return () => { listeners.delete(listener) }
    },
    emit(news: T) {
      for (const listener of [...listeners]) listener(news)
    },
  }
}
