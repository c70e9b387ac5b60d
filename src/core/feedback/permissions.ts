import { askUser, callPhone, showToast, storage } from '@/platform'
import { t } from '@/texts'

/** Named whole: other permissions have texts as well, which the app needn't load. */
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

/** Says what a permission is for before the phone asks for it, until the user has agreed once. */
export async function showPermissionExplanation(permission: keyof typeof texts) {
  const storedUnder = `permission_explained_${permission}`
  if (storage.get(storedUnder)) return true
  const [title, text, yes, no] = texts[permission]
  const agreed = await askUser({ title: t(title), text: t(text), yes: t(yes), no: t(no) })
  if (agreed) storage.set(storedUnder, true)
  return agreed
}

/** Gives whether the call was placed. */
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
