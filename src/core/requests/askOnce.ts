const running = new Map<string, Promise<unknown>>()

/** Shares one reply between equal requests that run at the same time. Each caller gets a copy. */
export function askOnce<T>(question: string, ask: () => Promise<T>): Promise<T> {
  const shared = running.get(question) as Promise<T> | undefined
  if (shared) return shared.then(copyOf)

  const answer = ask().finally(() => {
    if (running.get(question) === answer) running.delete(question)
  })
  running.set(question, answer)
  return answer.then(own => own) // The extra `then` delays this caller, so that the others copy the reply before this one can change it.
}

/** Stops sharing the replies of running requests. Called when data changes, since these replies are outdated then. */
export const askAnew = () => running.clear()

/** Copies a reply. Replies are JSON. */
const copyOf = <T>(answer: T): T => (answer === undefined ? answer : JSON.parse(JSON.stringify(answer)))
