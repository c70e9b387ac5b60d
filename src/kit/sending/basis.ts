import { reasonOf, userAbort, type Failure } from '@/core'
import { isOurFault } from '@/core/errors'
import { askUser, online } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import { searchLimit, searchPause, wait } from './deliver'
import { textOf } from './storedDrafts'

/**
 * The data that a form replaces or decides. It is read again just before sending. If colleagues have changed it since
 * the user saw it, the user is told how, and decides whether to send anyway.
 */
export interface FormBasis<What, State> {
  /** Returns the data as the page shows it. It is kept in the draft from the user's first input on. */
  was: () => State
  /** Reads the present data. */
  read: (what: What) => Promise<State>
  /**
   * Describes what colleagues have changed, one change a line: "1号：王强". Returns nothing if the changes don't concern
   * the request, and throws an error if the request has become pointless.
   */
  tell: (before: State, present: State, what: What) => string | undefined
  /** Puts the form on top of the present data. Needed if the request sends more than the user has changed. */
  merge?: (before: State, present: NonNullable<State>, what: What) => What
}

/**
 * The data that an action replaces or decides: its first argument. If the data still exists, the action gets the present
 * version of it.
 */
export interface ActionBasis<Args extends unknown[], State extends Args[0] | undefined> {
  read: (...args: Args) => Promise<State>
  tell: (before: Args[0], present: State, args: Args) => string | undefined
}

/** The changes that the user has been told, by the subject of the request. */
export type ToldChanges = Map<string, string>

/**
 * Reads the present data and asks the user if `tell` describes changes that aren't in `told` yet. Returns undefined if
 * the data can't be read and the user sends anyway. Rejects if the user wants to look at the changes first; the page
 * then reloads its data.
 */
export async function readPresent<State>(
  read: () => Promise<State>,
  tell: (present: State) => string | undefined,
  told: ToldChanges,
  subject = '',
) {
  let present: State
  try {
    present = await readInTime(read)
  } catch (error) {
    const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
    if ($isNetworkUnavailable || $noSession || $isSessionInvalidated) throw error
    if (isOurFault(error)) console.error('[sending]', error)
    await askToGoOn(t('sending_module.presentUnknown'), reasonOf(error, t('request_module.unknownError')))
    return undefined
  }
  const changes = tell(present)
  if (changes && told.get(subject) !== changes) {
    told.set(subject, changes)
    await askToGoOn(t('sending_module.changedMeanwhile'), changes)
  }
  return present
}

/** Reads data again if the request was lost on weak Wi-Fi, and gives up after `searchLimit`, so that the user can go on. */
function readInTime<State>(read: () => Promise<State>): Promise<State> {
  const readAgain = async (error: Failure) => {
    if (!error.$isNetworkUnavailable || !online.value) throw error
    await wait(searchPause)
    return read()
  }
  const end = wait(searchLimit).then(() => { throw new Error(t('sending_module.slowNetwork')) })
  return Promise.race([read().catch(readAgain), end])
}

async function askToGoOn(title: string, text: string) {
  if (await askUser({ title, text, yes: t('sending_module.sendAnyway'), no: t('sending_module.lookFirst') })) return
  noteChange()
  throw userAbort()
}

/** Values of one record by field, or one value of several records by id. */
type Values = Readonly<Record<string, unknown>>

const differs = (one: Values, other: Values, field: string) => textOf(one[field]) !== textOf(other[field])

/** Returns the fields that the user and a colleague have changed in different ways. */
export const findDisputed = <State extends Values>(before: State, present: State, wanted: State) =>
  (Object.keys(wanted) as (string & keyof State)[]).filter(field =>
    differs(before, wanted, field) && differs(before, present, field) && differs(present, wanted, field))

/** Returns the present values with the user's changes. */
export const mergeValues = <State extends Values>(before: State, present: State, wanted: State): State =>
  ({ ...present, ...Object.fromEntries(Object.entries(wanted).filter(([field]) => differs(before, wanted, field))) })
