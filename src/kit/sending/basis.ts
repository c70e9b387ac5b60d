import { isGone, reasonOf, type Failure } from '@/core'
import { isOurFault } from '@/core/errors'
import { askUser, online } from '@/platform'
import { field, t } from '@/texts'
import { noteChange } from '../data/changes'
import { searchPause, wait } from './deliver'
import { textOf } from './storedDrafts'

/**
 * The data that a form replaces or decides. It is read again just before sending. If colleagues have changed it since
 * the user saw it, the user is told how, and decides whether to send anyway.
 */
export interface FormBasis<What, State> {
  /**
   * Returns the data as the form shows it, to compare the present data with it. It is kept in the draft from the user's
   * first input on. A form that copies the data when it opens must return a copy from that time, since the page may
   * reload before the first input.
   */
  was?: () => State
  /**
   * Returns the names of the values that the user has entered, for a form that shows all others as they are now. An
   * entered value hides changes by colleagues, so the draft keeps the value that the user saw before. The others count as
   * seen once the page shows them.
   */
  entered?: () => readonly string[]
  /** Reads the present data. */
  read: (what: What) => Promise<State>
  /** Returns why the request has become pointless, such as "已由王强评分". The user reads it, and nothing is sent. */
  refuse?: (before: State, present: State, what: What) => string | undefined
  /**
   * Describes what colleagues have changed, one change a line: "1号：王强". Returns nothing if the changes don't concern
   * the request.
   */
  tell?: (before: State, present: State, what: What) => string | undefined
  /** Puts the form on top of the present data. Needed if the request sends more than the user has changed. */
  merge?: (before: State, present: NonNullable<State>, what: What) => What
  /**
   * Returns the values that the request saves, by the same names as the data. Needed by forms that the user can save
   * before submitting them: without it, the user's own values would look like changes by a colleague.
   */
  valuesOf?: (what: What) => Values
}

/**
 * The data that an action replaces or decides: its first argument. If the data still exists, the action gets the present
 * version of it.
 */
export interface ActionBasis<Args extends unknown[], State extends Args[0] | undefined> extends Pick<Question, 'isNeeded'> {
  read: (...args: Args) => Promise<State>
  refuse?: (before: Args[0], present: State, args: Args) => string | undefined
  tell?: (before: Args[0], present: State, args: Args) => string | undefined
}

/** The error of a request that the user doesn't send before looking at the changes. */
export class LookFirstError extends Error {
  readonly $isAbortError = true
}

/** Returns the title of the page that asks a question, or undefined while the user sees this page. */
export type Topic = () => string | undefined

interface Check<State> {
  read: () => Promise<State>
  refuse: (present: State) => string | undefined
  tell: (present: State) => string | undefined
}

interface Question {
  topic?: Topic
  /** Whether the request needs the present data, since it would undo what colleagues have changed. Default: the user decides. */
  isNeeded?: boolean
}

/**
 * Reads the present data, and asks the user if `tell` describes changes. Colleagues go on while the user reads the
 * question, so the data is read again after it. Each attempt asks anew, since a form shows the user's input, not the
 * changes below it. Returns the last data read, or undefined if there is none and the user sends anyway. Rejects if the
 * data is gone, if needed data can't be read, if `refuse` gives a reason, or if the user wants to look at the changes
 * first; the page then reloads its data.
 */
export async function readPresent<State>({ read, refuse, tell }: Check<State>, { topic, isNeeded }: Question = {}) {
  let present: State | undefined
  /** The changes that the user has read before choosing to send anyway. */
  let accepted: string | undefined
  let isFailureTold = false
  for (;;) {
    try {
      present = await readUnlessLost(read)
    } catch (error) {
      const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
      if ($isNetworkUnavailable || $noSession || $isSessionInvalidated || isGone(error) || isNeeded) throw error
      if (isOurFault(error)) console.error('[sending]', error)
      if (isFailureTold) return present
      isFailureTold = true
      await askToGoOn(t('sending_module.presentUnknown'), reasonOf(error, t('request_module.unknownError')), topic?.())
      continue
    }
    const reason = refuse(present)
    if (reason) throw new Error(reason)
    const changes = tell(present)
    if (!changes || changes === accepted) return present
    await askToGoOn(t('sending_module.changedMeanwhile'), changes, topic?.())
    accepted = changes
  }
}

/** Reads data, and once more if the request was lost on weak Wi-Fi. After a time-out the user has waited long enough. */
async function readUnlessLost<State>(read: () => Promise<State>): Promise<State> {
  try {
    return await read()
  } catch (error) {
    const { $isNetworkUnavailable, rawMessage } = error as Failure
    if (!$isNetworkUnavailable || rawMessage === 'timeout' || !online.value) throw error
    await wait(searchPause)
    return read()
  }
}

async function askToGoOn(title: string, text: string, page: string | undefined) {
  const answers = { yes: t('sending_module.sendAnyway'), no: t('sending_module.lookFirst') }
  if (await askUser({ title: page ? field(page, title) : title, text, ...answers })) return
  noteChange()
  throw new LookFirstError()
}

/** Values of one record by field, or one value of several records by id. */
type Values = Readonly<Record<string, unknown>>

const differs = (one: Values, other: Values, field: string) => textOf(one[field]) !== textOf(other[field])

type Seen<State> = Pick<FormBasis<never, State>, 'was' | 'entered'>

/** Returns the data as the user has seen it: as the page shows it, and where the user has entered values, as it was before. */
export const getSeen = <State>({ was, entered }: Seen<State>, kept?: State): State =>
  entered ? { ...was!(), ...kept as State } : kept ?? was?.() as State

/** Returns the part of the seen data that the draft has to keep, since the page may show it no longer. */
export function keepSeen<State>(basis: Seen<State>, kept?: State) {
  const seen = getSeen(basis, kept)
  // A missing value is kept as null, since the phone doesn't store `undefined`.
  return basis.entered ? Object.fromEntries(basis.entered().map(name => [name, (seen as Values)[name] ?? null])) : seen
}

/** Returns the kept data with the values that the user has just saved, since the user knows them now. */
export const keepSaved = (kept: unknown, saved: unknown) => kept && saved
  ? Object.fromEntries(Object.entries(kept).map(([name, value]) => [name, name in (saved as Values) ? (saved as Values)[name] : value]))
  : kept

/**
 * Returns the data that the user knows: as seen, but with those values that the user has tried to save and that the back
 * end has now.
 */
export function withOwnValues<State>(seen: State, present: State, saved: readonly unknown[]): State {
  if (!saved.length || !present) return seen
  const own = saved.flatMap(values => Object.entries(values as Values).filter(([field]) => !differs(values as Values, present, field)))
  return { ...seen, ...Object.fromEntries(own) }
}

/** Whether a field, or each part of it, has no value yet. */
const isEmpty = (value: unknown): boolean =>
  value === null || value === undefined || value === '' || (typeof value === 'object' && Object.values(value).every(isEmpty))

/**
 * Returns the fields of a checklist that a colleague has filled in since the user saw them. `replaced`: the user has
 * filled them in differently. `added`: the user has left them empty. A value that the back end doesn't return is no
 * change by a colleague.
 */
export function findFilledIn<State extends Values>(before: State, present: State, wanted: State) {
  const filledIn = (Object.keys(wanted) as (string & keyof State)[]).filter(field =>
    !isEmpty(present[field]) && differs(before, present, field) && differs(present, wanted, field))
  return {
    replaced: filledIn.filter(field => !isEmpty(wanted[field])),
    added: filledIn.filter(field => isEmpty(wanted[field])),
  }
}

/**
 * Returns the fields that a colleague has emptied since the user saw them, and that the user would fill in again. Only
 * for a checklist of which the back end returns all values: otherwise a missing value may still be saved.
 */
export const findEmptied = <State extends Values>(before: State, present: State, wanted: State) =>
  (Object.keys(wanted) as (string & keyof State)[]).filter(field =>
    field in present && isEmpty(present[field]) && !isEmpty(before[field]) && !isEmpty(wanted[field]))

/** Returns the values of a checklist as they stand on the screen. Empty fields get what a colleague has filled in. */
export const fillGaps = <State extends Values>(before: State, present: State, wanted: State): State =>
  ({ ...wanted, ...Object.fromEntries(findFilledIn(before, present, wanted).added.map(field => [field, present[field]])) })

/** Returns the fields that the user and a colleague have changed in different ways. */
export const findDisputed = <State extends Values>(before: State, present: State, wanted: State) =>
  (Object.keys(wanted) as (string & keyof State)[]).filter(field =>
    differs(before, wanted, field) && differs(before, present, field) && differs(present, wanted, field))

/** Returns the present values with the user's changes. */
export const mergeValues = <State extends Values>(before: State, present: State, wanted: State): State =>
  ({ ...present, ...Object.fromEntries(Object.entries(wanted).filter(([field]) => differs(before, wanted, field))) })
