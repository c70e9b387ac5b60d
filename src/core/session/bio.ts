import { defineStore } from 'pinia'
import { computed, readonly, ref, shallowRef } from 'vue'
import { canTellOwner, isIOS, storage } from '@/platform'
import { t } from '@/texts'
import { session } from './current'
import { decryptPassword, encryptPassword } from './password'

interface BioAccount {
  username: string
  /** The encrypted password. */
  password: string
}

/**
 * The storage key of the account, whose password is encrypted twice. Older versions of the app encrypted it once and
 * stored it under `formerlyUnder`.
 */
const storedUnder = 'biov2'
const formerlyUnder = 'biov1'

/** The account into which a fingerprint or face signs the user on this phone. */
export const useBioStore = defineStore('bio', () => {
  const bioIsSupported = ref(false)
  const bioIsFaceID = isIOS
  const bioDisplayName = computed(() => t(bioIsFaceID ? 'bio.face' : 'bio.finger'))
  const bioAccountInfo = shallowRef(readAccount())
  /**
   * Whether an account on this phone can be opened with a fingerprint or face. While a user is signed in, only the
   * user's own account counts.
   */
  const hasBioConfig = computed(() => bioAccountInfo.value !== undefined
    && (!session.value || session.value.info.username === bioAccountInfo.value.username))

  async function checkBio() {
    bioIsSupported.value = await canTellOwner()
    return bioIsSupported.value
  }

  function updateBio(username: string, password: string) {
    const account = { username, password: encryptPassword(password) }
    writeAccount(account)
    bioAccountInfo.value = account
  }

  function clearBio() {
    storage.remove(storedUnder)
    storage.remove(formerlyUnder)
    bioAccountInfo.value = undefined
  }

  return {
    bioIsSupported: readonly(bioIsSupported),
    bioIsFaceID, bioDisplayName, bioAccountInfo, hasBioConfig, checkBio, updateBio, clearBio,
  }
})

const writeAccount = ({ username, password }: BioAccount) =>
  storage.set(storedUnder, { username, password: encryptPassword(password) })

function readAccount(): BioAccount | undefined {
  const former = storage.get<BioAccount>(formerlyUnder)
  if (former?.username && former.password && !storage.get(storedUnder)) writeAccount(former)
  storage.remove(formerlyUnder)

  const stored = storage.get<BioAccount>(storedUnder)
  if (!stored?.username || !stored.password) return undefined
  try {
    return { username: stored.username, password: decryptPassword(stored.password) }
  } catch {
    return undefined // The password was encrypted with another key.
  }
}
