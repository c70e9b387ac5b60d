import { computed, shallowRef } from 'vue'

/** No key: nothing is asked yet. */
export type NoKey = null | undefined | false | ''

export interface Request<K, T> {
  /** What is asked for, such as a shift and a factory. */
  key?: () => K | NoKey
  load: (key: K) => Promise<T>
  /** Stands for data that isn't there: before the first answer, and where the answer is empty. */
  empty: NoInfer<T>
}

/** Data on its way to a screen. */
export interface Load<T> {
  readonly data: T
  /** idle: waits for a key. ready: the data is that of the present key. failed: there is none, and `error` tells why. */
  readonly state: 'idle' | 'loading' | 'ready' | 'failed'
  /** Beside `ready`: what is shown couldn't be renewed. */
  readonly error: unknown
  /** A request is under way, also behind data that is shown. */
  readonly busy: boolean
  /** Asks again and keeps what is shown meanwhile. Never rejects. */
  reload(): Promise<void>
}

interface Answer<T> {
  key: string | null
  data: T
  loaded: boolean
  error: unknown
  running: Promise<T> | null
}

/**
 * The one rule of all loading: only the newest request for the present key counts.
 * Everything told here is worked out from the last answer and the key of this moment,
 * so an answer never shows under another key than its own.
 */
export function createLoader<K, T>({ key = () => true as K, load, empty }: Request<K, T>) {
  const unanswered: Answer<T> = { key: null, data: empty, loaded: false, error: null, running: null }
  const last = shallowRef(unanswered)
  const keyText = computed(() => {
    const asked = key()
    return isKey(asked) ? JSON.stringify(asked) : null
  })
  const answer = computed(() => last.value.key === keyText.value ? last.value : unanswered)

  /** Starts a new request; the answer to an older one no longer counts. */
  function ask(): Promise<T> {
    const asked = key()
    if (!isKey(asked)) return Promise.resolve(empty)
    const running = (async () => await load(asked) ?? empty)()
    const settle = (outcome: Partial<Answer<T>>) => {
      if (last.value.running === running) last.value = { ...last.value, ...outcome, running: null }
    }
    last.value = { ...answer.value, key: keyText.value, error: null, running }
    running.then(data => settle({ data, loaded: true }), error => settle({ error }))
    return running
  }

  return {
    get key() { return keyText.value },
    ask,
    clear: () => { last.value = unanswered },
    get data() { return answer.value.data },
    get state() { return stateOf(answer.value, keyText.value) },
    get error() { return answer.value.error },
    get running() { return answer.value.running },
  }
}

const isKey = <K>(key: K | NoKey): key is K => key !== null && key !== undefined && key !== false && key !== ''

function stateOf({ loaded, running, error }: Answer<unknown>, key: string | null) {
  if (loaded) return 'ready'
  if (running) return 'loading'
  if (error) return 'failed'
  return key === null ? 'idle' : 'loading'
}
