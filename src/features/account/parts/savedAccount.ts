import { decryptPassword, encryptPassword } from '@/core'
import { storage } from '@/platform'

const storedUnder = 'savedLoginAccount'

interface SavedLoginAccount {
  username?: string
  password?: string
  /** Older records hold the password as it was typed. */
  pwdEncrypted?: boolean
}

/** Who signed in on this phone last, so that next time it takes fewer taps. */
export function savedAccount() {
  const { username = '', password = '', pwdEncrypted } = storage.get<SavedLoginAccount>(storedUnder) ?? {}
  return { username, password: pwdEncrypted ? readable(password) : password }
}

export function saveAccount(username: string, password: string) {
  storage.set(storedUnder, { username, password: encryptPassword(password), pwdEncrypted: true } satisfies SavedLoginAccount)
}

function readable(encrypted: string) {
  try {
    return decryptPassword(encrypted)
  } catch {
    return '' // encrypted with another key
  }
}
