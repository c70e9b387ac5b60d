import { askUser, showLoading, showToast } from '@/platform'
import { t } from '@/texts'
import { isOurFault, userAbort, type Failure } from '../errors'

/** Shows the reason of an error. Shows nothing if the user cancelled the action or is no longer signed in. */
export function showError(error: unknown, fallback = t('request_module.unknownError')) {
  const { $isAbortError, $isSessionInvalidated, $noSession } = Object(error) as Partial<Failure>
  if (!$isAbortError && !$isSessionInvalidated && !$noSession) showToast(reasonOf(error, fallback))
}

/** The reason of an error in words for users; `fallback` where there is none. */
export function reasonOf(error: unknown, fallback: string): string {
  const { msg, message } = Object(error) as Partial<Record<'msg' | 'message', string>>
  const reason = typeof error === 'string' ? error : isOurFault(error) ? '' : msg || message
  return reason?.trim() || fallback
}

/** Asks the user for a confirmation. Rejects if the user declines. */
export async function confirm(text: string, title = t('feedback_module.confirm')) {
  const yes = await askUser({ title, text, yes: t('dialog.confirm'), no: t('dialog.cancel') })
  if (!yes) throw userAbort()
}

/** Runs an action and shows the user an error if it fails. Returns whether it succeeded. */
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
 * Runs an action that changes data. Asks `question` first if there is one, blocks taps while the action runs, and
 * shows the result. `success` replaces the message "操作成功" (done); null shows none. Returns whether the action
 * succeeded.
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
