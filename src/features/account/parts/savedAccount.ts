import { decryptPassword, encryptPassword } from '@/core'
import { storage } from '@/platform'

const storedUnder = 'savedLoginAccount'

interface SavedLoginAccount {
  username?: string
  password?: string
  /** Whether the password is encrypted. Missing in older records, which hold it in plain text. */
  pwdEncrypted?: boolean
  mobile?: string
}

/** Returns the account of the last login on this phone. */
export function savedAccount() {
  const { username = '', password = '', pwdEncrypted, mobile = '' } = storage.get<SavedLoginAccount>(storedUnder) ?? {}
  return { username, password: pwdEncrypted ? readable(password) : password, mobile }
}

export const saveAccount = (username: string, password: string) =>
  save({ username, password: encryptPassword(password), pwdEncrypted: true })

export const saveMobile = (mobile: string) => save({ mobile })

/** Removes the stored password. After a password reset it may no longer be valid. */
export function forgetSavedPassword() {
  const { username, mobile } = savedAccount()
  save({ username, mobile })
}

export const forgetAccount = () => storage.remove(storedUnder)

const save = (account: SavedLoginAccount) => storage.set(storedUnder, account)

export function readable(encrypted: string) {
  try {
    return decryptPassword(encrypted)
  } catch {
    return '' // The password was encrypted with another key.
  }
}
