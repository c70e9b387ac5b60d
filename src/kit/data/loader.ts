import { computed, markRaw, shallowReactive } from 'vue'
import { isOurFault } from '@/core/errors'

/** No key: there is nothing to ask yet. */
export type NoKey = null | undefined | false | ''

export interface Question<K, T> {
  /** What is asked for, such as a shift and a factory. */
  key?: () => K | NoKey
  load: (key: K) => Promise<T | undefined>
  /** It never changes, so whoever comes back to its page after a while isn't asking anew. */
  lasting?: boolean
}

export interface Request<K, T> extends Question<K, T> {
  /** Stands for data that isn't there: before the first answer, and where the answer is empty. */
  empty: NoInfer<T>
}

/** Data on its way to a screen. */
export interface Load<T> {
  /** That of the present key, never of another. */
  readonly data: T
  /** idle: waits for a key. failed: there is nothing to show, and `error` tells why. */
  readonly state: 'idle' | 'loading' | 'ready' | 'failed'
  /** Beside `ready`: what is shown couldn't be renewed. */
  readonly error: unknown
  /** A request is under way, also behind data that is shown. */
  readonly busy: boolean
  /** Asks again and keeps what is shown meanwhile. Never rejects. */
  reload(): Promise<void>
}

/** There is nothing to show of it. */
export const hasNothing = ({ data }: Pick<Load<unknown>, 'data'>) => Array.isArray(data) ? data.length === 0 : data == null

export interface Loader<T> extends Load<T> {
  readonly key: string | null
  /** Asks, unless the answer is there or on its way. */
  load(): Promise<void>
  /** Changes the data that is there, unless something newer has been asked for meanwhile. */
  extend(change: (data: T) => Promise<T>): Promise<void>
  /** Puts data in place that was kept from an earlier answer to the present key. */
  restore(data: T): void
  clear(): void
}

interface Answer<T> {
  data: T
  loaded: boolean
  error: unknown
  running: Promise<void> | null
}

/**
 * The one rule of all loading: only the newest request for the present key counts.
 * Everything is worked out from the answers and the key of this moment, so no answer shows under another key.
 */
export function createLoader<K, T>({ key = () => true as K, load, empty }: Request<K, T>): Loader<T> {
  const nothing: Answer<T> = { data: empty, loaded: false, error: null, running: null }
  /** By their keys: whoever goes back to a former choice finds its answer, until it is renewed. */
  const answers = shallowReactive(new Map<string | null, Answer<T>>())
  let latestKey: string | null = null
  const keyText = computed(() => textOf(key()))
  const answer = computed(() => answers.get(keyText.value) ?? nothing)

  function ask(): Promise<void> {
    const asked = key()
    if (!isKey(asked)) {
      latestKey = null // whatever is asked for next is asked anew
      return Promise.resolve()
    }
    const of = latestKey = keyText.value
    const settle = (outcome: Partial<Answer<T>>) => {
      const before = answers.get(of)
      if (before?.running === running) answers.set(of, { ...before, ...outcome, running: null })
    }
    const fail = (error: unknown) => {
      if (isOurFault(error)) console.error('[load]', error)
      settle({ error })
    }
    const running = (async () => await load(asked) ?? empty)().then(data => settle({ data, loaded: true }), fail)
    answers.set(of, { ...answer.value, error: null, running })
    return running
  }

  return markRaw({
    get key() { return keyText.value },
    get data() { return answer.value.data },
    get state() { return stateOf(answer.value, keyText.value) },
    get error() { return answer.value.error },
    get busy() { return answer.value.running !== null },
    reload: ask,
    async load() {
      const { loaded, error, running } = answer.value
      if (latestKey !== keyText.value) return ask()
      return running ?? (loaded && !error ? undefined : ask())
    },
    async extend(change) {
      const [of, before] = [keyText.value, answer.value]
      const data = await change(before.data)
      if (answers.get(of) === before) answers.set(of, { ...before, data })
    },
    restore: data => { answers.set(latestKey = keyText.value, { ...nothing, data, loaded: true }) },
    clear: () => answers.clear(),
  })
}

const isKey = <K>(key: K | NoKey): key is K => key !== null && key !== undefined && key !== false && key !== ''
const textOf = (key: unknown) => isKey(key) ? JSON.stringify(key) : null

function stateOf({ loaded, running, error }: Answer<unknown>, key: string | null) {
  if (key === null) return 'idle'
  if (loaded) return 'ready'
  return error && !running ? 'failed' : 'loading'
}
