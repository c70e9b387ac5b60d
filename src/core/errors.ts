import type { ApiMeta } from './requests/call'

/** What a failure can say of itself beside its message. */
interface Marks {
  /** The user cancelled something; nobody needs to be told. */
  $isAbortError?: true
  $isNetworkUnavailable?: true
  /** No answer of the back end's own has come to what was sent: it may have arrived, or may yet. */
  $mayHaveArrived?: true
  /** The user has signed out meanwhile. */
  $isSessionInvalidated?: true
  /** The back end doesn't accept the sign-in any more. */
  $noSession?: true
  /** The failed request. */
  $apiMeta?: ApiMeta
  /** What the system said. */
  rawMessage?: string
}

export type Failure = Error & Marks

export const failure = (message: string, marks: Marks = {}): Failure => Object.assign(new Error(message), marks)

export const userAbort = () => failure('Cancelled by the user', { $isAbortError: true })

/** A TypeError and its like: what the browser says of it helps only a developer. */
export const isOurFault = (error: unknown) => error instanceof Error && error.name !== 'Error'
