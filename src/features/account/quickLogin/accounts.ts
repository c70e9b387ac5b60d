import { encryptPassword, isTestEnv } from '@/core'
import type { Tone } from '@/kit'
import { storage } from '@/platform'
import { readable } from '../parts/savedAccount'

/** An account that a developer signs in to with one tap. */
export interface QuickLoginAccount {
  username: string
  /** On the phone in the form of the remembered one: encrypted */
  password?: string
  role?: string
  color?: Tone
  /** Such as that of the role */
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

/** Those of the back end that the app talks to. */
export function quickLoginAccounts() {
  const setting = storage.get<QuickLoginSetting>(storedUnder)
  return {
    accounts: (isTestEnv ? setting?.test : setting?.production) ?? [],
    factories: isTestEnv ? [] : setting?.factories ?? [],
  }
}

export const passwordOf = ({ password = '' }: QuickLoginAccount) => password && readable(password)

/** Takes the lists over from a text, with passwords as people type them. Throws what is wrong with it. */
export function importAccounts(text: string) {
  const { production = [], factories = [], test = [] } = JSON.parse(text) as Partial<QuickLoginSetting>
  const setting: QuickLoginSetting = {
    production: production.map(kept),
    factories: factories.map(({ factory, accounts }) => ({ factory, accounts: accounts.map(kept) })),
    test: test.map(kept),
  }
  if (!storage.set(storedUnder, setting)) throw new Error('The phone refused to keep them')
}

function kept({ username, password, name, ...rest }: QuickLoginAccount): QuickLoginAccount {
  if (!username || !name) throw new Error('An account needs a username and a name')
  return { ...rest, username, name, password: password && encryptPassword(password) }
}
