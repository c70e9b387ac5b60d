import { defineStore } from 'pinia'
import { computed, readonly, ref, shallowRef } from 'vue'
import { canTellOwner, isIOS, storage } from '@/platform'
import { t } from '@/texts'
import { session } from './current'
import { decryptPassword, encryptPassword } from './password'

interface BioAccount {
  username: string
  /** Encrypted. */
  password: string
}

/** The storage key. The password is encrypted twice there; older versions of the app encrypted it once. */
const storedUnder = 'biov2'
const formerlyUnder = 'biov1'

/** The account that a finger or face signs in on this phone. */
export const useBioStore = defineStore('bio', () => {
  const bioIsSupported = ref(false)
  const bioIsFaceID = isIOS
  const bioDisplayName = computed(() => t(bioIsFaceID ? 'bio.face' : 'bio.finger'))
  const bioAccountInfo = shallowRef(readAccount())
  /** Whether this phone has a fingerprint or face login. While a user is signed in, only the user's own login counts. */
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
