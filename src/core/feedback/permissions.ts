import { askUser, callPhone, runtime, showToast, storage } from '@/platform'
import { t } from '@/texts'

/** The keys are written out one by one, so that the build leaves out the texts of other permissions. */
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

/** Explains a permission before the phone asks for it, until the user has agreed once. */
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

/** Offers the phone's settings if an error says that a permission is missing. Returns whether it did. */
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

/** Calls a number. Returns whether the call was placed. */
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
