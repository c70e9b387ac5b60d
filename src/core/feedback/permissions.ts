import { askUser, callPhone, runtime, showToast, storage } from '@/platform'
import { t } from '@/texts'

/** Each text key is written out in full, since a template would keep the texts of all other permissions in the build, too. */
const texts = {
  camera: ['permission_module.camera.title', 'permission_module.camera.content'],
  microphone: ['permission_module.microphone.title', 'permission_module.microphone.content'],
  phone: ['permission_module.phone.title', 'permission_module.phone.content'],
} as const

/**
 * Explains why the app needs a permission, before the phone asks for it. Returns whether the user agreed. A user who
 * has agreed once isn't asked again.
 */
export async function showPermissionExplanation(permission: keyof typeof texts) {
  const storedUnder = `permission_explained_${permission}`
  if (storage.get(storedUnder)) return true
  const [title, text] = texts[permission]
  const agreed = await askUser({
    title: t(title), text: t(text), yes: t('permission_module.common.agree'), no: t('permission_module.common.cancel'),
  })
  if (agreed) storage.set(storedUnder, true)
  return agreed
}

/** Error messages of phones when the user or the phone's settings refuse a permission. */
const refusal = /no permission|permission denied|auth denied|authorize no response|权限|授权|未授予|拒绝/i

/** Offers to open the phone's settings if an error says that a permission is missing. Returns false for other errors. */
export async function handlePermissionDenied(error: unknown, permission: 'camera' | 'album') {
  if (!refusal.test(String((error as Error | undefined)?.message ?? error))) return false
  const agreed = await askUser({
    title: t('permission_module.common.notGranted'),
    text: t(permission === 'camera' ? 'permission_module.camera.notGrantedMessage' : 'permission_module.album.notGrantedMessage'),
    yes: t('permission_module.common.goToSettings'),
    no: t('permission_module.common.cancel'),
  })
  if (agreed) (await runtime()).openAppSettings()
  return true
}

/** Calls a phone number. Returns false if the user declined or the phone can't call. */
export async function callPhoneWithPermission(number: string) {
  if (!await showPermissionExplanation('phone')) return false
  try {
    callPhone(number)
    return true
  } catch {
    showToast(t('permission_module.phone.callFailed'))
    return false
  }
}
