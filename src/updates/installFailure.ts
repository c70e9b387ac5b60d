import { field, t, type TextKey } from '@/texts'

/** Explanations for users, found by words in the phone's error message about an installer. */
const causes: [RegExp, title: TextKey, detail: TextKey][] = [
  [/pars(e|ing)/, 'me_module.parseFailedTitle', 'me_module.parseFailedDetail'],
  [/permission|denied/, 'me_module.permissionInsufficientTitle', 'me_module.permissionInsufficientDetail'],
  [/space|storage/, 'me_module.storageInsufficientTitle', 'me_module.storageInsufficientDetail'],
  [/signature|certificate/, 'me_module.signatureVerifyFailedTitle', 'me_module.signatureVerifyFailedDetail'],
  [/version/, 'me_module.versionConflictTitle', 'me_module.versionConflictDetail'],
]

export function whyNotInstalled({ message }: Error) {
  const [, title, detail] = causes.find(([words]) => words.test(message.toLowerCase())) ?? []
  const reason = title ? field(t(title), t(detail!)) : t('me_module.systemErrorPrefix', { message })
  return `${reason}\n\n${t('me_module.solutions')}`
}

/** Whether an error means that the downloaded file is damaged and has to be downloaded again. */
export const isDamaged = ({ message }: Error) => /pars(e|ing)|signature|certificate|no such file/i.test(message)
