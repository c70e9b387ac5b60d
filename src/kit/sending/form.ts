import type { FormBasis } from './basis'
import type { Faults } from './formFaults'
import type { RecordKey } from './storedDrafts'
import type { Draft } from './useDraft'

export type Form<What, Reply, State = unknown> = FormOptions<What, Reply> & (
  /** Stores the fields of the form until the back end has received it. */
  | { draft: Draft, name?: undefined, basedOn?: FormBasis<What, State> }
  /** Names a form without a draft, such as one with passwords. It must be unique on its page. */
  | { draft?: undefined, name: string, basedOn?: undefined }
)

export interface FormOptions<What, Reply> {
  /**
   * Returns the faults of the form by the names of its fields, in their order. `FormRow` shows each text under its
   * field until the field is right. A single text is about the form as a whole. The function runs again whenever a value
   * that it reads changes, so it must not load or change anything.
   */
  missing?: () => Faults | string | undefined | false
  /** The reason why the form can't be sent although its fields are right, such as data that hasn't loaded. */
  blocked?: () => string | undefined | false
  /** A question that the user has to confirm before the form is sent. It may wait for data from the back end. */
  question?: string | (() => string | undefined | Promise<string | undefined>)
  /** Returns the title of the question. Default: "确认" (confirm). */
  title?: () => string
  /**
   * Returns the content to send. Photos are uploaded here, before the other fields are read: until then, the user may go
   * on typing.
   */
  read?: () => What | Promise<What>
  send: (what: What) => Promise<Reply>
  /**
   * Whether a request only saves the content at the back end (暂存), so that the user can submit it later. Such a request
   * is never taken for the answer to a later one. Default: every request submits the form.
   */
  isInterim?: (what: What) => boolean
  /**
   * Asks the back end whether the form has arrived, after a request without a response. For example, it looks for a
   * record with the ids of the uploaded photos.
   */
  arrived?: (what: What) => Promise<unknown>
  /**
   * Returns the keys of the user's records that equal the form, for forms that can be sent more than once. The
   * function is called before and after sending. The form has arrived if there is a new record. `before` holds the keys
   * from before sending: only the other records have to be compared with the form.
   */
  findEqual?: (what: What, before?: readonly RecordKey[]) => Promise<readonly RecordKey[]>
  /** The message after the form has arrived. Default: "操作成功" (done). null shows nothing. */
  success?: string | null | ((what: What) => string)
  /** The text before the reason of a failure. */
  failure?: string
  /** Called when the form has arrived, even if the user has left it, such as to reload the list that shows the record. */
  done?: (what: What, reply?: Reply) => unknown
  /** Whether `done` shows the result, such as a new comment. By default, all data in view reloads. */
  showsResult?: boolean
  /** Called when the form has arrived and is still open. Default: goes back a page. */
  leave?: (what: What) => unknown
}
