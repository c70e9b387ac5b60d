const running = new Map<string, Promise<unknown>>()

/** Callers who ask the same while it is under way wait for one answer, of which each gets a copy of his own. */
export function askOnce<T>(question: string, ask: () => Promise<T>): Promise<T> {
  const shared = running.get(question) as Promise<T> | undefined
  if (shared) return shared.then(copyOf)

  const answer = ask().finally(() => {
    if (running.get(question) === answer) running.delete(question)
  })
  running.set(question, answer)
  return answer.then(own => own) // the copies are made before the first caller can change his
}

/** What was asked before something changed answers nobody who asks from now on. */
export const askAnew = () => running.clear()

/** Replies come as JSON, so they can be copied by it. */
const copyOf = <T>(answer: T): T => (answer === undefined ? answer : JSON.parse(JSON.stringify(answer)))
