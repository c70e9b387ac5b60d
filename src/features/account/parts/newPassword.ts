/*
 * Checks the typed passwords in a fixed order and reports only the first problem.
 */
import type { TextKey } from '@/texts'

const isLongEnough = (password: string) => password.length >= 8

/**
 * `abcdefg1` passes, while `ABCDEFG1` fails for lack of a lowercase letter.
 */
export const fitsRules = (password: string) => isLongEnough(password) && /[a-z]/.test(password) && /\d/.test(password)

/** Returns the reason why a new password can't be accepted, or undefined. */
export function whatIsWrong(typed: { oldPassword?: string, newPassword: string, repeated: string }): TextKey | undefined {
  // A missing old password skips this check; only an empty one is reported.
  if (typed.oldPassword === '') return 'account.enterOldPassword'
  if (!isLongEnough(typed.newPassword)) return 'account.passwordLengthRequirement'
  if (!fitsRules(typed.newPassword)) return 'account.newPasswordFormatIncorrect'
  if (typed.repeated !== typed.newPassword) return 'account.passwordMismatch'
}
