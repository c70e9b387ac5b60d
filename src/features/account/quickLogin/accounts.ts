import { encryptPassword, isTestEnv } from '@/core'
import type { Tone } from '@/kit'
import { storage } from '@/platform'
import { readable } from '../parts/savedAccount'

export interface QuickLoginAccount {
  username: string
  /** Stored in encrypted form. */
  password?: string
  role?: string
  color?: Tone
  /** The name shown in the list, such as the name of the role. */
  name: string
}

interface QuickLoginFactoryGroup {
  factory: string
  accounts: QuickLoginAccount[]
}

interface QuickLoginSetting {
  production: QuickLoginAccount[]
  factories: QuickLoginFactoryGroup[]
  test: QuickLoginAccount[]
}

const storedUnder = 'zel-quick-login-accounts'

/** Returns the stored accounts for the present back end, which is either the one for tests or the one for production. */
export function quickLoginAccounts() {
  const setting = storage.get<QuickLoginSetting>(storedUnder)
  return {
    accounts: (isTestEnv ? setting?.test : setting?.production) ?? [],
    factories: isTestEnv ? [] : setting?.factories ?? [],
  }
}

export const passwordOf = ({ password = '' }: QuickLoginAccount) => password && readable(password)

/** Reads accounts from a JSON text and stores them with encrypted passwords. Throws an error if an account is incomplete. */
export function importAccounts(text: string) {
  const { production = [], factories = [], test = [] } = JSON.parse(text) as Partial<QuickLoginSetting>
  const setting: QuickLoginSetting = {
    production: production.map(toStored),
    factories: factories.map(({ factory, accounts }) => ({ factory, accounts: accounts.map(toStored) })),
    test: test.map(toStored),
  }
  if (!storage.set(storedUnder, setting)) throw new Error('The phone refused to keep them')
}

function toStored({ username, password, name, ...rest }: QuickLoginAccount): QuickLoginAccount {
  if (!username || !name) throw new Error('An account needs a username and a name')
  return { ...rest, username, name, password: password && encryptPassword(password) }
}
