import { askUser, callPhone, showToast, storage } from '@/platform'
import { t } from '@/texts'

type Permission = 'camera' | 'microphone' | 'phone'

/** Says what a permission is for before the phone asks for it, until the user has agreed once. */
export async function showPermissionExplanation(permission: Permission) {
  const storedUnder = `permission_explained_${permission}`
  if (storage.get(storedUnder)) return true
  const agreed = await askUser({
    title: t(`permission_module.${permission}.title`),
    text: t(`permission_module.${permission}.content`),
    yes: t(`permission_module.${permission}.confirm`),
    no: t(`permission_module.${permission}.cancel`),
  })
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
