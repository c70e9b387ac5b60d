import { extend } from './extend'
import type { Load } from './loader'

/**
 * Combines a request with others whose data it needs, such as the names of the mills. The result is ready once all of
 * them are.
 */
export const combineLoads = <T>(load: Load<T>, ...others: readonly Load<unknown>[]): Load<T> => {
  const missing = () => others.find(({ state }) => state === 'failed') ?? others.find(({ state }) => state === 'loading')
  return extend(load, {
    get state() { return missing()?.state ?? load.state },
    get error() { return (missing() ?? load).error },
    get busy() { return (missing() ?? load).busy },
    reload: async () => {
      await Promise.all([load, ...others.filter(({ state }) => state !== 'ready')].map(one => one.reload()))
    },
  })
}
