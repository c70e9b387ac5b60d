import { computed, markRaw, shallowReactive } from 'vue'
import { isOurFault } from '@/core/errors'
import { now } from '@/platform'
import { changes } from './changes'

/** The key of a request that can't be sent yet, such as while no shift is chosen. */
export type NoKey = null | undefined | false | ''

export type Show<T> = (firstPart: T) => void

export interface Question<K, T> {
  /** The parameters of the request, such as a shift and a mill. */
  key?: () => K | NoKey
  /**
   * Sends the request. If the whole takes longer, `show` can be called before with a first part, such as the rows of one
   * shift. `isRenewal` tells that the request renews loaded data in the background.
   */
  load: (key: K, show: Show<NoInfer<T>>, isRenewal: boolean) => Promise<T | undefined>
  /** The data never changes, so it isn't reloaded when the user returns to the page. */
  lasting?: boolean
}

export interface Request<K, T> extends Question<K, T> {
  /** The value of `data` before the first response, and after an empty one. */
  empty: NoInfer<T>
}

/** The state of a request and its data. */
export interface Load<T> {
  /** The data for the present parameters, never for earlier ones. */
  readonly data: T
  /**
   * idle: there are no parameters yet, such as while no shift is chosen. failed: there is no data, and `error` holds
   * the reason. ready: there is data.
   */
  readonly state: 'idle' | 'loading' | 'ready' | 'failed'
  /** The reason of the last failure. Also set in the state `ready` if the data couldn't be refreshed. */
  readonly error: unknown
  /** Whether a request is running, also while older data is shown. */
  readonly busy: boolean
  /** Repeats the request. The present data stays visible meanwhile. Never rejects. */
  reload(): Promise<void>
}

/** Whether the data is an empty list or missing. */
export const hasNothing = ({ data }: Pick<Load<unknown>, 'data'>) => Array.isArray(data) ? data.length === 0 : data == null

export interface Loader<T> extends Load<T> {
  readonly key: string | null
  /** The time of the last request for the present key, in milliseconds, and the number of the user's changes then. */
  readonly asked: { at: number, changes: number } | null
  /** Sends the request, unless its response is there or on its way. */
  load(): Promise<void>
  /** Reloads in the background: an error message stays until the response arrives. */
  renew(): Promise<void>
  /** Replaces the data with the result of `change`, unless other data has loaded meanwhile. */
  extend(change: (data: T) => Promise<T>): Promise<void>
  /** Sets data that was stored from an earlier response for the present key. */
  restore(data: T): void
  clear(): void
}

interface Answer<T> {
  data: T
  loaded: boolean
  error: unknown
  running: Promise<void> | null
  asked: Loader<T>['asked']
}

/**
 * Creates a loader that ignores responses to outdated requests: only the newest request for a key counts.
 * All state is derived from the responses and the present key, so data never appears under another key.
 */
export function createLoader<K, T>({ key = () => true as K, load, empty }: Request<K, T>): Loader<T> {
  const nothing: Answer<T> = { data: empty, loaded: false, error: null, running: null, asked: null }
  /** The responses by their keys. When a former key returns, its data shows at once and is refreshed. */
  const answers = shallowReactive(new Map<string | null, Answer<T>>())
  let latestKey: string | null = null
  const keyText = computed(() => textOf(key()))
  const answer = computed(() => answers.get(keyText.value) ?? nothing)

  function ask({ quietly = false } = {}): Promise<void> {
    const wanted = key()
    if (!isKey(wanted)) {
      latestKey = null // Makes the next key send a request, even if its data is known.
      return Promise.resolve()
    }
    const of = latestKey = keyText.value
    const settle = (outcome: Partial<Answer<T>>) => {
      const before = answers.get(of)
      if (before?.running === running) answers.set(of, { ...before, ...outcome, running: null })
    }
    /** Shows a part of the data, which can grow, unless there is older data to look at. */
    const show = (data: T) => {
      const known = answers.get(of)
      if (known?.running === running && !before.loaded) answers.set(of, { ...known, data, loaded: true })
    }
    const fail = (error: unknown) => {
      if (isOurFault(error)) console.error('[load]', error)
      settle({ error })
    }
    const before = answer.value
    const running = (async () => await load(wanted, show, quietly && before.loaded) ?? empty)()
      .then(data => settle({ data, loaded: true, error: null }), fail)
    answers.set(of, { ...before, error: quietly ? before.error : null, running, asked: { at: now().getTime(), changes: changes.value } })
    return running
  }

  return markRaw({
    get key() { return keyText.value },
    get data() { return answer.value.data },
    get state() { return stateOf(answer.value, keyText.value) },
    get error() { return answer.value.error },
    get busy() { return answer.value.running !== null },
    get asked() { return answer.value.asked },
    reload: () => ask(),
    renew: () => ask({ quietly: true }),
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

function stateOf({ loaded, error }: Answer<unknown>, key: string | null) {
  if (key === null) return 'idle'
  if (loaded) return 'ready'
  return error ? 'failed' : 'loading'
}
