import { askUser, showLoading, showToast } from '@/platform'
import { t } from '@/texts'
import { isOurFault, userAbort, type Failure } from '../errors'

/** Tells the reason of a failure, unless the user knows it already. */
export function showError(error: unknown, fallback = t('request_module.unknownError')) {
  const { $isAbortError, $isSessionInvalidated, $noSession } = Object(error) as Partial<Failure>
  if (!$isAbortError && !$isSessionInvalidated && !$noSession) showToast(reasonOf(error, fallback))
}

/** Why something has failed, in words that help a user; `fallback` where there are none. */
export function reasonOf(error: unknown, fallback: string): string {
  const { msg, message } = Object(error) as Partial<Record<'msg' | 'message', string>>
  const reason = typeof error === 'string' ? error : isOurFault(error) ? '' : msg || message
  return reason?.trim() || fallback
}

/** Asks for a yes; a no is a user abort. */
export async function confirm(text: string) {
  const yes = await askUser({ title: t('feedback_module.confirm'), text, yes: t('dialog.confirm'), no: t('dialog.cancel') })
  if (!yes) throw userAbort()
}

/** Runs an action and tells its failure. Gives whether it succeeded. */
export async function protect(action: () => unknown): Promise<boolean> {
  try {
    await action()
    return true
  } catch (error) {
    if (isOurFault(error)) console.error('[protect]', error)
    showError(error)
    return false
  }
}

type Action = () => unknown

/**
 * Runs an action that changes something: asks first when there is a question, keeps the user from tapping on meanwhile,
 * and tells how it went. `success` replaces "操作成功"; null says nothing. Gives whether it was done.
 */
export function protectOp(action: Action, success?: string | null): Promise<boolean>
export function protectOp(question: string, action: Action, success?: string | null): Promise<boolean>
export function protectOp(...words: unknown[]) {
  const question = typeof words[0] === 'string' ? words.shift() as string : ''
  const [action, success = t('feedback_module.done')] = words as [Action, (string | null)?]
  return protect(async () => {
    if (question) await confirm(question)
    const hideLoading = showLoading()
    try {
      await action()
    } finally {
      hideLoading()
    }
    if (success) showToast(success, { icon: 'success' })
  })
}
