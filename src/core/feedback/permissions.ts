import { askUser, callPhone, runtime, showToast, storage } from '@/platform'
import { t } from '@/texts'

/** Each text key is written out in full, since the build drops all texts whose keys it doesn't find in the code. */
const texts = {
  camera: [
    'permission_module.camera.title',
    'permission_module.camera.content',
    'permission_module.camera.confirm',
    'permission_module.camera.cancel',
  ],
  microphone: [
    'permission_module.microphone.title',
    'permission_module.microphone.content',
    'permission_module.microphone.confirm',
    'permission_module.microphone.cancel',
  ],
  phone: [
    'permission_module.phone.title',
    'permission_module.phone.content',
    'permission_module.phone.confirm',
    'permission_module.phone.cancel',
  ],
} as const

/**
 * Explains why the app needs a permission, before the phone asks for it. Returns whether the user agreed. A user who
 * has agreed once isn't asked again.
 */
export async function showPermissionExplanation(permission: keyof typeof texts) {
  const storedUnder = `permission_explained_${permission}`
  if (storage.get(storedUnder)) return true
  const [title, text, yes, no] = texts[permission]
  const agreed = await askUser({ title: t(title), text: t(text), yes: t(yes), no: t(no) })
  if (agreed) storage.set(storedUnder, true)
  return agreed
}

/** Error messages of phones when the user or the phone's settings refuse a permission. */
const refusal = /no permission|permission denied|auth denied|authorize no response|权限|授权|未授予|拒绝/i

const notGranted = {
  camera: 'permission_module.camera.notGrantedMessage',
  album: 'permission_module.album.notGrantedMessage',
} as const

/** Offers to open the phone's settings if an error says that a permission is missing. Returns false for other errors. */
export async function handlePermissionDenied(error: unknown, permission: keyof typeof notGranted) {
  if (!refusal.test(String((error as Error | undefined)?.message ?? error))) return false
  const agreed = await askUser({
    title: t('permission_module.common.notGranted'),
    text: t(notGranted[permission]),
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
