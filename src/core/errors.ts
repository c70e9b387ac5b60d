import type { ApiMeta } from './requests/call'

/** Properties that the app adds to an error. */
interface Marks {
  /** The user cancelled the action; no message is shown. */
  $isAbortError?: true
  $isNetworkUnavailable?: true
  /** The back end hasn't answered. The request may have arrived, or may still arrive. */
  $mayHaveArrived?: true
  /** The user has signed out since the request was sent. */
  $isSessionInvalidated?: true
  /** The back end no longer accepts the session. */
  $noSession?: true
  /** Details of the failed request, for the logs. */
  $apiMeta?: ApiMeta
  /** The technical message, such as "timeout". `message` holds the one for users. */
  rawMessage?: string
}

export type Failure = Error & Marks

export const failure = (message: string, marks: Marks = {}): Failure => Object.assign(new Error(message), marks)

export const userAbort = () => failure('Cancelled by the user', { $isAbortError: true })

/** Whether the back end answered and refused the request. The record may be gone then, and the page may show outdated data. */
export const isRefusal = (error: unknown) => {
  const { $apiMeta, $isNetworkUnavailable, $isSessionInvalidated, $noSession, $mayHaveArrived } = (error ?? {}) as Failure
  return !!$apiMeta && !$isNetworkUnavailable && !$isSessionInvalidated && !$noSession && !$mayHaveArrived
}

/**
 * Whether the back end answered that the record doesn't exist any more, that it was cancelled, or that a colleague has dealt
 * with it: "已由王强评分". Another try can't help then. Only the message tells this. If the endpoint itself is missing, such
 * as while the back end is being updated, the record may still exist: "接口不存在".
 */
export const isGone = (error: unknown) => {
  if (!isRefusal(error)) return false
  const { message } = error as Failure
  return /不存在|未找到该|已删除|已取消|已由/.test(message) && !/(接口|服务)不存在/.test(message)
}

/** Whether an error is a bug of the app, such as a TypeError: its message helps only developers. */
export const isOurFault = (error: unknown) => error instanceof Error && error.name !== 'Error'
