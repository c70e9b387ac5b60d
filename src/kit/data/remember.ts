import { onSessionEnd } from '@/core'

/**
 * Caches the response of a request until the user signs out, for data that never changes. Errors and empty lists
 * aren't cached.
 *
 *     export const getPosts = remember((kind: string) => apiGet(path`admin/post/${kind}`, listOf(text)))
 */
export function remember<T, Asked = void>(ask: (params: Asked) => Promise<T>) {
  const answers = new Map<Asked, Promise<T>>()
  onSessionEnd(() => answers.clear())

  return (params: Asked) => {
    const answer = answers.get(params) ?? ask(params)
    answers.set(params, answer)
    answer.then(data => { if (Array.isArray(data) && !data.length) answers.delete(params) }, () => answers.delete(params))
    return answer
  }
}
